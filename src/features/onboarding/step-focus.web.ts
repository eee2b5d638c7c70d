import type * as Phone from './step-focus';

/** The button that led to a step is gone, and the focus would fall to the page: it goes to the title. */
export const focusStep: typeof Phone.focusStep = (page) => {
  if (!(page instanceof HTMLElement) || page.contains(document.activeElement)) return;
  const title = page.querySelector<HTMLElement>('[role="heading"]') ?? page;
  title.tabIndex = -1;
  title.style.outline = 'none';
  title.focus({ preventScroll: true });
};
