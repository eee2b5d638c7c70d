import type * as Phone from './modal-focus';

// An element with hidden overflow can still scroll, as when a field gets the focus in a rising sheet.
const unscrollable: object = { overflow: 'clip' };
export const clipped: typeof Phone.clipped = unscrollable;

export const coveredProps: typeof Phone.coveredProps = (isCovered) => {
  const props = { inert: isCovered, 'aria-hidden': isCovered || undefined };
  return props;
};

export const takeFocus: typeof Phone.takeFocus = () => {
  const opener = document.activeElement;
  if (!(opener instanceof HTMLElement)) return undefined;
  // Both wait a frame: the layer is rendered, and removed, one render after its `Layer`.
  const entering = requestAnimationFrame(() => {
    const dialog = [...document.querySelectorAll<HTMLElement>('[aria-modal="true"]')].at(-1);
    if (!dialog?.contains(document.activeElement)) dialog?.focus({ preventScroll: true });
  });
  return () => {
    cancelAnimationFrame(entering);
    requestAnimationFrame(() => opener.focus({ preventScroll: true }));
  };
};
