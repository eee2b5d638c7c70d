/*
 * Tests the feed parser, the money format and the deal alerts, the last from the planning rules up
 * to a poll in a started app. The planning tests fix the time and the hour, so they don't depend
 * on the machine's clock or zone. Each case changes a valid base input in one respect, and the
 * final test runs the settings, the feed, the ledger and the inbox together.
 */
import { startCloudApp } from '@test/support/cloud-app';
import { deal, story } from '@test/support/feed-items';
import { describe, expect, test } from 'vitest';
import { DAY_MS, HOUR_MS } from '@/core/base';
import { normalizeKeywords } from './deal-keywords';
import { formatMoney } from './money';
import { EMPTY_DEAL_LEDGER, planDealAlert } from './plan-deal-alert';
import { parseVerticalsPayload, techOfTheDay } from './verticals-feed';

describe('the feed', () => {
  const parse = (fields: object) => parseVerticalsPayload({ generatedAt: 1, ...fields }, 1);

  test('needs one of its two lists, and a currency in capitals', () => {
    expect(parse({})).toBeNull();
    expect(parse({ deals: [], dealsCurrency: 'gbp' })).toMatchObject({ tech: [], currency: 'EUR' });
  });

  // Rows two and three show the difference between optional and required: an unusable price or
  // merchant becomes null, but a missing source removes the deal.
  test.each([
    [{ discountPct: 99.6, heat: -12.5 }, [{ discountPct: 100, heat: -12 }]],
    [{ discountPct: 100, price: 0, merchant: ' ' }, [{ discountPct: null, price: null, merchant: null }]],
    [{ source: undefined }, []],
  ])('reads a deal with %j', (change, deals) => {
    expect(parse({ deals: [{ ...deal('a'), ...change }] })?.deals).toMatchObject(deals);
  });

  test('only stories with a safe picture make the tech of the day', () => {
    // The undefined is spread last to override the helper's value, so updatedAt must fall back to
    // the story's date, 7.
    const pictured = { ...story('b', { at: 7, image: 'https://a.example/b' }), updatedAt: undefined };
    // The http picture is refused but its story is kept, hence two stories parsed and only one
    // with a picture.
    const tech = parse({ tech: [story('a', { image: 'http://a.example/a' }), pictured] })?.tech ?? [];
    expect(tech).toHaveLength(2);
    expect(techOfTheDay(tech)).toMatchObject([{ key: 'b', updatedAt: 7 }]);
  });
});

test.each([
  [1234.5, 'EUR', 'fr', '1\u202f234,50\u00a0€'],
  [19.999, 'CHF', 'fr', '20,00\u00a0CHF'],
  [1234.5, 'USD', 'en', '$1,234.50'],
])('writes %d %s in %s', (amount, currency, language, text) => {
  expect(formatMoney(amount, currency, language)).toBe(text);
});

describe('deal alerts', () => {
  // Thirty days after the epoch, so that times several days earlier stay positive.
  const now = 30 * DAY_MS;
  const hot = deal('hot', { at: now });
  // Hour 21 is the last one allowed, so the base also checks that upper limit. The keyword has no
  // accent, as folding removes accents on both sides.
  const base = { deals: [hot], keywords: ['ecran 4k'], ledger: EMPTY_DEAL_LEDGER, now, hourOf: () => 21 };

  test('keywords are kept as written, once each', () => {
    const typed = [' AirPods ', 'airpods', 'Écran  4K', 'x'.repeat(41), '+++'];
    // The second spelling of AirPods folds to the same text, 41 letters exceed the limit of 40,
    // and '+++' folds to nothing.
    expect(normalizeKeywords(typed)).toEqual(['AirPods', 'Écran 4K']);
    expect(normalizeKeywords([...'abcdefghijk'])).toHaveLength(10);
  });

  // The rows on the daily count sit on its edges: a sending exactly a day old still counts, one a
  // millisecond older doesn't, and one dated a millisecond ahead is ignored. The age rows move
  // `now` and leave the deal's date as it was.
  test.each([
    ['the hottest wins', { deals: [hot, { ...hot, key: 'hotter', heat: 300, at: now - HOUR_MS }] }, 'hotter'],
    ['then the newest', { deals: [{ ...hot, key: 'older', at: now - 1 }, hot] }, 'hot'],
    ['whole words only', { keywords: ['ecran 4'] }, null],
    ['a known heat counts over the discount', { deals: [{ ...hot, heat: 80, discountPct: 60 }] }, null],
    ['without one the discount counts', { deals: [{ ...hot, heat: null, discountPct: 20 }] }, 'hot'],
    ['not at 22:00', { hourOf: () => 22 }, null],
    ['nor before 8:00', { hourOf: () => 7 }, null],
    ['not when old', { now: now + 7 * HOUR_MS }, null],
    ['nor from the future', { now: now - 2 * HOUR_MS }, null],
    ['three a day', { ledger: { keys: {}, sent: [now - DAY_MS, now, now] } }, null],
    [
      'a fourth once the oldest has left',
      { ledger: { keys: {}, sent: [now - DAY_MS - 1, now, now] } },
      'hot',
    ],
    [
      'not counting those of a clock that ran ahead',
      { ledger: { keys: {}, sent: [now, now, now + 1] } },
      'hot',
    ],
    ['once a week', { ledger: { keys: { hot: now - 6 * DAY_MS }, sent: [] } }, null],
  ])('%s', (_, more, key) => {
    // A null key stays null through `&&`, so the same line checks for a given deal and for no
    // notice.
    expect(planDealAlert({ ...base, ...more }).notice?.id ?? null).toBe(key && `ivro.deal.${key}`);
  });

  test('a hot deal of the feed reaches the phone and the inbox, once', async () => {
    const { services, notices } = await startCloudApp();
    const { dealAlerts, inbox } = services;
    await dealAlerts.setSettings({ enabled: true, keywords: [' '] });
    expect(await dealAlerts.poll()).toBe('off');
    await dealAlerts.setSettings({ enabled: true, keywords: ['Velo'] });
    // The array awaits the polls one after the other, so the second finds the deal already in the
    // ledger that the first one saved.
    expect([await dealAlerts.poll(), await dealAlerts.poll()]).toEqual(['sent', 'nothing']);
    expect(notices).toMatchObject([
      {
        title: 'Bon plan · Velo',
        body: expect.stringMatching(/^Vélo .* — 1\u202f190\u00a0€ chez Cycles Marceau$/),
        target: { channelId: expect.stringMatching(/^news:deal:/) },
      },
    ]);
    expect(await inbox.list()).toMatchObject([{ kind: 'news' }]);
  });
});
