/*
 * Builds the region, news, alert, event and vertical services over one shared access to the cloud
 * endpoint. News and verticals ask for their edition through a function, while events are
 * requested by place and need none. The news alerts receive the same NewsService that is returned,
 * so they share its state with the callers.
 */
import type { Clock } from '@/core/base';
import type { NotificationPort } from '@/core/device';
import { EventsClient } from './events/events-client';
import { type EventsDeps, EventsService } from './events/events-service';
import type { FeedAccess } from './feeds/worker-reader';
import { NewsAlertsService } from './news/news-alerts-service';
import { NewsClient } from './news/news-client';
import { NewsService } from './news/news-service';
import { newsEditionOf } from './region/region-profiles';
import { type RegionDeps, RegionService } from './region/region-service';
import { createVerticalServices, type VerticalServices } from './verticals/create-vertical-services';

export type FeedServices = VerticalServices & {
  regions: RegionService;
  news: NewsService;
  newsAlerts: NewsAlertsService;
  events: EventsService;
};

type FeedServicesDeps = FeedAccess &
  RegionDeps & {
    now: Clock;
    /** For event reminders, which stay out of the inbox. */
    port: NotificationPort;
    /** For news and deal alerts: it also records them in the inbox. */
    newsPort: NotificationPort;
    interests: EventsDeps['interests'];
  };

/** The region, and everything that the cloud service publishes for it. */
export function createFeedServices(deps: FeedServicesDeps): FeedServices {
  const { http, endpoint, isOffline, timers, now, logger, kv, port, newsPort, interests } = deps;
  const access = { http, endpoint, isOffline, timers, now, logger };
  const regions = new RegionService(deps);

  // Worked out again at each call, so a new region or language counts from the next request
  // without rebuilding the services. The language setting "auto" is passed on as undefined,
  // leaving the choice to newsEditionOf.
  async function edition(): Promise<string> {
    const [region, { uiLanguage }] = await Promise.all([regions.current(), deps.preferences()]);
    return newsEditionOf(region, uiLanguage === 'auto' ? undefined : uiLanguage);
  }

  // The endpoint is looked up each time, because it can be set or changed while the app runs.
  const isConfigured = async () => (await endpoint()) !== null;
  const news = new NewsService(new NewsClient({ ...access, edition }), isConfigured, now);
  return {
    regions,
    news,
    newsAlerts: new NewsAlertsService({ port: newsPort, kv, news, now, logger }),
    events: new EventsService({ client: new EventsClient(access), kv, port, interests, now, logger }),
    ...createVerticalServices({ ...access, kv, port: newsPort, edition }),
  };
}
