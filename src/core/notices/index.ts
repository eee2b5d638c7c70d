export { AlertInbox } from './inbox/alert-inbox';
export type { InboxEntry, InboxKind } from './inbox/inbox-state';
export { recordingPort } from './inbox/recording-port';
export {
  EMPTY_BANNER_QUEUE,
  enqueueBanner,
  filmEnding,
  nextBannerCheckMs,
  takeBanner,
} from './live/banner-queue';
export {
  LIVE_ALERTS_DEFAULT,
  LIVE_ALERTS_KEY,
  type LiveAlertsService,
  liveAlertsFrom,
  type ScoreEventTexts,
} from './live/live-alerts-service';
export { createNoticeServices, type NoticeServices } from './notice-services';
export { matchIdOfTarget, vodOfTarget } from './notice-targets';
export {
  PERSONAL_ALERTS_KEY,
  PERSONAL_ALERTS_OFF,
  type PersonalAlertSettings,
  personalAlertsFrom,
} from './personal/personal-alerts-service';

export { buildSalonScenes, SALON_REFRESH_MS } from './salon/build-salon-scenes';
export { pickNextScene, SALON_ROTATE_MS, SALON_START, type SalonRotation } from './salon/salon-rotation';
export { type SalonScene, sceneProgress } from './salon/salon-scene';
export { matchScoreLine, nextLine, salonActionLabel, salonKicker } from './salon/salon-texts';
