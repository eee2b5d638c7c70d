import { parisDay, parisTime } from '@test/stand-ins/paris-time';
import { hash, hashText } from '@test/stand-ins/random';
import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/core/base';

const SPARK_POINTS = 48;

/** Trading hours on weekdays, in Paris time. null is round the clock. */
type Hours = readonly [open: string, close: string] | null;
const EUROPE: Hours = ['09:00', '17:30'];
const NEW_YORK: Hours = ['15:30', '22:00'];

const KINDS = {
  index: { swing: 0.012, source: 'finnhub', delayedMinutes: 15 },
  stock: { swing: 0.028, source: 'finnhub', delayedMinutes: 15 },
  crypto: { swing: 0.04, source: 'coingecko', delayedMinutes: 2 },
  fx: { swing: 0.004, source: 'frankfurter', delayedMinutes: 0 },
};

type Listing = readonly [
  symbol: string,
  name: string,
  kind: keyof typeof KINDS,
  currency: string,
  level: number,
  hours: Hours,
  via?: string,
];

const LISTINGS: readonly Listing[] = [
  ['CAC40', 'CAC 40', 'index', 'EUR', 8140, EUROPE],
  ['ESTX50', 'Euro Stoxx 50', 'index', 'EUR', 5620, EUROPE],
  ['SPX', 'S&P 500', 'index', 'USD', 6780, NEW_YORK],
  ['NDX', 'Nasdaq 100', 'index', 'USD', 24_950, NEW_YORK],
  ['DJI', 'Dow Jones', 'index', 'USD', 470, NEW_YORK, 'DIA'],
  ['AAPL', 'Apple', 'stock', 'USD', 268, NEW_YORK],
  ['NVDA', 'Nvidia', 'stock', 'USD', 186, NEW_YORK],
  ['MSFT', 'Microsoft', 'stock', 'USD', 505, NEW_YORK],
  ['GOOGL', 'Alphabet (Google)', 'stock', 'USD', 291, NEW_YORK],
  ['AMZN', 'Amazon', 'stock', 'USD', 232, NEW_YORK],
  ['META', 'Meta', 'stock', 'USD', 654, NEW_YORK],
  ['TSLA', 'Tesla', 'stock', 'USD', 428, NEW_YORK],
  ['SAP', 'SAP', 'stock', 'EUR', 221, EUROPE],
  ['BTC', 'Bitcoin', 'crypto', 'EUR', 86_400, null],
  ['ETH', 'Ethereum', 'crypto', 'EUR', 3120, null],
  ['EURUSD', 'Euro / Dollar', 'fx', 'USD', 1.16, EUROPE],
];

export function marketsDocument(now: number) {
  return {
    generatedAt: now,
    quotes: LISTINGS.map((listing) => quote(listing, now)),
    unavailable: [
      { symbol: 'N225', name: 'Nikkei 225', reason: 'no_free_source' },
      { symbol: 'ASML', name: 'ASML', reason: 'upstream' },
    ],
  };
}

function quote([symbol, name, kind, currency, level, hours, via]: Listing, now: number) {
  const { swing, source, delayedMinutes } = KINDS[kind];
  const { asOf, marketOpen } = lastTrade(hours, now);
  const priceAt = (time: number) => level * (1 + swing * wander(hashText(symbol), time));
  const [before, last] = [priceAt(asOf - DAY_MS), priceAt(asOf)];
  const spark = Array.from({ length: SPARK_POINTS + 1 }, (_, point) =>
    priceAt(asOf - DAY_MS * (1 - point / SPARK_POINTS)),
  );
  // An index followed through a fund has a trend, but no level of its own.
  const figures = via ? { last: null, change: null, via } : { last, change: last - before };
  const changePct = 100 * (last / before - 1);
  return {
    symbol,
    name,
    kind,
    currency,
    ...figures,
    changePct,
    asOf,
    spark,
    delayedMinutes,
    marketOpen,
    source,
  };
}

function lastTrade(hours: Hours, now: number): { asOf: number; marketOpen: boolean } {
  if (!hours) return { asOf: now, marketOpen: true };
  const [open, close] = hours;
  let day = parisDay(now);
  while (parisTime(day, open) > now || new Date(day * DAY_MS).getUTCDay() % 6 === 0) day--;
  const closing = parisTime(day, close);
  return { asOf: Math.min(now, closing), marketOpen: now < closing };
}

/** A continuous curve around 0: slow waves with ever smaller and quicker ones on top. */
function wander(seed: number, time: number): number {
  let sum = 0;
  for (let periodMs = 32 * HOUR_MS, weight = 1; periodMs > 5 * MINUTE_MS; periodMs /= 2, weight *= 0.62) {
    const knot = Math.floor(time / periodMs);
    const progress = time / periodMs - knot;
    const heightAt = (index: number) => hash(seed, periodMs, index) / 2 ** 31 - 1;
    sum += weight * (heightAt(knot) * (1 - progress) + heightAt(knot + 1) * progress);
  }
  return sum;
}
