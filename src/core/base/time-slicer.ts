/*
 * Splits long work into time slices so that other events can run in between. `forEachSliced` asks
 * the slicer after each item and waits only when it gets a promise, and `sortSliced` builds a
 * merge sort on top of it. A slicer remembers when its current slice began, so loops that share
 * one also share its budget.
 */
import { type Clock, systemClock, systemSleep } from './time';
import { chunk } from './values';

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
    // The slice restarts once the pause has ended, so the wait itself isn't charged to the budget.
    maybeYield: () => (now() - sliceStart < budgetMs ? undefined : pause().then(startSlice)),
    withBudget: (otherBudgetMs) => createTimeSlicer(otherBudgetMs, now, pause),
  };
}

const ITEMS_PER_RUN = 250;

/** A sorted copy; equal items keep their order. */
export async function sortSliced<T>(
  items: readonly T[],
  slicer: TimeSlicer,
  compare: (a: T, b: T) => number,
): Promise<T[]> {
  let runs = chunk(items, ITEMS_PER_RUN);
  // `chunk` returned copies, so sorting them in place leaves `items` as it was.
  await forEachSliced(runs, slicer, (run) => run.sort(compare));
  // With 600 items, runs of 250, 250 and 100 become 500 and 100, then 600.
  while (runs.length > 1) {
    const merged: T[][] = [];
    for (const [first = [], second = []] of chunk(runs, 2)) {
      merged.push(await mergeSliced(first, second, slicer, compare));
    }
    runs = merged;
  }
  return runs[0] ?? [];
}

async function mergeSliced<T>(
  first: readonly T[],
  second: readonly T[],
  slicer: TimeSlicer,
  compare: (a: T, b: T) => number,
): Promise<T[]> {
  const merged: T[] = [];
  const rest = first.values();
  let next = rest.next();
  await forEachSliced(second, slicer, (item) => {
    // Taking equal items from `first` before `item` is what keeps their order.
    for (; !next.done && compare(next.value, item) <= 0; next = rest.next()) merged.push(next.value);
    merged.push(item);
  });
  for (; !next.done; next = rest.next()) merged.push(next.value);
  return merged;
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
