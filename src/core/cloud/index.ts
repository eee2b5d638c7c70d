export { AD_COUNT_PREFIX, buildAdBlockScript } from './ads/ad-block-script';
export { isAdHost } from './ads/ad-hosts';
export { SemanticSearch } from './ai/assistant/semantic-search';
export type { AssistantAnswer } from './ai/assistant/watch-assistant';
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
export { MOODS, type Mood } from './ai/mood/moods';
export { isAdultWork, MAX_QUESTION_CHARS } from './ai/safe-input';
export { createFeedServices, type FeedServices } from './create-feed-services';
export { buildIcs, EVENT_DURATION_MS } from './events/calendar-file';
export { isEventTarget } from './events/event-reminders';
export {
  type EventKind,
  type NearbyEvent,
  venueText,
} from './events/events-feed';
export type { EventsService, NearbyEvents } from './events/events-service';
export {
  EVENTS_SETTINGS_DEFAULT,
  type EventPlace,
  type NearbyEventsSettings,
} from './events/events-settings';
export { coarsePoint, EVENT_RADII_KM, type Point } from './events/geography';
export { homePicks, type RankedEvent } from './events/rank-events';
export { searchCities } from './events/search-cities';
export { televisedOn } from './events/televised-on';
export { timeline } from './events/timeline';
export { safeLink } from './feeds/feed-fields';
export type { FeedService } from './feeds/feed-service';
export type { Feed } from './feeds/worker-reader';
export { type FlashItem, headlinesOf } from './news/headlines';
export { NEWS_ALERTS_KEY, NEWS_ALERTS_OFF, newsAlertsFrom } from './news/news-alerts-service';

export type { NewsFeed, NewsStory, SocialPost, WorldAlert } from './news/news-feed';
export type { NewsService } from './news/news-service';
export { isNewsTarget } from './news/news-target';

export { readDeviceSettings } from './region/device-settings';
export {
  REGION_OPTIONS,
  type RegionOption,
  regionName,
} from './region/region-options';
export { profileOf, REGION_PROFILES, type RegionProfile } from './region/region-profiles';

export { PARTICLES, type ParticleKind, type ParticleSpec } from './seasons/particles';
export { type SeasonMoment, type SeasonTheme, seasonMoment } from './seasons/season-moment';
export type { ThemeId } from './seasons/theme-content';
export { regionOf } from './seasons/theme-region';
export { DEAL_ALERTS_KEY, DEAL_ALERTS_OFF, dealAlertsFrom } from './verticals/deal-alerts-service';
export { MAX_DEAL_KEYWORDS } from './verticals/deal-keywords';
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
export type { MarketQuote, UnavailableQuote } from './verticals/markets/markets-feed';
export { type WatchedQuotes, watchedQuotes } from './verticals/markets/markets-service';
export { MAX_WATCHLIST } from './verticals/markets/watchlist';
export { formatMoney } from './verticals/money';
export { DEALS_PER_DAY } from './verticals/plan-deal-alert';
export {
  type Deal,
  isOutToday,
  type TechStory,
  techOfTheDay,
  type VerticalsFeed,
} from './verticals/verticals-feed';
