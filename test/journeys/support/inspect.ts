import axe from 'axe-core';
import type { Page } from 'playwright-core';

const IN_FRONT = ':not([inert] *)';
const LOADING = ['[role=progressbar]:not([aria-valuenow])', '[aria-busy=true]', '[data-testid=skeleton]'];

const AXE_OPTIONS: axe.RunOptions = {
  iframes: false,
  resultTypes: ['violations'],
  // Cards and tabs are deliberately spoken in other words than they show: "Biblio." is "Ma bibliothèque".
  rules: { 'label-content-name-mismatch': { enabled: false } },
};

/** The spinners and skeletons in sight. */
export function loadingSigns(page: Page) {
  return page.locator(`:is(${LOADING.join()})${IN_FRONT}`).filter({ visible: true });
}

/** The dock and the season's falling glyphs alone are a blank screen; a video alone is not. */
export function isBlank(page: Page): Promise<boolean> {
  return page.evaluate(() => {
    const shown = '[dir], img, video, iframe, [role=progressbar], [data-testid=skeleton]';
    const ignored = '[inert] *, [role=tablist] *, [data-testid=season-particles] *';
    return ![...document.querySelectorAll(`#root :is(${shown}):not(${ignored})`)].some((view) => {
      const { width, top, bottom } = view.getBoundingClientRect();
      return width > 1 && bottom > 0 && top < innerHeight && view.checkVisibility({ opacityProperty: true });
    });
  });
}

/** The texts that run off a side of the window, other than in a row that scrolls sideways. */
export function sidewaysOverflow(page: Page): Promise<string[]> {
  return page.evaluate(() => {
    const scrollsSideways = (view: Element | null): boolean =>
      view !== null && (getComputedStyle(view).overflowX === 'auto' || scrollsSideways(view.parentElement));
    const texts = [...document.querySelectorAll('[dir]:not([inert] *, [aria-hidden=true] *, html)')];
    const beyond = texts.filter((text) => {
      const { left, right } = text.getBoundingClientRect();
      const isShown = text.checkVisibility({ opacityProperty: true, visibilityProperty: true });
      return isShown && (left < -1 || right > innerWidth + 1) && !scrollsSideways(text);
    });
    const widens = document.documentElement.scrollWidth > innerWidth;
    return [...beyond.map((text) => text.textContent), ...(widens ? ['the page itself'] : [])];
  });
}

/** The controls that can't be reached with the Tab key. A surface for gestures opts out by having no role. */
export function keyboardGaps(page: Page): Promise<string[]> {
  return page.evaluate(() => {
    const views = document.querySelectorAll<HTMLElement>('#root :not([inert] *, [aria-hidden=true] *)');
    const isTappable = (view: Element | null) => view !== null && getComputedStyle(view).cursor === 'pointer';
    return [...views]
      .filter((view) => view.checkVisibility() && isTappable(view) && !isTappable(view.parentElement))
      .filter((view) => view.tabIndex < 0 && !view.matches('[aria-disabled=true], [tabindex]:not([role])'))
      .map((view) => view.outerHTML.slice(0, 200));
  });
}

/** The serious and critical findings of axe-core. */
export async function accessibilityFaults(page: Page): Promise<string[]> {
  if (!(await page.evaluate('"axe" in window'))) await page.evaluate(axe.source);
  const { violations } = await page.evaluate<axe.AxeResults>(`axe.run(${JSON.stringify(AXE_OPTIONS)})`);
  return violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) => nodes.map(({ html, failureSummary }) => `${id}: ${html}\n${failureSummary}`));
}
