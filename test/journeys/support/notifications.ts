import type { Page } from 'playwright-core';

export type NotificationShade = {
  /** Waits for a notification whose title or body holds `text`, taps it, and returns its body. */
  tap(text: string): Promise<string>;
};

/** Grants notifications and catches them, until the page is loaded again. */
export async function catchNotifications(page: Page): Promise<NotificationShade> {
  const shown = await page.evaluateHandle(() => {
    const all: { title: string; body: string; target: EventTarget }[] = [];
    function Caught(title: string, { body = '' }: NotificationOptions) {
      const target = Object.assign(new EventTarget(), { close() {} });
      all.push({ title, body, target });
      return target;
    }
    Object.assign(window, { Notification: Object.assign(Caught, { permission: 'granted' }) });
    return all;
  });
  return {
    async tap(text) {
      const found = await page.waitForFunction(
        ([all, wanted]) => all.find(({ title, body }) => `${title} ${body}`.includes(wanted)),
        [shown, text] as const,
      );
      return found.evaluate((notification) => {
        notification?.target.dispatchEvent(new Event('click'));
        return notification?.body ?? '';
      });
    },
  };
}
