import { orNull } from '@/core/base';
import type { FeedReader, Freshness } from '@/core/cloud/feeds/worker-reader';
import type { MarketQuote, MarketsFeed, UnavailableQuote } from './markets-feed';
import type { Watchlist } from './watchlist';

export type WatchedQuotes = {
  symbols: readonly string[];
  quotes: MarketQuote[];
  unavailable: UnavailableQuote[];
  feed: MarketsFeed | null;
};

export class MarketsService {
  constructor(
    private readonly reader: FeedReader<MarketsFeed>,
    readonly watchlist: Watchlist,
  ) {}

  current(): MarketsFeed | null {
    return this.reader.cached();
  }

  async watchedQuotes(options?: Freshness): Promise<WatchedQuotes> {
    const feed = await orNull(() => this.reader.latest(options));
    // Read last: the user may edit the list while the request is under way.
    return watched(feed, await this.watchlist.symbols());
  }
}

/** What the feed says of these symbols, in their order. */
function watched(feed: MarketsFeed | null, symbols: readonly string[]): WatchedQuotes {
  const pick = <Item extends { symbol: string }>(items: Item[] = []) =>
    symbols.flatMap((symbol) => items.filter((item) => item.symbol === symbol));
  return { symbols, quotes: pick(feed?.quotes), unavailable: pick(feed?.unavailable), feed };
}
