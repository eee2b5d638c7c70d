import { compareFrench } from '@/core/base';
import type { Variant } from '@/core/store';
import type { ShelfTally } from './shelves';
import { TextHeap } from './text-heap';

/** Ranks a retry after every shelf, dead ones included. */
const RETRY_PENALTY = 100;
/** Ranks a source that keeps failing after all the others, but before the retries. */
const FAILING_SOURCE_PENALTY = 50;
/** A third failure in a row would pause the examination of every source. */
const FAILURES_BEFORE_STEPPING_BACK = 2;

export type QueuedFilm = Pick<Variant, 'id' | 'sourceId' | 'rawGroup'> & {
  /** Its last attempt failed. */
  isRetry: boolean;
};

/**
 * The films of one source that share a rank. Their ids differ only in their digits, which every
 * collation orders alike.
 */
type Lane = Omit<QueuedFilm, 'id'> & { ids: TextHeap };

/**
 * Hands out films in the order of `rankProbeQueue`, with the retries last. Only the first film of each
 * lane can be next, so a choice costs about the same however many wait, and follows the tally as it changes.
 */
export class ProbeQueue {
  private readonly lanes = new Map<string, Lane>();
  /** Consecutive ones, by source id. */
  private readonly failures = new Map<string, number>();

  constructor(private readonly tally: ShelfTally) {}

  add({ id, sourceId, rawGroup, isRetry }: QueuedFilm): void {
    const key = `${sourceId}:${isRetry}:${rawGroup ?? ''}`;
    const lane = this.lanes.get(key) ?? { sourceId, rawGroup, isRetry, ids: new TextHeap() };
    this.lanes.set(key, lane);
    lane.ids.add(id);
  }

  /** Lets the other sources go first while this one fails. */
  noteAnswer(sourceId: string, hasFailed: boolean): void {
    this.failures.set(sourceId, hasFailed ? this.failuresOf(sourceId) + 1 : 0);
  }

  next(skippedSources?: ReadonlySet<string>): QueuedFilm | null {
    let best: { lane: Lane; id: string; score: number } | undefined;
    for (const lane of this.lanes.values()) {
      const id = lane.ids.first;
      if (id === undefined || skippedSources?.has(lane.sourceId)) continue;
      const score = this.scoreOf(lane);
      if (!best || (score - best.score || compareFrench(id, best.id)) < 0) best = { lane, id, score };
    }
    if (!best) return null;
    best.lane.ids.removeFirst();
    const { sourceId, rawGroup, isRetry } = best.lane;
    return { id: best.id, sourceId, rawGroup, isRetry };
  }

  private scoreOf({ sourceId, rawGroup, isRetry }: Lane): number {
    const isFailing = this.failuresOf(sourceId) >= FAILURES_BEFORE_STEPPING_BACK;
    return (
      this.tally.scoreOf(rawGroup) + (isRetry ? RETRY_PENALTY : 0) + (isFailing ? FAILING_SOURCE_PENALTY : 0)
    );
  }

  private failuresOf(sourceId: string): number {
    return this.failures.get(sourceId) ?? 0;
  }
}
