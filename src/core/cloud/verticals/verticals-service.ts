import { FeedService } from '@/core/cloud/feeds/feed-service';
import {
  DEFAULT_CURRENCY,
  type Deal,
  type TechStory,
  techOfTheDay,
  type VerticalsFeed,
} from './verticals-feed';

/** The tech stories and the deals. */
export class VerticalsService extends FeedService<VerticalsFeed> {
  async techOfTheDay(): Promise<TechStory[]> {
    return techOfTheDay((await this.refresh())?.tech ?? []);
  }

  async deals(): Promise<Deal[]> {
    return (await this.refresh())?.deals ?? [];
  }

  /** From the cached feed, without a request. */
  currency(): string {
    return this.current()?.currency ?? DEFAULT_CURRENCY;
  }
}
