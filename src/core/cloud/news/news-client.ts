import { MINUTE_MS, orNull } from '@/core/base';
import { type FeedAccess, WorkerReader } from '@/core/cloud/feeds/worker-reader';
import { type NewsFeed, parseNewsPayload } from './news-feed';

const NEWS_MIN_INTERVAL_MS = MINUTE_MS;
const NEWS_DEFAULT_MAX_AGE_MS = 5 * MINUTE_MS;

/** The edition that the service gives when none is named. */
export const DEFAULT_EDITION = 'fr';

export type EditionAccess = FeedAccess & { edition?: () => Promise<string> };

/** Reads the news of the user's edition; the French one when the edition can't be determined. */
export class NewsClient extends WorkerReader<NewsFeed> {
  constructor({ edition, ...access }: EditionAccess) {
    super({
      ...access,
      async path() {
        const id = (edition && (await orNull(edition, access.logger, 'edition_failed'))) ?? DEFAULT_EDITION;
        return id === DEFAULT_EDITION ? '/v1/news' : `/v1/news?edition=${id}`;
      },
      parse: parseNewsPayload,
      minIntervalMs: NEWS_MIN_INTERVAL_MS,
      maxAgeMs: NEWS_DEFAULT_MAX_AGE_MS,
    });
  }
}
