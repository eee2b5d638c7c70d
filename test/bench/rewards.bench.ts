/*
 * Times the rewards check and the story of a year on a store filled with five years of watching.
 * Seeding ends before the first timing. Both services read that same store with the clock fixed at
 * `NOW`, and a new one is built in each timed call, so that nothing kept in an earlier instance
 * shortens it.
 */
import { openTestStore } from '@test/support/store';
import { channelRow, vodRow } from '@test/support/store-rows';
import { tempFolder } from '@test/support/temp-folder';
import { DAY_MS, dayKey, HOUR_MS, monthKey } from '@/core/base';
import { RewardsService, WrappedService } from '@/core/rewards';
import type { Store } from '@/core/store';
import { bestTimeMs, report } from './harness';

/**
 * Months count from zero: this is 15 December 2026, within the last of the 60 months that start in
 * January 2022.
 */
const NOW = Date.UTC(2026, 11, 15, 20);
const MONTHS = 60;

using folder = tempFolder();
const store = await openTestStore(folder.file('ivro.db'));
await seedFiveYears(store);

const deps = { store, now: () => NOW };
const checkMs = await bestTimeMs(() => new RewardsService(deps).check());
report({ what: 'Rewards: a check after five years of watching', figure: checkMs, unit: 'ms', atMost: 50 });
const storyMs = await bestTimeMs(() => new WrappedService(deps).story(2026));
report({ what: 'Rewards: the story of a year', figure: storyMs, unit: 'ms', atMost: 50 });
await store.close();

/** Each month: every hour of the week, 120 channels, 25 new films, 10 series and 30 genres. */
async function seedFiveYears({ watchMonths, watchLog, library, vod, kv }: Store): Promise<void> {
  for (let index = 0; index < MONTHS; index++) {
    // `Date.UTC` carries months past 11 into the next year: index 14 is March 2023. The 15th stays
    // in its month in any time zone.
    const month = monthKey(Date.UTC(2022, index, 15));
    // As 7 and 24 share no factor, the 168 slots are all different. Films never repeat, whereas
    // channels move on by five: `ch_0` to `ch_119`, then `ch_5` to `ch_124`.
    const keys = {
      slot: times(168, (hour) => `${hour % 7}-${hour % 24}`),
      channel: times(120, (rank) => `ch_${rank + index * 5}`),
      movie: times(25, (rank) => `mv_${rank + index * 25}`),
      series: times(10, (rank) => `sr_${rank + index * 2}`),
      genre: times(30, (rank) => `Genre ${rank}`),
    };
    // That is 353 rows a month, 21,180 in all.
    await watchMonths.add(
      Object.entries(keys).flatMap(([dimension, list]) =>
        list.map((key, rank) => ({ month, dimension, key, label: key, watchedMs: rank * 60_000, plays: 2 })),
      ),
    );
    await library.applyChannels(
      keys.channel.map((id) => channelRow(id)),
      [],
      NOW,
    );
    await vod.apply(
      'movie',
      keys.movie.map((id) => vodRow(id)),
      [],
      NOW,
    );
    await vod.apply(
      'series',
      keys.series.map((id) => vodRow(id)),
      [],
      NOW,
    );
  }
  // One viewing an hour, going back about 104 days.
  for (const startedAt of times(2500, (hour) => NOW - hour * HOUR_MS)) {
    await watchLog.record({ channelId: 'ch_1', startedAt, category: null });
  }
  // Built from today backwards, then reversed so that the oldest day comes first.
  await kv.set('rewards.days', times(400, (day) => dayKey(NOW - day * DAY_MS)).reverse());
}

function times<T>(length: number, make: (index: number) => T): T[] {
  return Array.from({ length }, (_, index) => make(index));
}
