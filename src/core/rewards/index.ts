export {
  type BadgeStatus,
  evaluateBadges,
  levelName,
  type UnlockedBadge,
  unlockMessage,
} from './badges/badges';
export { EMPTY_FACTS, type RewardFacts } from './badges/facts';
export { type AdsTracker, createAdsTracker } from './blocked-ads';
export { type EggState, tapEgg } from './hidden-egg';
export type { Occasion } from './occasions';
export { RewardsService } from './rewards-service';
export type { PersonalityId, PersonalityProfile } from './wrapped/personalities';
export type { RankedTotal } from './wrapped/ranked-totals';
export { shareText, watchedLabel } from './wrapped/story-texts';
export type { WatchObservation } from './wrapped/watch-time-tracker';
export { isWrappedSeason, wrappedYear } from './wrapped/wrapped-season';
export { WrappedService } from './wrapped/wrapped-service';
export type { YearStory } from './wrapped/year-story';
