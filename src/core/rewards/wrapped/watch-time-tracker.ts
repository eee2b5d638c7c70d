import { type Clock, clamp, type Logger, MINUTE_MS, TaskQueue } from '@/core/base';
import type { PlayerStatus } from '@/core/playback';
import type { WatchMonthRow } from '@/core/store';
import type { CountedMatches } from './counted-matches';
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
  matches: CountedMatches;
  logger?: Logger;
};

type WatchSlice = {
  item: WatchedItem;
  hasPlayed: boolean;
  sliceAt: number;
  pendingMs: number;
  /** The end of the time in `pendingMs`. */
  playedUntil: number;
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

    this.current ??= {
      item,
      hasPlayed: false,
      sliceAt: now,
      pendingMs: 0,
      playedUntil: now,
      playPending: false,
      lastTick: null,
    };
    const slice = this.current;
    const isPlaying = status === 'playing';
    if (isPlaying && !slice.hasPlayed) {
      slice.hasPlayed = true;
      slice.playPending = true;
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
    const playedMs = clamp(now - slice.lastTick, 0, MAX_GAP_MS);
    slice.pendingMs += playedMs;
    slice.playedUntil = slice.lastTick + playedMs;
    slice.lastTick = now;
  }

  private write(slice: WatchSlice, now: number): void {
    const { item, sliceAt: at, pendingMs: watchedMs, playPending: firstPlay } = slice;
    slice.sliceAt = now;
    slice.pendingMs = 0;
    slice.playPending = false;
    if (watchedMs <= 0 && !firstPlay) return;
    // The slice counts for the programme that was on halfway through it.
    const middle = slice.playedUntil - watchedMs / 2;
    this.writes
      .enqueue(async () => {
        const subject = await this.deps.describe(item, middle);
        if (!subject) return;
        const { match } = subject;
        const isNewMatch = match !== null && !(await this.deps.matches.has(match));
        const rows = incrementsFor({ ...subject, at, watchedMs, firstPlay, isNewMatch });
        if (rows.length === 0) return;
        await this.deps.add(rows);
        if (isNewMatch) await this.deps.matches.add(match);
      })
      .catch((error: unknown) => this.deps.logger?.warn('totals_failed', { error }));
  }
}

function isSameItem(a: WatchedItem, b: WatchedItem | null): boolean {
  return a.kind === b?.kind && a.id === b.id;
}
