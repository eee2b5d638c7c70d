import { systemTimers, type Timers } from './time';

/** The operation's value, or the fallback when it fails or takes too long. It is not cancelled. */
export function withBudget<T>(
  operation: Promise<T>,
  budgetMs: number,
  fallback: T,
  timers: Timers = systemTimers,
): Promise<T> {
  return new Promise((resolve) => {
    const cancel = timers.after(budgetMs, () => resolve(fallback));
    const settle = (value: T) => {
      cancel();
      resolve(value);
    };
    operation.then(settle, () => settle(fallback));
  });
}
