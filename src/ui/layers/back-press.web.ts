import type * as Phone from './back-press';

const handlers: (() => void)[] = [];

/** The Escape key stands in for the phone's back button. */
export const onBackPress: typeof Phone.onBackPress = (handler) => {
  handlers.push(handler);
  // Caught in the capture phase, because text inputs stop the propagation of their key events.
  document.addEventListener('keydown', backOnEscape, true);
  return () => {
    handlers.splice(handlers.lastIndexOf(handler), 1);
    if (handlers.length === 0) document.removeEventListener('keydown', backOnEscape, true);
  };
};

function backOnEscape(event: KeyboardEvent): void {
  if (event.key === 'Escape' && !event.repeat) handlers.at(-1)?.();
}
