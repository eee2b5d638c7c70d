import type { Locator, Page } from 'playwright-core';
import { button, field, heading } from './locators';

/** The message that stands under a field or a button. */
export const alertUnder = (control: Locator) => control.locator('..').getByRole('alert');

export async function goToSourceForm(page: Page): Promise<void> {
  await button(page, 'Commencer').click();
  await button(page, 'Continuer').click();
  await heading(page, 'Ajoutez votre première source.').waitFor();
}

export async function submitLink(page: Page, address: string): Promise<void> {
  await field(page, 'Adresse de la playlist').fill(address);
  await button(page, 'Ajouter la source').click();
}

/** Returns a function that gives every text the selector's first match has shown since, in order. */
export async function recordTexts(page: Page, selector: string): Promise<() => Promise<string[]>> {
  const record = await page.evaluateHandle((wanted) => {
    const texts: string[] = [];
    new MutationObserver(() => {
      const text = document.querySelector(wanted)?.textContent;
      if (text && text !== texts.at(-1)) texts.push(text);
    }).observe(document.body, { subtree: true, childList: true, characterData: true, attributes: true });
    return texts;
  }, selector);
  return () => record.jsonValue();
}
