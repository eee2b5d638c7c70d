import { type Clock, orNull, systemClock } from '@/core/base';
import { FeedService } from '@/core/cloud/feeds/feed-service';
import type { FeedReader } from '@/core/cloud/feeds/worker-reader';
import { type FlashItem, flashOf, HOME_HEADLINES, headlinesOf } from './headlines';
import type { NewsFeed, NewsStory } from './news-feed';

export class NewsService extends FeedService<NewsFeed> {
  constructor(
    reader: FeedReader<NewsFeed>,
    private readonly configured: () => Promise<boolean> = async () => true,
    private readonly now: Clock = systemClock,
  ) {
    super(reader);
  }

  /** Whether the cloud service is set up; tells that apart from a service that doesn't respond. */
  async available(): Promise<boolean> {
    return (await orNull(this.configured)) ?? false;
  }

  latest(): Promise<NewsFeed | null> {
    return this.refresh();
  }

  async headlines(count = HOME_HEADLINES): Promise<NewsStory[]> {
    return headlinesOf((await this.refresh())?.stories ?? [], count);
  }

  /** From the cached feed, without a request. */
  flash(now = this.now()): FlashItem[] {
    const feed = this.current();
    return feed ? flashOf(feed, now) : [];
  }
}
