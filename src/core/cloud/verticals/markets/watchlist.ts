/*
 * Keeps the user's list of followed markets and the home screen switch in the key-value store. The
 * list isn't cached here: a read cleans the stored value with symbolsOf, and the edits run the
 * same cleaning inside a store update before changing it. The switch has a separate path, where a
 * read first waits for the latest write.
 */
import { clamp, orNull, textsOf } from '@/core/base';
import type { KeyValueRepository } from '@/core/store';
import { MARKET_CATALOG } from './market-catalog';

const DEFAULT_WATCHLIST: readonly string[] = ['CAC40', 'SPX', 'NDX', 'AAPL', 'NVDA', 'BTC', 'EURUSD'];
export const MAX_WATCHLIST = 12;

const WATCHLIST_KEY = 'markets.watchlist';
const HOME_TICKER_KEY = 'markets.home-ticker';

/** The markets that the user follows, in their order, and whether the home screen shows them. */
export class Watchlist {
  private tickerSaved: Promise<unknown> = Promise.resolve();

  constructor(private readonly kv: KeyValueRepository) {}

  async symbols(): Promise<string[]> {
    return symbolsOf(await orNull(() => this.kv.get(WATCHLIST_KEY)));
  }

  async add(symbol: string): Promise<void> {
    if (!isInCatalog(symbol)) throw new RangeError(`Unknown market symbol: ${symbol}`);
    // A symbol already listed, or a list of twelve, makes this a silent no-op; only an unknown
    // symbol rejects.
    await this.change((list) =>
      list.includes(symbol) || list.length >= MAX_WATCHLIST ? null : [...list, symbol],
    );
  }

  remove(symbol: string): Promise<void> {
    return this.change((list) => list.filter((listed) => listed !== symbol));
  }

  move(symbol: string, delta: number): Promise<void> {
    return this.change((list) => {
      const index = list.indexOf(symbol);
      if (index < 0) return null;
      list.splice(index, 1);
      // The bound is the length after the removal, so a large delta lands at the very end: BTC
      // moved by 10 from the front of five goes to index 4. A delta too far below zero lands at 0.
      list.splice(clamp(index + delta, 0, list.length), 0, symbol);
      return list;
    });
  }

  reset(): Promise<void> {
    return this.kv.set(WATCHLIST_KEY, DEFAULT_WATCHLIST);
  }

  async homeTicker(): Promise<boolean> {
    // The home screen reads this only once when it returns, so the read must wait for any pending write.
    await this.tickerSaved;
    return (await orNull(() => this.kv.get(HOME_TICKER_KEY))) === true;
  }

  setHomeTicker(isOn: boolean): Promise<void> {
    const saved = this.kv.set(HOME_TICKER_KEY, isOn);
    // allSettled never rejects, so a failed write can't make homeTicker fail; the caller still
    // sees the failure through `saved`.
    this.tickerSaved = Promise.allSettled([saved]);
    return saved;
  }

  /** `edit` returns null to leave the stored value unchanged. */
  private async change(edit: (list: string[]) => string[] | null): Promise<void> {
    // The edit works on the value the update hands over, not on an earlier read, so that quick
    // edits build on each other. An empty list isn't null and is stored as such.
    await this.kv.update(WATCHLIST_KEY, (stored) => edit(symbolsOf(stored)) ?? stored);
  }
}

function symbolsOf(stored: unknown): string[] {
  // Without a stored array the defaults apply, while an empty array stays empty. The defaults are
  // copied because `move` splices the list in place.
  if (!Array.isArray(stored)) return [...DEFAULT_WATCHLIST];
  return [...new Set(textsOf(stored).filter(isInCatalog))].slice(0, MAX_WATCHLIST);
}

function isInCatalog(symbol: string): boolean {
  return MARKET_CATALOG.some((market) => market.symbol === symbol);
}
