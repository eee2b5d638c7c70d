import type { Page } from 'playwright-core';
import { expect } from 'vitest';

export type ExpectToast = (text: string) => Promise<void>;

/**
 * A toast lasts two seconds, and the next one replaces it: a busy machine can look too late. This records them,
 * across reloads, and returns the function that waits for one shown since the last that it found.
 */
export async function watchToasts(page: Page): Promise<ExpectToast> {
  const seen: string[] = [];
  await page.exposeFunction('onToast', (text: string) => seen.push(withPlainSpaces(text)));
  await page.addInitScript(reportToasts);
  await page.evaluate(reportToasts);
  return async (expected) => {
    const text = withPlainSpaces(expected);
    await expect.poll(() => seen).toContain(text);
    seen.splice(0, seen.indexOf(text) + 1);
  };
}

function reportToasts(): void {
  let before: (string | null)[] = [];
  new MutationObserver(() => {
    const texts = [...document.querySelectorAll('[role=alert]')].map(({ textContent }) => textContent);
    for (const text of texts) if (!before.includes(text)) Reflect.get(window, 'onToast')(text);
    before = texts;
  }).observe(document, { subtree: true, childList: true, characterData: true });
}

/** Drawn texts have unbreakable spaces around their punctuation. */
function withPlainSpaces(text: string): string {
  return text.replace(/\s/g, ' ');
}
