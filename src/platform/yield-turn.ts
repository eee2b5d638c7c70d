/**
 * Lets all pending work run first. Android only fires timers on a frame, and never in the background; an idle
 * callback is run by the JavaScript scheduler itself, which keeps going there.
 */
export function yieldTurn(): Promise<void> {
  return new Promise((resolve) => {
    requestIdleCallback(() => resolve());
  });
}
