/*
 * Reads the watch days, the announced badge levels and the ad counts from the key-value store, and
 * merges such a set back into what is stored. Stored values and a backup can go through the same
 * cleaning, which gives a complete record whatever it receives. The merge relies on that shape and
 * doesn't clean its input again.
 */
import { isRecord, oneOf, textsOf } from '@/core/base';
import type { KeyValueRepository } from '@/core/store';
import { BADGES } from './badges/badge-table';
import { newlyUnlocked } from './badges/badges';
import { withDays } from './badges/watch-days';
import { type BlockedAdsRecord, blockedAdsFrom, withLargerCounts } from './blocked-ads';
import { ADS_KEY, BADGES_KEY, DAYS_KEY } from './stored-keys';

const DAY = /^\d{4}-(0[1-9]|1[0-2])-(0[1-9]|[12]\d|3[01])$/;
const LEVELS = [1, 2, 3];

/** What a backup takes along of the rewards. */
export type RewardRecords = {
  days: string[];
  /** The highest level announced, by badge id. */
  badges: Record<string, number>;
  ads: BlockedAdsRecord;
};

export async function readRewards(kv: KeyValueRepository): Promise<RewardRecords> {
  // The names on the left match the keys by position, so both lists must change together.
  const [days, badges, ads] = await Promise.all([DAYS_KEY, BADGES_KEY, ADS_KEY].map((key) => kv.get(key)));
  return rewardsFrom({ days, badges, ads });
}

/** Leaves out what is unusable: the value may come from a file. */
export function rewardsFrom(value: unknown): RewardRecords {
  const { days, badges, ads } = isRecord(value) ? value : {};
  const levels = isRecord(badges) ? badges : {};
  const { total, weeks } = blockedAdsFrom(ads);
  return {
    days: textsOf(days).filter(isDay),
    badges: Object.fromEntries(
      BADGES.flatMap(({ id }) => {
        // The loop runs over the known badges, so an entry under any other id is left out.
        const level = oneOf(levels[id], LEVELS);
        return level ? [[id, level]] : [];
      }),
    ),
    ads: { total, weeks: Object.fromEntries(Object.entries(weeks).filter(([week]) => isDay(week))) },
  };
}

/** Takes nothing away, and counts nothing twice when it is done again. */
export async function mergeRewards(
  kv: KeyValueRepository,
  { days, badges, ads }: RewardRecords,
): Promise<void> {
  // A badge missing from the backup counts as level 0. Only the stored levels of the result are
  // used below, so restoring a backup announces nothing.
  const announced = BADGES.map((badge) => ({ ...badge, level: badges[badge.id] ?? 0 }));
  await kv.set(DAYS_KEY, withDays(textsOf(await kv.get(DAYS_KEY)), days));
  await kv.set(BADGES_KEY, newlyUnlocked(await kv.get(BADGES_KEY), announced).stored);
  await kv.set(ADS_KEY, withLargerCounts(blockedAdsFrom(await kv.get(ADS_KEY)), ads));
}

function isDay(key: string): boolean {
  return DAY.test(key);
}
