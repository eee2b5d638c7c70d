/*
 * Checks the reasons and the order that rankLiveNow gives, and the time slots it is tested with.
 * All rankings happen at one fixed moment, a Saturday at 21:00, and the helpers place programmes
 * and past viewings around it.
 */
import { expect, test } from 'vitest';
import { MINUTE_MS } from '@/core/base';
import { type LiveCandidate, rankLiveNow } from './rank-live-now';
import { slotMatch, slotPhrase } from './time-slot';
import type { WatchLogSample } from './watch-profile';

/**
 * Months count from 0, so 5 is June. The times are local, as weekdays and hours must be for the
 * slots.
 */
const june = (day: number, hour: number, minute = 0) => new Date(2026, 5, day, hour, minute).getTime();
const SATURDAY_EVENING = june(27, 21);

function candidate(channelId: string, fields: Partial<LiveCandidate> = {}): LiveCandidate {
  return {
    channelId,
    channelCategory: 'generalistes',
    popularity: 1,
    program: null,
    reliability: null,
    ...fields,
  };
}

function airing(sinceMin: number, leftMin = 60) {
  const [start, end] = [SATURDAY_EVENING - sinceMin * MINUTE_MS, SATURDAY_EVENING + leftMin * MINUTE_MS];
  return { program: { epgChannelId: 'x', start, end, title: 'T', description: null, category: null } };
}

const watched = (channelId: string, category: string | null, times: number[]): WatchLogSample[] =>
  times.map((startedAt) => ({ channelId, category, startedAt, durationMs: null }));

const rank = (candidates: LiveCandidate[], samples: WatchLogSample[] = []) =>
  rankLiveNow({ candidates, samples, now: SATURDAY_EVENING, limit: 12 });

/**
 * The two Saturdays before, at the same hour, make a weekly habit. The afternoon viewings below
 * fall outside the slot, so they give "souvent" instead.
 */
const SATURDAYS = [june(20, 21), june(13, 21)];
const THIS_AFTERNOON = [june(27, 14), june(27, 15)];

// The last two rows mark a limit: a programme that began 29 minutes ago is still described by its
// start, one that began 30 minutes ago no longer is.
test.each<[string, Partial<LiveCandidate>, WatchLogSample[]]>([
  ['Sport — vous en regardez le samedi soir', { channelCategory: 'sport' }, watched('b', 'Sport', SATURDAYS)],
  ['Sport — vous en regardez souvent', { channelCategory: 'sport' }, watched('b', 'Sport', THIS_AFTERNOON)],
  ['Vous la regardez le samedi soir', {}, watched('a', null, SATURDAYS)],
  ['Vient de commencer', airing(10), watched('a', null, [june(27, 20, 30), june(27, 20, 45)])],
  ['Commencé il y a 29 min', airing(29), []],
  ['Populaire en ce moment', airing(30), []],
])('gives the reason "%s"', (reason, fields, samples) => {
  expect(rank([candidate('a', fields)], samples)[0]?.reason).toBe(reason);
});

test('drops what hardly ever starts, halves what is about to end, and lets no taste fill the top', () => {
  // Five minutes left is still enough for a full score; "ending", with four, is halved.
  const sports = ['s1', 's2', 's3', 's4'].map((id) =>
    candidate(id, { channelCategory: 'sport', ...airing(0, 5) }),
  );
  const others = [
    candidate('ending', airing(0, 4)),
    candidate('dead', { reliability: 0.1 }),
    candidate('plain'),
  ];

  const ranked = rank([...others, ...sports]);

  // "dead" is gone, and s4 falls to the end although it equals the other three sports channels: a
  // fourth in a row from one category is held back.
  expect(ranked.map(({ channelId }) => channelId)).toEqual(['s1', 's2', 's3', 'plain', 'ending', 's4']);
  // The sum is 0.45 + 0.3 + 0.175 = 0.925, and half of it is 0.4625.
  expect(ranked[4]?.score).toBeCloseTo((0.45 + 0.3 + 0.25 * 0.7) / 2);
});

// Measured from Saturday 21:30: the same evening at 21:00 matches in full, Sunday at 21:00 in
// part, and Monday not at all. On the right day, 75 minutes away is already too far.
test.each([
  [june(27, 21), 1],
  [june(28, 21), 0.35],
  [june(29, 21), 0],
  [june(27, 22, 45), 0],
])('a Saturday at 21:30 matches %d by %d', (moment, match) => {
  expect(slotMatch(june(20, 21, 30), moment)).toBe(match);
});

test('the small hours belong to no weekday', () => {
  // Both moments are on a Sunday; the morning, and with it the weekday's name, starts at 5:00
  // sharp.
  expect([june(28, 4, 59), june(28, 5)].map(slotPhrase)).toEqual(['la nuit', 'le dimanche matin']);
});
