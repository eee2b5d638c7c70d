/*
 * Tests the markets code from payload to text, then the watchlist inside a started app. The first
 * group builds quotes through the real parser, so parsing and formatting are checked together. The
 * watchlist tests write raw values to the store and then go through the service, which shows how
 * stored lists are repaired and how overlapping edits add up.
 */
import { startCloudApp } from '@test/support/cloud-app';
import { expect, test } from 'vitest';
import { MARKET_CATALOG } from './market-catalog';
import { delayNotice, formatChangePct, formatPrice } from './market-copy';
import { parseMarketsPayload } from './markets-feed';
import { watchedQuotes } from './markets-service';

const cac = { symbol: 'CAC40', name: 'CAC 40', kind: 'index', currency: 'EUR', last: 7512.3, asOf: 1 };

/**
 * Each change is laid over the same valid quote, so a test names only what differs. A dropped
 * quote shows up as a missing element, not as an error.
 */
function read(...changes: object[]) {
  const quotes = changes.map((change) => ({ ...cac, ...change }));
  return parseMarketsPayload({ generatedAt: 0, quotes }, 1)?.quotes ?? [];
}

test.each([
  [{}, ['7\u202f512,30\u00a0€']],
  [{ kind: 'fx', last: 1.08456 }, ['1,0846']],
  [{ last: null, via: 'DIA' }, ['via DIA']],
  [{ last: undefined }, ['—']],
  [{ last: '7512' }, []],
  [{ symbol: ` ${'A'.repeat(16)}` }, []],
])('a quote with %j shows %j', (change, prices) => {
  expect(read(change).map(formatPrice)).toEqual(prices);
});

test('a curve keeps the numbers among its last 200 entries', () => {
  const numbers = Array.from({ length: 249 }, (_, index) => index);
  // The 250 entries are cut to the last 200, which are the numbers 50 to 248 and the null; the
  // null then goes.
  expect(read({ spark: [...numbers, null] })[0]?.spark).toEqual(numbers.slice(50));
});

// The sign follows the exact value, not the rounded one: 0.001 keeps its plus although it reads
// 0,00.
test.each([
  [-0.456, '\u22120,46\u00a0%'],
  [0, '0,00\u00a0%'],
  [0.001, '+0,00\u00a0%'],
  [null, '—'],
])('a change of %s reads %s', (pct, text) => expect(formatChangePct(pct)).toBe(text));

test.each([
  [[{ kind: 'fx', marketOpen: true }, { delayedMinutes: 15 }], 'Marchés fermés, derniers cours connus · '],
  [[{ marketOpen: true }], 'Données différées de 1 min · '],
  [[{ marketOpen: true }, { marketOpen: true, delayedMinutes: 15 }], 'Données différées de 15 min · '],
])('the notice under %j', (quotes, start) => expect(delayNotice(read(...quotes))).toContain(start));

test('quotes follow the watchlist, whose quick edits all count', async () => {
  const { markets, store } = (await startCloudApp()).services;
  const { watchlist } = markets;
  // Read back as BTC, ETH, SAP: the repeat, the symbol outside the catalogue and the number are
  // dropped.
  await store.kv.set('markets.watchlist', ['BTC', 'BTC', 'DAX', 7, 'ETH', 'SAP']);
  // Started together without waiting in between. Applied in order, the adds give BTC, ETH, SAP,
  // N225, CAC40; the move is clamped and puts BTC last; the removal leaves ETH, N225, CAC40, BTC.
  await Promise.all([
    watchlist.add('N225'),
    watchlist.add('CAC40'),
    watchlist.move('BTC', 10),
    watchlist.remove('SAP'),
  ]);
  expect(watchedQuotes(await markets.refresh(), await watchlist.symbols())).toMatchObject({
    symbols: ['ETH', 'N225', 'CAC40', 'BTC'],
    quotes: [{ symbol: 'ETH' }, { symbol: 'CAC40' }, { symbol: 'BTC' }],
    unavailable: [{ symbol: 'N225' }],
  });
});

test('a watchlist may be empty, and holds twelve markets of the catalogue at most', async () => {
  const { markets, store } = (await startCloudApp()).services;
  await store.kv.set('markets.watchlist', []);
  expect(await markets.watchlist.symbols()).toEqual([]);
  await expect(markets.watchlist.add('DAX')).rejects.toThrow('Unknown market symbol: DAX');
  // The catalogue has 18 markets, so the last six adds find a full list and resolve without
  // changing it.
  for (const { symbol } of MARKET_CATALOG) await markets.watchlist.add(symbol);
  expect(await store.kv.get('markets.watchlist')).toHaveLength(12);
});

test('the home switch is read as it was just set, though its write still waits its turn', async () => {
  const { watchlist } = (await startCloudApp()).services.markets;
  // Neither write is awaited before the read below, so the read has to wait for the switch by
  // itself.
  const writes = [watchlist.add('SAP'), watchlist.setHomeTicker(true)];
  expect(await watchlist.homeTicker()).toBe(true);
  await Promise.all(writes);
});
