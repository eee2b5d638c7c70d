/*
 * Checks the evening from end to end: which teams a match concerns, which match is chosen, how it
 * is worded, which channels show it, which goals are celebrated and how fast the heartbeat goes.
 * Time is passed in as plain numbers, mostly with now at 0, so a negative start lies in the past
 * and no clock needs faking.
 */
import { scoreboardMatch } from '@test/support/scoreboard-match';
import { channelRow, program } from '@test/support/store-rows';
import { expect, test } from 'vitest';
import { HOUR_MS, type LiveMatch, type MatchStatus, MINUTE_MS } from '@/core/base';
import { createInterest } from '@/core/interests';
import type { DecoratedChannel } from '@/core/library';
import { followsMatch } from '@/core/sports/match/follows-match';
import type { Interest } from '@/core/store';
import { celebrationFor } from './celebration';
import { channelsForEvening } from './evening-channels';
import { countdownLabel, eveningStatus } from './evening-copy';
import { followedSides } from './followed-sides';
import { planMatchEvening } from './plan-evening';
import { tempoMs } from './tempo';

/**
 * The label doubles as the id, and terms stay empty unless given, so a match can only come from
 * the label itself or the club keys found for it.
 */
function team(label: string, fields: Partial<Interest> = {}): Interest {
  return { id: label, kind: 'team', label, terms: [], notify: false, adult: false, createdAt: 0, ...fields };
}

/**
 * Lens is always at home and Lille away, which the channel and celebration tests rely on to tell
 * the sides apart.
 */
const scored = (home: number, away: number, fields: Partial<LiveMatch> = {}) =>
  scoreboardMatch(
    { name: 'Lens', shortName: 'Lens', score: home },
    { name: 'Lille', shortName: 'Lille', score: away },
    { status: 'live', ...fields },
  );

// Names are compared as whole words: "Endou" is not found in "Marseille Endoume", though "Endoume"
// is. "Le" is under the three-character minimum, while the term "puy" is long enough. "Marseille"
// is a known club, so it counts by its keys and not by its word in another club's name.
test.each([
  [team('PSG'), 'Paris Saint-Germain', true],
  [team('Marseille'), 'Marseille Endoume', false],
  [team('Endoume'), 'Marseille Endoume', true],
  [team('Endou'), 'Marseille Endoume', false],
  [team('Le'), 'Le Puy', false],
  [team('Les Verts', { terms: ['puy'] }), 'Le Puy', true],
  [team('Lens', { adult: true }), 'Lens', false],
  [team('Lens', { kind: 'keyword' }), 'Lens', false],
])('%j follows %s: %j', (interest, name, isFollowed) => {
  // The tested name plays away against a team nobody follows, so home must stay null in each row.
  expect(followedSides(scoreboardMatch('Anonyme', name), [interest])).toEqual({
    home: null,
    away: isFollowed ? interest : null,
  });
});

// The sport decides which club a label means: "LOU" is Lyon in rugby but not in football, and "OL"
// the reverse.
test.each([
  ['PSG', 'football', 'Paris FC', false],
  ['PSG', 'rugby', 'Stade Francais Paris', false],
  ['OL', 'rugby', 'Lyon', false],
  ['OL', 'football', 'Lyon', true],
  ['Paris FC', 'football', 'Paris FC', true],
  ['Paris', 'football', 'Paris FC', true],
  ['PSG', 'rugby', 'Paris', false],
  ['LOU', 'rugby', 'Lyon', true],
  ['LOU', 'football', 'Lyon', false],
  ['Toulouse', 'rugby', 'Stade Toulousain', true],
  ['Toulouse', 'football', 'Toulouse', true],
  ['TFC', 'rugby', 'Stade Toulousain', false],
  ['Tottenham', 'basket', 'Spurs', false],
  ['San Antonio Spurs', 'basket', 'San Antonio Spurs', true],
  ['PSG', 'handball', 'Paris', true],
] as const)('a fan of %s, in %s, follows %s of the same town: %j', (label, sport, name, isFollowed) => {
  // Built by createInterest rather than the bare helper above, so the interest carries the terms
  // that function gives it.
  const interests = [createInterest({ kind: 'team', label }, 0)];
  const match = scoreboardMatch(name, 'Anonyme', { sport });
  expect(followedSides(match, interests).home !== null).toBe(isFollowed);
  // With no opened match ids, only the team can make the match followed, so both functions have to
  // agree on each row.
  expect(followsMatch(match, interests, new Set())).toBe(isFollowed);
});

// Each limit is tested on its last accepted millisecond and one past it: 6 hours ahead, 20 minutes
// late, 3 hours after the start of a finished match. A live match has no such limit, hence the row
// that began 9 hours ago.
test.each([
  ['upcoming', 6 * HOUR_MS, 'Coup d’envoi dans 6 h'],
  ['upcoming', 6 * HOUR_MS + 1, null],
  ['upcoming', -20 * MINUTE_MS, 'Coup d’envoi dans un instant'],
  ['upcoming', -20 * MINUTE_MS - 1, null],
  ['live', -9 * HOUR_MS, "En direct · 67'"],
  ['halftime', 0, 'Mi-temps'],
  ['finished', -3 * HOUR_MS, 'Terminé'],
  ['finished', -3 * HOUR_MS - 1, null],
  ['postponed', 0, null],
] as const)('a followed match, %s at %d, makes the evening %j', (status, startsAt, text) => {
  // The clock is set in every row, which also shows that only the live text uses it.
  const inputs = {
    interests: [team('Lens')],
    matches: [scored(0, 0, { status, startsAt, clock: "67'" })],
    now: 0,
  };
  const evening = planMatchEvening(inputs);
  // When no evening is planned, the null passes through && and is compared with the null of the
  // row.
  expect(evening && eveningStatus(evening).text).toBe(text);
  expect(planMatchEvening({ ...inputs, enabled: false })).toBeNull();
});

test('running matches come first, then those between two followed teams, then the earliest', () => {
  // Lens is followed and always away, so "Lille" at home makes a match between two followed teams
  // and "Brest" makes one with a single followed side.
  const match = (status: MatchStatus, hours: number, home: string) =>
    scoreboardMatch(home, 'Lens', { status, startsAt: hours * HOUR_MS });
  // Listed in the expected order. The last two show that finished matches go by latest start
  // alone: Brest, 2 hours ago, beats Lille, 3 hours ago, although both teams of the latter are
  // followed.
  const ranked = [
    match('halftime', -1, 'Lille'),
    match('live', -1.5, 'Brest'),
    match('live', -1, 'Brest'),
    match('upcoming', 1, 'Lille'),
    match('finished', -2, 'Brest'),
    match('finished', -3, 'Lille'),
  ];
  // It is running, so it would rank high if followed; it must neither be chosen nor counted among
  // the others.
  const unfollowed = scoreboardMatch('Nice', 'Brest', { status: 'live' });
  // Round n leaves out the first n matches, so its winner must be ranked[n]. The rest is reversed
  // so that the order of the input cannot give the right answer by itself.
  const evenings = ranked.map((_, index) =>
    planMatchEvening({
      interests: [team('Lens'), team('Lille')],
      matches: [unfollowed, ...ranked.slice(index).reverse()],
      now: 0,
    }),
  );
  expect(evenings.map((evening) => evening?.match)).toEqual(ranked);
  // The first round counts two live matches and one upcoming, so 3; the finished ones are left
  // out. The second has one live match fewer.
  expect(evenings.slice(0, 2)).toMatchObject([
    { followed: 'both', others: 3, startsInMs: null },
    { followed: 'away', others: 2 },
  ]);
});

test('lists the channels of the guide’s event, then those showing the match, in the user’s language first', () => {
  const channel = (name: string, fields: Partial<DecoratedChannel> = {}): DecoratedChannel => ({
    ...channelRow(name),
    ...{ epgChannelId: null, epgMatch: null, firstSeenAt: null, favorite: false, now: null, next: null },
    ...fields,
  });
  // With now at 0, a start one minute ago makes the programme current and a start in one minute
  // makes it the next one.
  const showing = (start: number) =>
    program('', start, start + HOUR_MS, { title: 'Football : Lens / Lille', category: 'Sport' });
  const [onNow, onNext] = [{ now: showing(-MINUTE_MS) }, { next: showing(MINUTE_MS) }];
  // The sides are the reverse of those in scored(), so the event has to be found whichever team it
  // names first.
  const event = {
    home: 'Lille',
    away: 'Lens',
    start: 0,
    sport: 'football',
    channels: [channel('Sky', { language: 'en' }), channel('Canal', onNow)],
  } as const;
  // The first event shares only Lens with the match, so its channel "Ailleurs" must not be listed.
  // "Arte" has no programme and must be missing as well.
  const guide = {
    now: 0,
    events: [
      { ...event, home: 'Nice', channels: [channel('Ailleurs')] },
      { ...event, channels: [...event.channels] },
    ],
    channels: [
      channel('Alpha', onNext),
      channel('Zed', onNow),
      channel('Équipe', onNow),
      channel('Canal', onNow),
      channel('Arte'),
    ],
    preferredLanguages: ['fr'],
  };
  const listed = (showOtherLanguages: boolean) =>
    channelsForEvening(scored(0, 0), { ...guide, showOtherLanguages }).map(
      ({ channel, via, airing }) => `${channel.name} ${via} ${airing}`,
    );
  // "Canal" is in both the event and the channel list but appears once, as coming from the guide.
  // "Équipe" sorts before "Zed" despite its accent, and "Alpha" comes last because its programme
  // is not on yet.
  const inFrench = [
    'Canal guide true',
    'Équipe programme true',
    'Zed programme true',
    'Alpha programme false',
  ];
  expect(listed(false)).toEqual(inFrench);
  // "Sky" is marked as English, so it goes last even though the guide names it.
  expect(listed(true)).toEqual([...inFrench, 'Sky guide false']);
});

// Both scores start at 0-0. At 1-1 both sides have scored, and home wins when both are followed,
// whatever the order of the labels.
test.each([
  [scored(1, 0), ['Lens'], 'home'],
  [scored(1, 0), ['Lille'], undefined],
  [scored(1, 1), ['Lille', 'Lens'], 'home'],
  [scored(1, 1), ['Lille'], 'away'],
  [scored(1, 1), [], undefined],
])('celebrates only the goals of a followed side (%#)', (current, labels, side) => {
  const celebration = celebrationFor(
    scored(0, 0),
    current,
    labels.map((label) => team(label)),
    0,
  );
  expect([celebration?.side, celebration?.text]).toEqual([side, side && '\u{26BD} BUT !']);
});

test.each([
  [59_999, 'un instant'],
  [60_000, '1 min'],
  [3_900_000, '1 h 05'],
  [90_000_000, '1 j 1 h'],
  [172_900_000, '2 j'],
])('%d ms is %j', (durationMs, label) => {
  expect(countdownLabel(durationMs)).toBe(label);
});

// Worked values: 95 minutes of 90 is capped at 1 and a level score adds full closeness, so 1600 -
// 900 = 700. Without a period, progress counts as 0.5 and a 15-point lead adds nothing: 1600 - 900
// × 0.275 = 1352.5, rounded to 1353. Half of the fourth quarter is 3.5 / 4 = 0.875, which gives
// 1167.
test.each([
  ['at half-time', scored(0, 0, { status: 'halftime' }), 1600],
  ['level in added time', scored(1, 1, { clock: "95'+4" }), 700],
  ['one-sided at the start', scored(5, 0, { clock: "0'" }), 1600],
  ['without a period', scored(20, 5, { sport: 'basket' }), 1353],
  [
    'halfway through the last quarter',
    scored(20, 5, { sport: 'basket', period: '4e quart-temps', clock: '6:00' }),
    1167,
  ],
])('the heartbeat %s', (_, match, tempo) => {
  expect(tempoMs(match)).toBe(tempo);
});
