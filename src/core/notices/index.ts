export { AlertInbox } from './inbox/alert-inbox';
export type { InboxEntry, InboxKind } from './inbox/inbox-state';
export { recordingPort } from './inbox/recording-port';
export {
  type BannerQueue,
  EMPTY_BANNER_QUEUE,
  enqueueBanner,
  filmEnding,
  nextBannerCheckMs,
  takeBanner,
} from './live/banner-queue';
export {
  LIVE_ALERTS_DEFAULT,
  type LiveAlertSettings,
  type LiveAlertsService,
  type LivePollResult,
  type PollMode,
  type ScoreEventTexts,
} from './live/live-alerts-service';
export { createNoticeServices, type NoticeServices } from './notice-services';
export { matchIdOfTarget, vodOfTarget } from './notice-targets';
export {
  PERSONAL_ALERTS_OFF,
  type PersonalAlertSettings,
  type PersonalAlertsService,
} from './personal/personal-alerts-service';
export { PERSONAL_PER_DAY } from './personal/plan-personal-notices';
export { buildSalonScenes, SALON_REFRESH_MS, type SalonInput } from './salon/build-salon-scenes';
export { pickNextScene, SALON_ROTATE_MS, SALON_START, type SalonRotation } from './salon/salon-rotation';
export { type ChannelScene, type SalonScene, sceneProgress } from './salon/salon-scene';
export { matchScoreLine, nextLine, salonActionLabel, salonKicker } from './salon/salon-texts';
