export { AD_COUNT_PREFIX, buildAdBlockScript } from './ads/ad-block-script';
export { isAdHost } from './ads/ad-hosts';
export type { AiConfig } from './ai/client/ai-settings';
export type { AiUsage, CloudAi, ConnectionTest, TaglineInput } from './ai/client/cloud-ai';
export { type CloudAiServices, createCloudAiServices } from './ai/cloud-ai-services';
export {
  type DisplaySurface,
  type DisplayTextKind,
  frenchDisplay,
  needsTranslation,
} from './ai/french/french-display';
export { FrenchText } from './ai/french/french-text';
export {
  createMoodService,
  type MoodPick,
  type MoodService,
  type MoodSuggestion,
} from './ai/mood/mood-service';
export { MOODS, type Mood, moodById } from './ai/mood/moods';
export { isAdultWork, looksAdult, MAX_QUESTION_CHARS } from './ai/safe-input';
export type { AssistantAnswer } from './ai/search/watch-assistant';
export { createFeedServices, type FeedServices } from './create-feed-services';
export { buildIcs, EVENT_DURATION_MS } from './events/calendar-file';
export { eventIdOfTarget, isEventTarget } from './events/event-reminders';
export {
  EVENT_KINDS,
  type EventKind,
  type EventsFeed,
  type NearbyEvent,
  venueText,
} from './events/events-feed';
export type { EventsService, NearbyEvents, RemindResult } from './events/events-service';
export {
  DEVICE_PLACE_NAME,
  EVENTS_SETTINGS_DEFAULT,
  type EventPlace,
  type NearbyEventsSettings,
} from './events/events-settings';
export { coarsePoint, EVENT_RADII_KM, type EventRadiusKm, type Point } from './events/geography';
export { homePicks, type RankedEvent } from './events/rank-events';
export { searchCities } from './events/search-cities';
export { televisedOn } from './events/televised-on';
export { type TimelineGroup, timeline } from './events/timeline';
export { safeLink } from './feeds/feed-fields';
export type { FeedService } from './feeds/feed-service';
export type { Feed } from './feeds/worker-reader';
export { type FlashItem, HOME_HEADLINES, headlinesOf } from './news/headlines';
export { NEWS_ALERTS_OFF, type NewsAlertSettings, type NewsAlertsService } from './news/news-alerts-service';
export { NEWS_DEFAULT_MAX_AGE_MS } from './news/news-client';
export type { NewsFeed, NewsStory, NewsTopic, SocialPost, StorySource, WorldAlert } from './news/news-feed';
export type { NewsService } from './news/news-service';
export { isNewsTarget } from './news/news-target';
export { NEWS_TOP_PER_DAY, type NewsAlertMode } from './news/plan-news-alert';
export { NO_DEVICE, readDeviceSettings } from './region/device-settings';
export {
  optionOf,
  REGION_OPTIONS,
  type RegionOption,
  regionName,
  searchRegions,
} from './region/region-options';
export { newsEditionOf, profileOf, REGION_PROFILES, type RegionProfile } from './region/region-profiles';
export type { RegionService } from './region/region-service';
export { PARTICLES, type ParticleKind, type ParticleSpec } from './seasons/particles';
export { type SeasonMoment, type SeasonTheme, seasonMoment } from './seasons/season-moment';
export type { ThemeId } from './seasons/theme-content';
export { regionOf, type ThemeRegion } from './seasons/theme-region';
export {
  DEAL_ALERTS_OFF,
  type DealAlertSettings,
  type DealAlertsService,
} from './verticals/deal-alerts-service';
export { MAX_DEAL_KEYWORDS, normalizeKeywords } from './verticals/deal-keywords';
export { MARKET_CATALOG } from './verticals/markets/market-catalog';
export {
  type ChangeTone,
  changeTone,
  delayNotice,
  formatChangePct,
  formatPrice,
  MARKETS_ATTRIBUTION,
  unavailableText,
} from './verticals/markets/market-copy';
export type { MarketQuote, MarketsFeed, UnavailableQuote } from './verticals/markets/markets-feed';
export { type MarketsService, type WatchedQuotes, watched } from './verticals/markets/markets-service';
export { DEFAULT_WATCHLIST, MAX_WATCHLIST } from './verticals/markets/watchlist';
export { formatMoney } from './verticals/money';
export { DEALS_PER_DAY } from './verticals/plan-deal-alert';
export {
  type Deal,
  isOutToday,
  TECH_OF_THE_DAY,
  type TechStory,
  techOfTheDay,
  type VerticalsFeed,
} from './verticals/verticals-feed';
export type { VerticalsService } from './verticals/verticals-service';
