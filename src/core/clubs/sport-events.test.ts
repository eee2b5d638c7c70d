/*
 * Checks how programmes on several channels are gathered into one event per match, and how an
 * event's phase follows from the clock. Small builders make programmes with times in minutes from
 * zero, and clusterSportEvents parses their real titles, so these tests also depend on
 * parseMatchup.
 */
import { expect, test } from 'vitest';
import { MINUTE_MS } from '@/core/base';
import { clusterSportEvents, eventTiming } from './sport-events';

/**
 * The default title names two known clubs, which makes its reading strong: a single channel is
 * then enough for an event.
 */
function on(
  channelId: string,
  startMin: number,
  title = 'PSG - OM',
  lengthMin = 120,
  category: string | null = null,
) {
  return { channelId, title, start: startMin * MINUTE_MS, end: (startMin + lengthMin) * MINUTE_MS, category };
}

test('the channels of one match make one event, at their median times', () => {
  const programmes = [
    on('c', 5, 'Ligue 1 : Paris SG - Marseille'),
    on('a', -5, 'Football Affiche : PSG - OM'),
    on('b', 0, 'Ligue 1 : PSG - OM', 100),
  ];
  // "Le journal" holds no separator, so it never becomes a candidate.
  const [event, ...others] = clusterSportEvents([...programmes, on('d', 0, 'Le journal')]);

  expect(others).toEqual([]);
  // Starts of -5, 0 and 5 give 0, and ends of 100, 115 and 125 give 115. The key takes that median
  // start, not the earliest one.
  expect(event).toEqual({
    key: 'football:psg|football:om@0',
    title: 'PSG – OM',
    home: 'PSG',
    away: 'OM',
    homeKey: 'football:psg',
    awayKey: 'football:om',
    competition: 'Ligue 1',
    sport: 'football',
    start: 0,
    end: 115 * MINUTE_MS,
    members: programmes,
  });
  // toEqual would accept copies; members must be the caller's own objects.
  expect(event?.members[0]).toBe(programmes[0]);
});

const onGuide = (epgChannelId: string, channelId: string, startMin: number) => ({
  ...on(channelId, startMin),
  epgChannelId,
});
/**
 * Two nations are no known clubs, so only the category makes this a match, and a weak one.
 */
const weak = (channelId: string, category: string) => on(channelId, 0, 'France - Irlande', 120, category);

// Each result is the joined channel ids and the start in minutes. For an even count the lower
// median holds, so starts of 0 and 20 give 0. In the pre-show row, the first programme ends at 15
// just as the others start; without an overlap they form a cluster of their own, which wins with
// two channels to one.
test.each([
  ['a start 20 minutes later joins', [on('a', 0), on('b', 20)], ['ab@0']],
  ['of two showings, the earlier stays', [on('a', 0), on('b', 21)], ['a@0']],
  ['unless more channels carry the later', [on('a', 0), on('b', 25), on('c', 25)], ['bc@25']],
  [
    'which are one where they share a guide',
    [on('a', 0), onGuide('x', 'b', 25), onGuide('x', 'c', 25)],
    ['a@0'],
  ],
  ['a channel counts once', [on('a', 0), on('a', 10)], ['a@0']],
  [
    'a pre-show of the same title is not the match',
    [on('a', 0, 'PSG - OM', 15), on('a', 15), on('b', 15)],
    ['ab@15'],
  ],
  ['the sides are ordered', [on('a', 0), on('b', 0, 'OM - PSG')], ['b@0', 'a@0']],
  ['a weak reading alone is no event', [weak('a', 'Rugby')], []],
  ['a second channel confirms it', [weak('a', 'Sport'), weak('b', 'Rugby')], ['ab@0']],
  ['but not for another sport', [weak('a', 'Football'), weak('b', 'Rugby')], []],
  ['a programme without length takes no part', [on('a', 0, 'PSG - OM', 0)], []],
])('%s', (_, programmes, expected) => {
  const events = clusterSportEvents(programmes).map(
    ({ members, start }) => `${members.map(({ channelId }) => channelId).join('')}@${start / MINUTE_MS}`,
  );
  expect(events).toEqual(expected);
});

test('an unknown side takes its most common spelling, the shorter on a tie', () => {
  // Every name gets its own channel, since a second programme on one channel would be dropped.
  // Both spellings must also share a key, or they would be two events.
  const homeOf = (...names: string[]) =>
    clusterSportEvents(names.map((name, index) => on(`${index}`, 0, `Foot : ${name} - OM`)))[0]?.home;
  expect(homeOf('FC Sochaux', 'Sochaux')).toBe('Sochaux');
  expect(homeOf('Sochaux', 'FC Sochaux', 'FC Sochaux')).toBe('FC Sochaux');
});

// Minutes to the start round up and minutes played round down. The end itself already counts as
// over.
test.each([
  [-1, { phase: 'upcoming', startsInMin: 1 }],
  [119_999, { phase: 'live', elapsedMin: 1 }],
  [120_000, { phase: 'over' }],
])('at %i ms, an event of two minutes is %o', (now, timing) => {
  expect(eventTiming({ start: 0, end: 120_000 }, now)).toEqual(timing);
});
