import { compareFrench } from '@/core/base';
import type { Variant } from '@/core/store';
import type { ShelfTally } from './shelves';

/** After every shelf, dead ones included. */
const RETRY_PENALTY = 100;

export type QueuedFilm = Pick<Variant, 'id' | 'sourceId' | 'rawGroup'> & {
  /** Its last attempt failed. */
  isRetry: boolean;
};

/** The films of one source that share a rank. Those before `taken` were handed out. */
type Lane = Omit<QueuedFilm, 'id'> & { ids: string[]; taken: number };

/**
 * Hands out films in the order of `rankProbeQueue`, with the retries last. Only the first film of each
 * lane can be next, so a choice costs the same however many wait, and follows the tally as it changes.
 */
export class ProbeQueue {
  private readonly lanes = new Map<string, Lane>();

  constructor(private readonly tally: ShelfTally) {}

  /** Cheapest when the films of a source come in the order of their ids. */
  add({ id, sourceId, rawGroup, isRetry }: QueuedFilm): void {
    const key = `${sourceId}:${isRetry}:${rawGroup ?? ''}`;
    const lane: Lane = this.lanes.get(key) ?? { sourceId, rawGroup, isRetry, ids: [], taken: 0 };
    this.lanes.set(key, lane);
    // The ids of one panel differ only in their digits, which every collation orders alike.
    const place = lane.ids.findLastIndex((other, index) => index < lane.taken || other < id) + 1;
    lane.ids.splice(place, 0, id);
  }

  next(): QueuedFilm | null {
    let best: { lane: Lane; id: string; score: number } | undefined;
    for (const lane of this.lanes.values()) {
      const id = lane.ids[lane.taken];
      if (id === undefined) continue;
      const score = this.tally.scoreOf(lane.rawGroup) + (lane.isRetry ? RETRY_PENALTY : 0);
      if (!best || (score - best.score || compareFrench(id, best.id)) < 0) best = { lane, id, score };
    }
    if (!best) return null;
    best.lane.taken++;
    const { sourceId, rawGroup, isRetry } = best.lane;
    return { id: best.id, sourceId, rawGroup, isRetry };
  }
}
