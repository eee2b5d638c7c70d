export {
  type BadgeStatus,
  evaluateBadges,
  levelName,
  unlockMessage,
} from './badges/badges';

export { createAdsTracker } from './blocked-ads';
export { type EggState, tapEgg } from './hidden-egg';

export { mergeRewards, type RewardRecords, readRewards, rewardsFrom } from './reward-records';
export { RewardsService } from './rewards-service';

export type { RankedTotal } from './wrapped/ranked-totals';
export { shareText, watchedLabel } from './wrapped/story-texts';

export { isWrappedSeason, wrappedYear } from './wrapped/wrapped-season';
export { WrappedService } from './wrapped/wrapped-service';
export type { YearStory } from './wrapped/year-story';
