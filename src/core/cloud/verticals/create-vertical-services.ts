/*
 * Wires the tech and deals feed, the markets feed and the deal alerts into three services. Each
 * feed gets its own WorkerReader, with its own path, parser and timings, and both share the access
 * settings passed in. The alerts have no reader here: they ask the verticals service for deals and
 * currency.
 */
import { type Clock, MINUTE_MS } from '@/core/base';
import type { AlertPassDeps } from '@/core/cloud/feeds/feed-alerts';
import { WorkerReader } from '@/core/cloud/feeds/worker-reader';
import { DEFAULT_EDITION, type EditionAccess } from '@/core/cloud/news/news-client';
import { DealAlertsService } from './deal-alerts-service';
import { parseMarketsPayload } from './markets/markets-feed';
import { MarketsService } from './markets/markets-service';
import { Watchlist } from './markets/watchlist';
import { parseVerticalsPayload } from './verticals-feed';
import { VerticalsService } from './verticals-service';

const VERTICALS_PATH = '/v1/news?topics=tech,deals';

export type VerticalServices = {
  verticals: VerticalsService;
  dealAlerts: DealAlertsService;
  markets: MarketsService;
};

export function createVerticalServices({
  kv,
  port,
  edition,
  ...access
}: EditionAccess & AlertPassDeps & { now: Clock }): VerticalServices {
  const { now, logger } = access;
  const verticals = new VerticalsService(
    new WorkerReader({
      ...access,
      async path() {
        // With no edition to read, the default applies and adds no parameter. Another id is
        // appended with "&" because the path already has a query string:
        // "/v1/news?topics=tech,deals&edition=gb".
        const id = (await edition?.()) ?? DEFAULT_EDITION;
        return id === DEFAULT_EDITION ? VERTICALS_PATH : `${VERTICALS_PATH}&edition=${id}`;
      },
      parse: parseVerticalsPayload,
      minIntervalMs: MINUTE_MS,
      maxAgeMs: 5 * MINUTE_MS,
    }),
  );
  const markets = new MarketsService(
    new WorkerReader({
      ...access,
      path: '/v1/markets',
      parse: parseMarketsPayload,
      minIntervalMs: MINUTE_MS,
      maxAgeMs: MINUTE_MS,
    }),
    new Watchlist(kv),
  );
  const dealAlerts = new DealAlertsService({
    port,
    kv,
    now,
    logger,
    // Arrow functions keep the calls bound to verticals; the bare methods would lose their "this".
    deals: () => verticals.deals(),
    currency: () => verticals.currency(),
  });
  return { verticals, dealAlerts, markets };
}
