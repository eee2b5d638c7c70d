import { type Clock, dayKey, isFiniteNumber, type Logger, textsOf } from '@/core/base';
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
  async check(): Promise<UnlockedBadge[]> {
    const earned = await this.badges();
    let unlocked: UnlockedBadge[] = [];
    await this.deps.store.kv.update(BADGES_KEY, (announced) => {
      const levels = newlyUnlocked(announced, earned);
      unlocked = levels.unlocked;
      return levels.stored;
    });
    return unlocked;
  }

  /** Cheap enough for every change of the player: it reaches the store once a day. */
  async noteWatching(): Promise<void> {
    const now = this.deps.now();
    const today = dayKey(now);
    if (today === this.lastDay) return;
    this.lastDay = today;
    await this.deps.store.kv.update(DAYS_KEY, (days) => addDay(textsOf(days), now));
  }

  async addAdsBlocked(count: number): Promise<void> {
    const { store, now } = this.deps;
    await store.kv.update(ADS_KEY, (record) => addAds(blockedAdsFrom(record), count, now()));
  }

  async adsLine(): Promise<string> {
    const { store, now } = this.deps;
    return adsLine(adsThisWeek(await store.kv.get(ADS_KEY), now()));
  }

  /** Today's occasion, unless it has been greeted already. */
  async greet(): Promise<Occasion | null> {
    const now = this.deps.now();
    const occasion = occasionOf(now, await this.installedAt(now));
    if (!occasion) return null;
    let isNew = false;
    await this.deps.store.kv.update(GREETED_KEY, (stored) => {
      const greeted = textsOf(stored);
      isNew = !greeted.includes(occasion.id);
      return isNew ? [...greeted, occasion.id].slice(-GREETINGS_KEPT) : greeted;
    });
    return isNew ? occasion : null;
  }

  /** Fixed by the first greeting; only an older source moves it. */
  private async installedAt(now: number): Promise<number> {
    const { kv, sources } = this.deps.store;
    const sourceTimes = (await sources.list()).map(({ createdAt }) => createdAt).filter(isTime);
    return kv.update(SINCE_KEY, (stored) => Math.min(isTime(stored) ? stored : now, ...sourceTimes));
  }
}

function isTime(value: unknown): value is number {
  return isFiniteNumber(value) && value > 0;
}
