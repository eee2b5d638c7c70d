/*
 * Joins the markets feed with the user's watchlist. MarketsService carries both, and watchedQuotes
 * combines a feed with a list of symbols that the caller has already read.
 */
import { FeedService } from '@/core/cloud/feeds/feed-service';
import type { FeedReader } from '@/core/cloud/feeds/worker-reader';
import type { MarketQuote, MarketsFeed, UnavailableQuote } from './markets-feed';
import type { Watchlist } from './watchlist';

export type WatchedQuotes = {
  symbols: readonly string[];
  quotes: MarketQuote[];
  unavailable: UnavailableQuote[];
  feed: MarketsFeed | null;
};

export class MarketsService extends FeedService<MarketsFeed> {
  constructor(
    reader: FeedReader<MarketsFeed>,
    readonly watchlist: Watchlist,
  ) {
    super(reader);
  }
}

/** What the feed says of these symbols, in their order. */
export function watchedQuotes(feed: MarketsFeed | null, symbols: readonly string[]): WatchedQuotes {
  // The loop runs over the symbols, not the items, which gives the watchlist's order. A symbol
  // absent from the items adds nothing, and a null feed falls back to the empty default.
  const pick = <Item extends { symbol: string }>(items: Item[] = []) =>
    symbols.flatMap((symbol) => items.filter((item) => item.symbol === symbol));
  return { symbols, quotes: pick(feed?.quotes), unavailable: pick(feed?.unavailable), feed };
}
