/*
 * Checks which matches count as tonight's as the clock moves through an afternoon, an evening and
 * the night after.
 */
import { expect, test } from 'vitest';
import { HOUR_MS } from '@/core/base';
import type { MatchNightEvent } from '@/core/library';
import { countsOf } from './counts-of';

// The night of the change to summer time.
const at = (day: number, hour: number) => new Date(2026, 2, day, hour).getTime();

function match(start: number): MatchNightEvent {
  const sides = { home: 'A', away: 'B', competition: null, sport: null };
  return { key: `${start}`, title: 'A – B', ...sides, start, end: start + 2 * HOUR_MS, channels: [] };
}

const MATCHES = [at(28, 16), at(28, 21), at(29, 4), at(29, 15), at(29, 21)].map(match);

// At 10:00 on the 28th, the matches at 21:00 and at 4:00 count, but not the one at 16:00. From
// 17:00 that one counts too, as it is still being played. At 1:00 only the 4:00 match is left.
test.each([
  ['in the morning, those of the evening and the night', at(28, 10), 2],
  ['in the afternoon, not the one being played', at(28, 16), 2],
  ['in the evening, the one that goes on too', at(28, 17), 3],
  ['after midnight, not those of the coming evening', at(29, 1), 1],
])('the matches of tonight: %s', (_, now, count) => {
  const events = MATCHES.filter(({ end }) => end > now);
  expect(countsOf({ modules: [{ kind: 'matchNight', events, replays: [] }] }, now).matches).toBe(count);
});
