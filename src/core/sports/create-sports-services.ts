/*
 * Builds the sports services on one HTTP client and one clock. The scoreboard service gets no
 * logger of its own: it reports provider failures through a callback, while the match-following
 * service and its client take the logger directly.
 */
import type { Clock, Logger } from '@/core/base';
import type { EndpointReader } from '@/core/device';
import type { LibraryService } from '@/core/library';
import type { HttpClient } from '@/core/sources';
import { EspnProvider } from './espn/espn-provider';
import { MatchClient } from './match/match-client';
import { MatchFollowService } from './match/match-follow-service';
import { SportsService } from './sports-service';

export type SportsServices = { sports: SportsService; matchFollow: MatchFollowService };

type Deps = {
  http: HttpClient;
  endpoint: EndpointReader;
  library: Pick<LibraryService, 'matchChannels'>;
  now: Clock;
  logger?: Logger;
};

export function createSportsServices({ http, endpoint, library, now, logger }: Deps): SportsServices {
  return {
    sports: new SportsService({
      provider: new EspnProvider({ http, now }),
      now,
      // Without a logger the failure is dropped silently. A thrown value that isn't an Error is
      // logged as "unknown", since it has no dependable message.
      onProviderError: (scope, error) =>
        logger?.warn('provider_failed', {
          scope,
          message: error instanceof Error ? error.message : 'unknown',
        }),
    }),
    matchFollow: new MatchFollowService({
      client: new MatchClient({ http, endpoint, now, logger }),
      // Called through `library`, so that the method keeps its `this`.
      channels: (match) => library.matchChannels(match),
      logger,
    }),
  };
}
