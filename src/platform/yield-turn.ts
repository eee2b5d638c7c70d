/**
 * Lets everything that waits run first. Android fires timers only on a frame, and not at all once the app
 * is left; an idle callback is a task of the script's own scheduler, which goes on there.
 */
export function yieldTurn(): Promise<void> {
  return new Promise((resolve) => {
    requestIdleCallback(() => resolve());
  });
}
