import { compareFrench } from '@/core/base';
import type { Variant } from '@/core/store';
import type { ShelfTally } from './shelves';
import { TextHeap } from './text-heap';

/** Ranks a retry after every shelf, dead ones included. */
const RETRY_PENALTY = 100;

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

  constructor(private readonly tally: ShelfTally) {}

  add({ id, sourceId, rawGroup, isRetry }: QueuedFilm): void {
    const key = `${sourceId}:${isRetry}:${rawGroup ?? ''}`;
    const lane = this.lanes.get(key) ?? { sourceId, rawGroup, isRetry, ids: new TextHeap() };
    this.lanes.set(key, lane);
    lane.ids.add(id);
  }

  next(): QueuedFilm | null {
    let best: { lane: Lane; id: string; score: number } | undefined;
    for (const lane of this.lanes.values()) {
      const id = lane.ids.first;
      if (id === undefined) continue;
      const score = this.tally.scoreOf(lane.rawGroup) + (lane.isRetry ? RETRY_PENALTY : 0);
      if (!best || (score - best.score || compareFrench(id, best.id)) < 0) best = { lane, id, score };
    }
    if (!best) return null;
    best.lane.ids.removeFirst();
    const { sourceId, rawGroup, isRetry } = best.lane;
    return { id: best.id, sourceId, rawGroup, isRetry };
  }
}
