import type * as Phone from './modal-focus';

// What only hides its overflow still scrolls, as when a field takes the focus in a sheet that is rising.
const unscrollable: object = { overflow: 'clip' };
export const clipped: typeof Phone.clipped = unscrollable;

export const coveredProps: typeof Phone.coveredProps = (isCovered) => {
  const props = { inert: isCovered, 'aria-hidden': isCovered || undefined };
  return props;
};

export const takeFocus: typeof Phone.takeFocus = () => {
  const opener = document.activeElement;
  if (!(opener instanceof HTMLElement)) return undefined;
  // Both wait a frame: the layer is drawn, and removed, one render after its `Layer`.
  const entering = requestAnimationFrame(() => {
    const dialog = [...document.querySelectorAll<HTMLElement>('[aria-modal="true"]')].at(-1);
    if (!dialog?.contains(document.activeElement)) dialog?.focus({ preventScroll: true });
  });
  return () => {
    cancelAnimationFrame(entering);
    requestAnimationFrame(() => opener.focus({ preventScroll: true }));
  };
};
