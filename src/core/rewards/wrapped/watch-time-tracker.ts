import { type Clock, clamp, type Logger, MINUTE_MS, orNull, TaskQueue } from '@/core/base';
import type { PlayerStatus } from '@/core/playback';
import type { WatchMonthRow } from '@/core/store';
import { incrementsFor } from './watch-increments';
import type { WatchedItem, WatchSubject } from './watch-subject';

// A running app observes twice a minute at least, so a longer gap means that it was suspended.
const MAX_GAP_MS = MINUTE_MS;
const SLICE_MS = 5 * MINUTE_MS;

export type WatchObservation = { status: PlayerStatus; item: WatchedItem | null };

export type WatchTimeTrackerDeps = {
  now: Clock;
  describe(item: WatchedItem, time: number): Promise<WatchSubject | null>;
  add(rows: WatchMonthRow[]): Promise<void>;
  logger?: Logger;
};

type WatchSlice = {
  item: WatchedItem;
  /** Null until the item first plays. */
  subject: Promise<WatchSubject | null> | null;
  sliceAt: number;
  pendingMs: number;
  /** The start of the play is not written yet. */
  playPending: boolean;
  /** The last observation, when it saw the item playing. */
  lastTick: number | null;
};

/** Turns what the player does into monthly totals. Only time spent playing counts. */
export class WatchTimeTracker {
  private current: WatchSlice | null = null;
  private readonly writes = new TaskQueue();

  constructor(private readonly deps: WatchTimeTrackerDeps) {}

  /** Called about once a second during playback, so it only counts in memory. */
  observe({ status, item }: WatchObservation): void {
    const now = this.deps.now();
    this.accrue(now);
    if (this.current && !isSameItem(this.current.item, item)) {
      this.write(this.current, now);
      this.current = null;
    }
    if (!item) return;

    this.current ??= { item, subject: null, sliceAt: now, pendingMs: 0, playPending: false, lastTick: null };
    const slice = this.current;
    const isPlaying = status === 'playing';
    if (isPlaying && !slice.subject) {
      slice.playPending = true;
      slice.subject = orNull(() => this.deps.describe(item, now), this.deps.logger, 'describe_failed');
    }
    slice.lastTick = isPlaying ? now : null;
    if (slice.pendingMs >= SLICE_MS) this.write(slice, now);
  }

  /** Writes what has been counted so far; the same play goes on afterwards. */
  flush(): Promise<void> {
    const now = this.deps.now();
    this.accrue(now);
    if (this.current) this.write(this.current, now);
    return this.settled();
  }

  /** Resolves once the writes queued so far have ended. */
  settled(): Promise<void> {
    return this.writes.enqueue(async () => {});
  }

  private accrue(now: number): void {
    const slice = this.current;
    if (!slice || slice.lastTick === null) return;
    slice.pendingMs += clamp(now - slice.lastTick, 0, MAX_GAP_MS);
    slice.lastTick = now;
  }

  private write(slice: WatchSlice, now: number): void {
    const { subject, sliceAt: at, pendingMs: watchedMs, playPending: firstPlay } = slice;
    slice.sliceAt = now;
    slice.pendingMs = 0;
    slice.playPending = false;
    if (!subject) return;
    this.writes
      .enqueue(async () => {
        const described = await subject;
        const rows = described ? incrementsFor({ ...described, at, watchedMs, firstPlay }) : [];
        if (rows.length > 0) await this.deps.add(rows);
      })
      .catch((error: unknown) => this.deps.logger?.warn('totals_failed', { error }));
  }
}

function isSameItem(a: WatchedItem, b: WatchedItem | null): boolean {
  return a.kind === b?.kind && a.id === b.id;
}
