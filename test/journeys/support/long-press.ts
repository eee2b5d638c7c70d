import type { Locator } from 'playwright-core';

/** Holds the item until its page opens: on a busy machine, the app may see a press of a fixed length as a tap. */
export async function longPress(item: Locator, opened: RegExp): Promise<void> {
  const page = item.page();
  await item.hover();
  await page.mouse.down();
  await page.waitForURL(opened);
  await page.mouse.up();
}
