import { type Clock, systemClock, systemSleep } from './time';

const DEFAULT_BUDGET_MS = 12;

/** Lets a long loop share the event loop: `const pause = slicer.maybeYield(); if (pause) await pause;` */
export interface TimeSlicer {
  maybeYield(): Promise<void> | undefined;
  withBudget?(budgetMs?: number): TimeSlicer;
}

export const noYield: TimeSlicer = { maybeYield: () => undefined };

export function yieldToEventLoop(): Promise<void> {
  return systemSleep(0);
}

export function createTimeSlicer(
  budgetMs = DEFAULT_BUDGET_MS,
  now: Clock = systemClock,
  pause: () => Promise<void> = yieldToEventLoop,
): Required<TimeSlicer> {
  let sliceStart = now();
  const startSlice = () => {
    sliceStart = now();
  };
  return {
    maybeYield: () => (now() - sliceStart < budgetMs ? undefined : pause().then(startSlice)),
    withBudget: (otherBudgetMs) => createTimeSlicer(otherBudgetMs, now, pause),
  };
}

export async function forEachSliced<T>(
  items: Iterable<T>,
  slicer: TimeSlicer,
  visit: (item: T) => void,
): Promise<void> {
  for (const item of items) {
    visit(item);
    const pause = slicer.maybeYield();
    if (pause) await pause;
  }
}
