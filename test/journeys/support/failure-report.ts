/*
 * Prints what each open page shows when a test fails, next to the failure itself. Importing the
 * module is enough: its `beforeEach` registers a handler on each test that follows.
 */
import type { Page } from 'playwright-core';
import { beforeEach } from 'vitest';
import { openPhones } from './phone';

const ANSWER_TIMEOUT_MS = 10_000;
const MAX_TEXT_LENGTH = 800;

beforeEach(({ onTestFailed }) => {
  onTestFailed(async () => {
    for (const { page } of openPhones) console.error(await describe(page));
  });
});

async function describe(page: Page): Promise<string> {
  const silence = new Promise<string>((resolve) =>
    setTimeout(resolve, ANSWER_TIMEOUT_MS, 'nothing: the page does not answer'),
  );
  // A page that hangs never settles `evaluate`, so the timer answers after 10 seconds.
  // `catch(String)` turns an error, such as that of a closed page, into text.
  const shown = await Promise.race([page.evaluate(describeDocument), silence]).catch(String);
  return `As the test failed, ${page.url()} showed ${shown.slice(0, MAX_TEXT_LENGTH)}`;
}

/** Runs in the page. What lies on top comes first. */
function describeDocument(): string {
  const videos = [...document.querySelectorAll('video')].map(
    ({ currentTime, paused, readyState, error }) =>
      `a video at ${currentTime} s (paused: ${paused}, ready: ${readyState}, error: ${error?.message})`,
  );
  const layers = [...document.querySelectorAll<HTMLElement>('[role=alert], [role=dialog]')].reverse();
  // biome-ignore lint/performance/useDomNodeTextContent: only what can be seen.
  const texts = [...layers, document.body].map(({ innerText }) => innerText);
  return [...videos, ...texts].join('\n').replace(/\s*\n\s*/g, ' | ');
}
