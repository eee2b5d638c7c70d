import { once } from 'node:events';
import { type PerformanceEntry, PerformanceObserver } from 'node:perf_hooks';
import { type BundledOptions, runBundled } from '@test/support/run-bundled';
import { type Clock, systemSleep } from '@/core/base';

/**
 * A bench is a program, `x.bench.ts`, that calls `report` for each row of the table.
 * What needs a process of its own (no JIT, a clean memory peak) goes through `runApart`.
 */
export type BenchRow = {
  what: string;
  figure: number;
  unit: string;
  /** Measured in the same run, in the same unit. */
  baseline?: { what: string; figure: number };
  /** The goal, for the ratio when there is a baseline, else for the figure. */
  atMost?: number;
  atLeast?: number;
};

export const isJitless = process.execArgv.includes('--jitless');

export function report(row: BenchRow): void {
  process.send?.(row);
}

/** Runs another program and passes its rows on. */
export async function runApart(entry: string, options?: BundledOptions, onRow = report): Promise<void> {
  const child = await runBundled(entry, options);
  child.on('message', (row) => onRow(row as BenchRow));
  const [code, signal] = await once(child, 'close');
  if (code !== 0) throw new Error(`${entry} ended with ${signal ?? code}`);
}

export async function timeMs(work: () => unknown): Promise<number> {
  const start = performance.now();
  await work();
  return performance.now() - start;
}

/** The best of a few runs: the one least disturbed by the rest of the machine. */
export async function bestTimeMs(work: () => unknown, runs = 3): Promise<number> {
  let best = Number.POSITIVE_INFINITY;
  for (let run = 0; run < runs; run++) best = Math.min(best, await timeMs(work));
  return best;
}

type Span = { start: number; end: number };

/** How long the work took, and the longest it kept a waiting timer from running. */
export async function timeWithHold(
  work: () => unknown,
  now = () => performance.now(),
): Promise<{ elapsedMs: number; longestHoldMs: number }> {
  const { elapsedMs, holds } = await timeWithHolds(work, now);
  return { elapsedMs, longestHoldMs: longestOf(holds.map(({ start, end }) => end - start)) };
}

/** The same, with the garbage collector's pauses taken out of the holds and told apart. */
export async function timeWithOwnHold(work: () => unknown): Promise<{
  elapsedMs: number;
  longestHoldMs: number;
  longestCollectionMs: number;
  longestHoldWithCollectionsMs: number;
}> {
  const collections: PerformanceEntry[] = [];
  const observer = new PerformanceObserver((list) => collections.push(...list.getEntries()));
  observer.observe({ type: 'gc' });
  const { elapsedMs, holds } = await timeWithHolds(work, () => performance.now());
  // A collection is reported a turn or two after it happened.
  await systemSleep(10);
  observer.disconnect();

  const ownMs = ({ start, end }: Span) =>
    collections
      .filter(({ startTime }) => startTime >= start && startTime < end)
      .reduce((left, { duration }) => left - duration, end - start);
  return {
    elapsedMs,
    longestHoldMs: longestOf(holds.map(ownMs)),
    longestCollectionMs: longestOf(collections.map(({ duration }) => duration)),
    longestHoldWithCollectionsMs: longestOf(holds.map(({ start, end }) => end - start)),
  };
}

async function timeWithHolds(work: () => unknown, now: Clock): Promise<{ elapsedMs: number; holds: Span[] }> {
  const holds: Span[] = [];
  let start = now();
  const noteTurn = () => {
    const end = now();
    holds.push({ start, end });
    start = end;
  };
  const watch = setInterval(noteTurn, 1);
  try {
    const elapsedMs = await timeMs(work);
    noteTurn();
    return { elapsedMs, holds };
  } finally {
    clearInterval(watch);
  }
}

function longestOf(durationsMs: readonly number[]): number {
  return durationsMs.reduce((longest, durationMs) => Math.max(longest, durationMs), 0);
}

/** Counted from the moment each tap was due, so a held event loop counts as waiting too. */
export async function longestWaitMs(
  work: () => Promise<unknown>,
  tap: () => Promise<unknown>,
  intervalMs = 100,
): Promise<number> {
  let isWorking = true;
  let longest = 0;
  const tapping = async () => {
    while (isWorking) {
      const dueAt = performance.now() + intervalMs;
      await systemSleep(intervalMs);
      await tap();
      longest = Math.max(longest, performance.now() - dueAt);
    }
  };
  const working = work().finally(() => {
    isWorking = false;
  });
  await Promise.all([tapping(), working]);
  return longest;
}

/** The most memory this process has held so far. */
export function peakMemoryMb(): number {
  return process.resourceUsage().maxRSS / 1024;
}
