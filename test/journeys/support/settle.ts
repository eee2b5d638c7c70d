import { setTimeout as sleep } from 'node:timers/promises';
import type { Page } from 'playwright-core';

const POLL_MS = 150;
const STILL_POLLS = 4;
/** A page with a running clock or a video never comes to rest. */
const PATIENCE_MS = 6000;

/** Waits until the splash is gone, the pictures in view are there, and the page has stopped changing. */
export async function settle(page: Page): Promise<void> {
  await page.locator('#root > *').first().waitFor({ state: 'attached' });
  await page.getByLabel('Chargement d’Ivro').waitFor({ state: 'detached' });
  const deadline = Date.now() + PATIENCE_MS;
  let before: string | null = null;
  for (let still = 0; still < STILL_POLLS && Date.now() < deadline; ) {
    await sleep(POLL_MS);
    const now = await page.evaluate(describePage);
    still = now !== null && now === before ? still + 1 : 0;
    before = now;
  }
}

/** Null while a picture in view is still loading. */
function describePage(): string | null {
  const isLoading = [...document.images].some((image) => {
    const { top, left, width } = image.getBoundingClientRect();
    return !image.complete && width > 0 && top < innerHeight && left < innerWidth;
  });
  return isLoading ? null : `${document.querySelectorAll('*').length} ${document.body.textContent}`;
}
