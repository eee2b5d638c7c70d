import { type Clock, dayKey, isFiniteNumber, type Logger, TaskQueue, textsOf } from '@/core/base';
import type { Store } from '@/core/store';
import { type BadgeStatus, evaluateBadges, newlyUnlocked, type UnlockedBadge } from './badges/badges';
import type { RewardFacts } from './badges/facts';
import { readFacts } from './badges/read-facts';
import { addDay } from './badges/watch-days';
import { addAds, adsLine, adsThisWeek, blockedAdsFrom } from './blocked-ads';
import { type Occasion, occasionOf } from './occasions';
import { ADS_KEY, BADGES_KEY, DAYS_KEY, GREETED_KEY, SINCE_KEY } from './stored-keys';

const GREETINGS_KEPT = 20;

/** Badges, watch days, the count of blocked ads and the yearly greetings. */
export class RewardsService {
  // One queue makes each read and its write a single step. A restore writes these records too, and takes its turn.
  private readonly writes = new TaskQueue();
  private lastDay: string | null = null;

  constructor(private readonly deps: { store: Store; now: Clock; logger?: Logger }) {}

  facts(): Promise<RewardFacts> {
    const { store, now, logger } = this.deps;
    return readFacts(store, now(), logger);
  }

  async badges(): Promise<BadgeStatus[]> {
    return evaluateBadges(await this.facts());
  }

  /** The levels earned and not announced yet. Each is returned only once. */
  check(): Promise<UnlockedBadge[]> {
    const { kv } = this.deps.store;
    return this.writes.enqueue(async () => {
      const { unlocked, stored } = newlyUnlocked(await kv.get(BADGES_KEY), await this.badges());
      if (unlocked.length > 0) await kv.set(BADGES_KEY, stored);
      return unlocked;
    });
  }

  /** Cheap enough for every change of the player: it reaches the store once a day. */
  async noteWatching(): Promise<void> {
    const { kv } = this.deps.store;
    const now = this.deps.now();
    const today = dayKey(now);
    if (today === this.lastDay) return;
    this.lastDay = today;
    await this.writes.enqueue(async () => {
      const days = textsOf(await kv.get(DAYS_KEY));
      const withToday = addDay(days, now);
      if (withToday !== days) await kv.set(DAYS_KEY, withToday);
    });
  }

  addAdsBlocked(count: number): Promise<void> {
    const { store, now } = this.deps;
    return this.writes.enqueue(async () => {
      const record = blockedAdsFrom(await store.kv.get(ADS_KEY));
      const added = addAds(record, count, now());
      if (added !== record) await store.kv.set(ADS_KEY, added);
    });
  }

  async adsLine(): Promise<string> {
    const { store, now } = this.deps;
    return adsLine(adsThisWeek(await store.kv.get(ADS_KEY), now()));
  }

  /** For a task that writes these records itself. */
  whileIdle<T>(task: () => Promise<T>): Promise<T> {
    return this.writes.enqueue(task);
  }

  /** Today's occasion, unless it has been greeted already. */
  greet(): Promise<Occasion | null> {
    const { kv } = this.deps.store;
    return this.writes.enqueue(async () => {
      const now = this.deps.now();
      const occasion = occasionOf(now, await this.installedAt(now));
      if (!occasion) return null;
      const greeted = textsOf(await kv.get(GREETED_KEY));
      if (greeted.includes(occasion.id)) return null;
      await kv.set(GREETED_KEY, [...greeted, occasion.id].slice(-GREETINGS_KEPT));
      return occasion;
    });
  }

  /** Fixed by the first greeting; only an older source moves it. */
  private async installedAt(now: number): Promise<number> {
    const { kv, sources } = this.deps.store;
    const stored = await kv.get(SINCE_KEY);
    const sourceTimes = (await sources.list()).map(({ createdAt }) => createdAt).filter(isTime);
    const earliest = Math.min(isTime(stored) ? stored : now, ...sourceTimes);
    if (earliest !== stored) await kv.set(SINCE_KEY, earliest);
    return earliest;
  }
}

function isTime(value: unknown): value is number {
  return isFiniteNumber(value) && value > 0;
}
