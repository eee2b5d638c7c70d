/*
 * Checks an untyped markets payload and rebuilds it as a MarketsFeed. A bad envelope rejects the
 * whole payload, while a bad entry makes its reader return null for that entry alone. Fields that
 * a quote can't do without, such as its symbol or currency, decide whether it is kept; the others
 * fall back to null, 0, false or an empty value. Nothing is copied over unchecked, so unknown
 * fields of the payload are lost.
 */
import { isFiniteNumber, isRecord, oneOf, readEntries } from '@/core/base';
import { positiveNumber } from '@/core/cloud/feeds/feed-fields';
import type { Feed } from '@/core/cloud/feeds/worker-reader';

const MAX_ENTRIES = 40;
const MAX_SPARK_POINTS = 200;
const MAX_LENGTH = { symbol: 16, name: 60, currency: 8, source: 20, via: 10 };

const MARKET_KINDS = ['index', 'stock', 'crypto', 'fx'] as const;
const UNAVAILABLE_REASONS = ['no_free_source', 'needs_key', 'upstream'] as const;

export type Market = { symbol: string; name: string; kind: (typeof MARKET_KINDS)[number] };

export type MarketQuote = Market & {
  currency: string;
  last: number | null;
  change: number | null;
  /** 1.5 means 1.5 %. */
  changePct: number | null;
  asOf: number;
  spark: number[];
  delayedMinutes: number;
  marketOpen: boolean;
  source: string;
  /** The fund through which an index is followed: its trend is known, its level is not. */
  via: string | null;
  stale: boolean;
};

export type UnavailableQuote = { symbol: string; name: string; reason: (typeof UNAVAILABLE_REASONS)[number] };

export type MarketsFeed = Feed & {
  generatedAt: number;
  quotes: MarketQuote[];
  unavailable: UnavailableQuote[];
};

export function parseMarketsPayload(value: unknown, fetchedAt: number): MarketsFeed | null {
  // `unavailable` isn't required: a payload with only quotes and a date is accepted. A generatedAt
  // of 0 passes too, since it only has to be finite.
  if (!isRecord(value) || !Array.isArray(value.quotes) || !isFiniteNumber(value.generatedAt)) return null;
  return {
    generatedAt: value.generatedAt,
    fetchedAt,
    quotes: readEntries(value.quotes, readQuote, MAX_ENTRIES),
    unavailable: readEntries(value.unavailable, readUnavailable, MAX_ENTRIES),
    stale: value.stale === true,
  };
}

function readQuote(entry: Record<string, unknown>): MarketQuote | null {
  const symbol = textOf(entry, 'symbol');
  const name = textOf(entry, 'name');
  const kind = oneOf(entry.kind, MARKET_KINDS);
  const currency = textOf(entry, 'currency');
  // The defaults turn a missing figure into null, which is allowed. A figure of the wrong type,
  // such as '7512', gets no default and costs the quote its place below.
  const { last = null, change = null, changePct = null, asOf, spark } = entry;
  if (!symbol || !name || !kind || !currency || !isFiniteNumber(asOf)) return null;
  if (!isFigure(last) || !isFigure(change) || !isFigure(changePct)) return null;
  // The curve is cut to its last 200 entries before non-numbers are removed, so it can end up
  // shorter: 249 numbers and a final null leave 199 points.
  return {
    symbol,
    name,
    kind,
    currency,
    last,
    change,
    changePct,
    asOf,
    spark: Array.isArray(spark) ? spark.slice(-MAX_SPARK_POINTS).filter(isFiniteNumber) : [],
    delayedMinutes: positiveNumber(entry.delayedMinutes) ?? 0,
    marketOpen: entry.marketOpen === true,
    source: textOf(entry, 'source') ?? '',
    via: textOf(entry, 'via'),
    stale: entry.stale === true,
  };
}

function readUnavailable(entry: Record<string, unknown>): UnavailableQuote | null {
  const symbol = textOf(entry, 'symbol');
  const name = textOf(entry, 'name');
  const reason = oneOf(entry.reason, UNAVAILABLE_REASONS);
  // An entry needs all three fields; a reason outside UNAVAILABLE_REASONS drops it, which lets the
  // display look up a text for each reason.
  return symbol && name && reason ? { symbol, name, reason } : null;
}

/** In this feed the limits count the text as received, before trimming. */
function textOf(entry: Record<string, unknown>, field: keyof typeof MAX_LENGTH): string | null {
  // A space followed by 16 letters has length 17 and fails the symbol limit, though it would fit
  // once trimmed. What passes is returned trimmed, and blank text becomes null.
  const value = entry[field];
  return (typeof value === 'string' && value.length <= MAX_LENGTH[field] && value.trim()) || null;
}

function isFigure(value: unknown): value is number | null {
  return value === null || isFiniteNumber(value);
}
