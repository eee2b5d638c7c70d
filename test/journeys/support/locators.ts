import type { Page } from 'playwright-core';

type Role = Parameters<Page['getByRole']>[0];

const byExactName = (role: Role) => (page: Page, name: string) => page.getByRole(role, { name, exact: true });

export const button = byExactName('button');
export const group = byExactName('group');
export const heading = byExactName('heading');
export const link = byExactName('link');
export const tab = byExactName('tab');

export const field = (page: Page, label: string) => page.getByLabel(label, { exact: true });

/** For `click`. Much longer than the app asks for: a busy page that finds the finger already gone sees a tap. */
export const LONG_PRESS = { delay: 3000 };

/** Waits for the tab's page: until then, a locator may still find its like on the page that is leaving. */
export async function openTab(page: Page, name: string): Promise<void> {
  await tab(page, name).click();
  await page.getByRole('tab', { name, exact: true, selected: true }).waitFor();
}
