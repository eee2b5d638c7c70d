/*
 * Covers the event rules that need no cloud: rounding and distance, reading of settings and
 * payloads, matching with interests, the home picks, the timeline, television listings and town
 * search. The tests feed small hand-made events straight into the functions, with the current time
 * passed as a number where it matters.
 */
import { nearbyEvent } from '@test/support/feed-items';
import { expect, test } from 'vitest';
import { DAY_MS, HOUR_MS } from '@/core/base';
import { type NearbyEvent, parseEventsPayload } from './events-feed';
import { eventsSettingsFrom } from './events-settings';
import { coarse, distanceKm } from './geography';
import { followedLabel, homePicks, type RankedEvent } from './rank-events';
import { searchCities } from './search-cities';
import { televisedOn } from './televised-on';
import { timeline } from './timeline';

/**
 * nearbyEvent uses its first argument as both id and title, so the results can be compared as
 * short strings of ids.
 */
function ranked(id: string, more: Partial<NearbyEvent>, followed: string | null = null): RankedEvent {
  return { event: nearbyEvent(id, more), distanceKm: 0, followed };
}

const idsOf = (items: RankedEvent[]) => items.map(({ event }) => event.id).join(' ');

test('halves of a tenth go upward, and distances follow the globe', () => {
  // Upward means toward the larger number, not away from zero: 2.25 gives 2.3 but -2.25 gives
  // -2.2.
  expect([-0.04, 2.25, -2.25].map(coarse)).toEqual([0, 2.3, -2.2]);
  expect(distanceKm({ lat: 48.9, lng: 2.3 }, { lat: 45.8, lng: 4.8 })).toBeCloseTo(392.7, 1);
});

// A radius stored as text isn't converted, so '25' falls back to 50. A latitude of 91 discards the
// whole place, and a valid place is rounded to one decimal on reading.
test.each([
  [{ radiusKm: 26 }, { radiusKm: 50 }],
  [{ radiusKm: 120 }, { radiusKm: 100 }],
  [{ radiusKm: '25' }, { radiusKm: 50 }],
  [{ place: { name: 'A', lat: 91, lng: 0 } }, { place: null }],
  [{ place: { name: 'A', lat: 48.8566, lng: 2.3522 } }, { place: { sub: '', lat: 48.9, lng: 2.4 } }],
])('reads the settings %j', (stored, settings) => expect(eventsSettingsFrom(stored)).toMatchObject(settings));

// The second value holds what should differ from the original event. Null means that the event is
// refused, and an empty object that it is kept with the bad optional fields left out.
test.each<[object, object | null]>([
  [{ url: 'http://a.example/' }, null],
  [{ kind: 'theatre' }, null],
  [{ startsAt: 'Salle 12' }, null],
  [{ startsAt: '2026-13-01T20:00Z' }, null],
  [{ venue: { name: 'Zénith', lat: '48.8', lng: 2 } }, null],
  [{ image: 'http://a.example/', priceFrom: -5, matchId: 'espn:Soccer/fra.1:1' }, {}],
  [
    { priceFrom: 0, matchId: 'espn:soccer/fra.1:4' },
    { priceFrom: 0, matchId: 'espn:soccer/fra.1:4' },
  ],
  [
    { performers: [' ', 7, ...'abcdefg'], title: 'x'.repeat(250) },
    { performers: [...'abcdef'], title: 'x'.repeat(200) },
  ],
])('reads an event with %j', (change, kept) => {
  // 20:00 at +02:00 is 18:00 UTC, so the parsed time must equal this one.
  const event = nearbyEvent('a', { startsAt: Date.UTC(2026, 6, 14, 18) });
  const feed = parseEventsPayload(
    { events: [{ ...event, startsAt: '2026-07-14T20:00:00+02:00', ...change }] },
    1,
  );
  expect(feed?.events).toEqual(kept ? [{ ...event, ...kept }] : []);
});

test.each([
  ['PSG – OM', {}, 'PSG'],
  ['Le Paris SG reçoit', { terms: ['paris sg'] }, 'PSG'],
  ['PSGX Tour', {}, null],
  ['PSG – OM', { kind: 'genre' as const }, null],
  ['PSG – OM', { adult: true }, null],
  ['M contre tous', { label: 'M' }, null],
])('%s, for an interest with %j, is followed as %s', (title, more, label) => {
  // The row's fields come last and replace the defaults of a followed team.
  const interest = { kind: 'team' as const, label: 'PSG', terms: [], adult: false, ...more };
  expect(followedLabel(nearbyEvent(title, { kind: 'sport' }), [interest])).toBe(label);
});

test('a concert that names the town of a followed club is not followed for it', () => {
  const club = { kind: 'team' as const, label: 'PSG', terms: ['psg', 'paris'], adult: false };
  const artist = { kind: 'keyword' as const, label: 'Kaïro', terms: ['kairo'], adult: false };
  const concert = nearbyEvent('Kaïro à Paris', { kind: 'concert' });
  expect(followedLabel(concert, [club])).toBeNull();
  // The artist still matches the same concert, so the refusal above concerns the club and not the
  // event.
  expect(followedLabel(concert, [club, artist])).toBe('Kaïro');
});

test('the home screen picks followed events, then major ones within 60 days', () => {
  const events = [
    ranked('begun', { startsAt: -1 }, 'A'),
    ranked('followed', { startsAt: 90 * DAY_MS }, 'A'),
    ranked('tomorrow', { startsAt: DAY_MS }),
    ranked('major', { startsAt: 59 * DAY_MS, major: true }),
    ranked('far', { startsAt: 61 * DAY_MS, major: true }),
  ];
  // A followed event comes first even at 90 days. The major one at 59 days precedes tomorrow's,
  // while at 61 days being major no longer helps and the start time decides. The event that has
  // begun is gone.
  expect(idsOf(homePicks(events, 0))).toBe('followed major tomorrow far');
});

test.each([
  ['Monday', 9, { week: 'fri17', weekend: 'fri18 sun23', month: 'mon0', later: 'may' }],
  ['Sunday', 15, { weekend: 'sun23', month: 'mon0', later: 'may' }],
])('the timeline on a %s', (_, today, groups) => {
  // Month 2 is March, and Date carries extra days over: day 70 is 9 May.
  const inMarch = (day: number, hour: number) => new Date(2026, 2, day, hour).getTime();
  const starts = {
    may: inMarch(70, 0),
    fri17: inMarch(13, 17),
    fri18: inMarch(13, 18),
    sun23: inMarch(15, 23),
    mon0: inMarch(16, 0),
  };
  const events = Object.entries(starts).map(([id, startsAt]) => ranked(id, { startsAt }));
  // Friday at 17:00 still belongs to the week and 18:00 to the weekend. Groups without events are
  // absent, and their order is compared too.
  expect(timeline(events, inMarch(today, 10)).map(({ id, items }) => [id, idsOf(items)])).toEqual(
    Object.entries(groups),
  );
});

test('a show is televised where all its telling words air within six hours', () => {
  const row = (name: string, title: string, hours: number) => ({
    channel: { name },
    program: { title, start: hours * HOUR_MS },
  });
  const rows = [
    row('A', 'WWE Raw en direct', 6),
    row('A', 'WWE Raw', 0),
    row('B', 'WWE Smackdown', 0),
    row('C', 'WWE Raw', -7),
  ];
  // A is named once for its two matching rows, and six hours is still within reach. B lacks "Raw",
  // and C is seven hours away.
  expect(televisedOn({ title: 'WWE Raw Paris', startsAt: 0 }, rows)).toEqual(['A']);
  // None of these words tells anything about the show, so even the row containing "en direct"
  // doesn't match.
  expect(televisedOn({ title: 'Live en direct', startsAt: 0 }, rows)).toEqual([]);
});

test.each([
  ['laval', ['Laval, Mayenne', 'Laval, Québec']],
  ['los', ['Los Angeles, États-Unis', 'Wattrelos, Nord']],
  ['etienne', ['Saint-Étienne, Loire']],
  ['Marcq-en-Baroeul', ['Marcq-en-Barœul, Nord']],
  [' - ', []],
])('the towns for "%s"', (query, towns) => {
  // A name that starts with the query precedes one that merely contains it. Accents and the letter
  // œ make no difference, and a query without letters finds nothing.
  expect(searchCities(query).map(({ name, sub }) => `${name}, ${sub}`)).toEqual(towns);
});
