/*
 * Connects the player to the yearly story through the store. Observations go to a tracker, which
 * describes each item through this class and adds rows to `watchMonths`; `story` reads a year of
 * those rows back and has them summed up. The year and the season depend on the injected clock
 * alone.
 */
import type { Clock, Logger } from '@/core/base';
import type { Store } from '@/core/store';
import { CountedMatches } from './counted-matches';
import { describeItem, type WatchedItem, type WatchSubject } from './watch-subject';
import { type WatchObservation, WatchTimeTracker } from './watch-time-tracker';
import { isWrappedSeason, wrappedYear } from './wrapped-season';
import { buildYearStory, type YearStory } from './year-story';

/** Counts viewing time, and builds the year in review. */
export class WrappedService {
  private readonly tracker: WatchTimeTracker;

  constructor(private readonly deps: { store: Store; now: Clock; logger?: Logger }) {
    this.tracker = new WatchTimeTracker({
      now: deps.now,
      // The tracker chooses the time, since what a channel was showing depends on when it was
      // watched, not on when it is written.
      describe: (item, time) => this.describe(item, time),
      add: (rows) => deps.store.watchMonths.add(rows),
      matches: new CountedMatches(deps.store.kv),
      logger: deps.logger,
    });
  }

  observe(observation: WatchObservation): void {
    this.tracker.observe(observation);
  }

  flush(): Promise<void> {
    return this.tracker.flush();
  }

  /** To include the viewing in progress, `flush` first. */
  async story(year: number): Promise<YearStory> {
    // Months are keyed with two digits, so January must be asked for as `2026-01`.
    return buildYearStory(await this.deps.store.watchMonths.between(`${year}-01`, `${year}-12`), year);
  }

  year(): number {
    return wrappedYear(this.deps.now());
  }

  inSeason(): boolean {
    return isWrappedSeason(this.deps.now());
  }

  describe(item: WatchedItem, time: number): Promise<WatchSubject | null> {
    return describeItem(this.deps.store, item, time);
  }
}
