/*
 * Checks the planning of alerts and the parsing of the ledger as plain functions, with no device
 * or store. The helpers `hit` and `plan` fill in defaults that a case overrides, and now is zero,
 * so a start in minutes is also its distance from now. The cases cover when an alert fires and
 * what it says, which ones are kept, and when an earlier alert stands in for a new one.
 */
import { expect, test } from 'vitest';
import { HOUR_MS, MINUTE_MS } from '@/core/base';
import type { UpcomingHit } from '@/core/interests/scan/hits';
import { parseLedger } from './alert-ledger';
import { type AlertSituation, alertIdOf, planAlerts } from './plan-alerts';

const NOW = 0;
const MATCH = 'PSG – OM';

function hit(startMin: number, fields: Partial<UpcomingHit> = {}): UpcomingHit {
  const startsAt = startMin * MINUTE_MS;
  // The default key follows the start, so two hits with the same start count as one programme.
  return {
    key: `p:show@${startsAt}`,
    interestId: 'i',
    startsAt,
    title: 'Thalassa',
    reason: '',
    channelId: 'one',
    adult: false,
    ...fields,
  };
}

function plan(hits: UpcomingHit[], situation: Partial<AlertSituation> = {}) {
  return planAlerts({
    hits,
    pendingIds: [],
    ledger: new Map(),
    channelNames: new Map([['one', 'Une']]),
    now: NOW,
    ...situation,
  });
}

// A start at 120 minutes rings at 110. One at 8 minutes would have had to ring at -2, so it rings
// five seconds from now instead, as do those already under way.
test.each([
  [hit(120, { title: MATCH }), 110 * MINUTE_MS, 'Coup d’envoi dans 10 min', 'PSG – OM · sur Une'],
  [hit(8), 5_000, 'Coup d’envoi dans 8 min', 'Thalassa commence · Une'],
  [hit(-10, { title: 'Lens VS. Lille' }), 5_000, 'C’est parti', 'Lens VS. Lille a commencé · sur Une'],
  [hit(-15, { title: ' Le\u0007 jeu\n', channelId: 'gone' }), 5_000, 'C’est parti', 'Le jeu a commencé'],
  [
    hit(10, { title: 'a'.repeat(100) }),
    5_000,
    'Coup d’envoi dans 10 min',
    `${'a'.repeat(79)}… commence · Une`,
  ],
])('alert %#: when it fires and what it says', (upcoming, at, title, body) => {
  expect(plan([upcoming]).toSchedule).toMatchObject([{ at, title, body }]);
});

test('the fifty earliest are wanted, once each; other features keep their notifications', () => {
  // The starts run from 6000 minutes down to 100, the reverse of the order that the plan must
  // return.
  const hits = Array.from({ length: 60 }, (_, index) => hit(6000 - index * 100));
  // One minute past the grace of 15, for adults, and a repeat of a key that is already in the
  // list.
  const unwanted = [hit(-16), hit(30, { adult: true }), hit(100)];
  // The 51st start, just beyond the limit, so its pending alert has to go.
  const lateId = alertIdOf(hit(5100).key);
  const { toSchedule, toCancel } = plan([...hits, ...unwanted], { pendingIds: [lateId, 'ivro.news.1'] });
  expect(toSchedule.map(({ startsAt }) => startsAt / MINUTE_MS)).toEqual(
    Array.from({ length: 50 }, (_, index) => 100 * (index + 1)),
  );
  expect(toCancel).toEqual([lateId]);
});

test.each([
  [{ enabled: true, fromHour: 23, toHour: 8 }, [8, 22]],
  [{ enabled: true, fromHour: 7, toHour: 22 }, [22, 23]],
  [{ enabled: true, fromHour: 8, toHour: 8 }, [7, 8, 22, 23]],
  [{ enabled: false, fromHour: 23, toHour: 8 }, [7, 8, 22, 23]],
])('quiet hours %j leave the alerts of %j', (quietHours, hours) => {
  // Stands in for the local hour, so the result doesn't depend on the time zone.
  const hourOf = (time: number) => Math.floor(time / HOUR_MS);
  // These ring at 7:59, 8:00, 22:59 and 23:30. The first quiet hour is included and the last is
  // not, and equal hours silence nothing.
  const hits = [8 * 60 + 9, 8 * 60 + 10, 23 * 60 + 9, 23 * 60 + 40].map((startMin) => hit(startMin));
  expect(plan(hits, { quietHours, hourOf }).toSchedule.map(({ at }) => hourOf(at))).toEqual(hours);
});

test.each([
  ['pending, moved by 2 minutes', { key: 'p:show@1500000', startMin: 23, fireMin: 13, isPending: true }, 1],
  [
    'pending, moved by 30 seconds',
    { key: 'p:show@1500000', startMin: 24.5, fireMin: 14, isPending: true },
    0,
  ],
  ['lost by the device before its time', { key: 'p:show@1500000', startMin: 25, fireMin: 15 }, 1],
  ['rung', { key: 'p:show@1500000', startMin: 25, fireMin: 0 }, 0],
  ['rung for a start 20 minutes away', { key: 'p:show@300000', startMin: 5, fireMin: -5 }, 0],
  ['rung for a start 21 minutes away', { key: 'p:show@240000', startMin: 4, fireMin: -6 }, 1],
  [
    'rung under the id that it has beside an earlier showing',
    { key: 'show@1500000', startMin: 25, fireMin: 0 },
    0,
  ],
  ['rung for another show', { key: 'p:other@300000', startMin: 5, fireMin: -5 }, 1],
  ['overdue but never shown', { key: 'p:show@300000', startMin: 5, fireMin: -5, isPending: true }, 1],
])(
  'an alert that was %s',
  (_, earlier: { key: string; startMin: number; fireMin: number; isPending?: boolean }, count) => {
    // The upcoming programme starts at 25 minutes, so its key ends in 1500000. An earlier alert
    // counts as rung when its time is not after now and it is no longer pending; it then holds
    // back a new one if the name matches and the starts are at most 20 minutes apart.
    const id = alertIdOf(earlier.key);
    const ledger = new Map([
      [id, { startsAt: earlier.startMin * MINUTE_MS, fireAt: earlier.fireMin * MINUTE_MS }],
    ]);
    expect(plan([hit(25)], { ledger, pendingIds: earlier.isPending ? [id] : [] }).toSchedule).toHaveLength(
      count,
    );
  },
);

test('the ledger forgets what is malformed or more than six hours old', () => {
  // An age of exactly six hours is still kept.
  const stored = {
    kept: { fireAt: -6 * HOUR_MS, startsAt: 0 },
    old: { fireAt: -7 * HOUR_MS, startsAt: 0 },
    half: { fireAt: 0 },
    text: 'x',
  };
  expect([...parseLedger(stored, NOW).keys()]).toEqual(['kept']);
});
