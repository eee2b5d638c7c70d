/*
 * Pins down the season texts, the particle plans and the wait until the next day with fixed
 * inputs. Dates are built in local time, as the code under test reads local hours.
 */
import { expect, test } from 'vitest';
import { seasonMoment } from '@/core/cloud';
import { greeting, homeSummary } from './greeting-copy';
import { msUntilNextDay } from './next-day';
import { particleCount, planParticles } from './particle-plan';

/**
 * Takes months from 1, where Date counts them from 0.
 */
const at = (month: number, day: number, hour: number) => new Date(2026, month - 1, day, hour).getTime();

// The October rows show a celebration with and without its wish. The August rows sit on both sides
// of five o'clock, where the moon gives way to no emoji.
test.each([
  [at(10, 31, 9), 'Joyeux Halloween', '🎃'],
  [at(10, 29, 12), 'Bon après-midi', '🎃'],
  [at(8, 5, 4), 'Bonsoir', '🌙'],
  [at(8, 5, 5), 'Bonjour', null],
])('the greeting at %i is %s', (now, text, emoji) => {
  const { theme } = seasonMoment(now, { country: 'FR', hemisphere: 'north', quebec: false });
  expect(greeting(now, theme)).toEqual({ text, emoji });
});

test.each([
  [2, 1, 3, 21, '2 matchs, 1 reprise et 3 programmes ce soir'],
  [2, 0, 0, 23, '2 matchs cette nuit'],
  [0, 3, 0, 23, '3 reprises vous attendent'],
  [0, 0, 0, 10, null],
])('%i matches, %i resumes and %i programmes at %i h', (matches, resumes, tonight, hour, summary) => {
  expect(homeSummary({ matches, resumes, tonight }, at(8, 5, hour))).toBe(summary);
});

// These numbers depend on the order of the random draws: moving one field in the plan changes the
// values after it.
test('a seed gives the same particles on every device, more of them in a wider window', () => {
  const near = (value: number) => expect.closeTo(value, 6);
  expect(planParticles({ seed: 'hiver', count: 2, glyphs: 2 })).toEqual([
    {
      glyph: 1,
      left: near(0.217702),
      size: 15,
      opacity: 0.49,
      cycles: 3,
      phase: near(0.053397),
      sway: 19,
      swayCycles: 2,
      spin: -0.2,
    },
    {
      glyph: 1,
      left: near(0.560192),
      size: 24,
      opacity: 0.34,
      cycles: 2,
      phase: near(0.172941),
      sway: 11,
      swayCycles: 2,
      spin: 0.17,
    },
  ]);
  // A width of 360 adds nothing to the base of 13, 560 adds one, and 9000 would add 53 but stops
  // at the cap of 24.
  expect([360, 560, 9000].map((width) => particleCount('now', width))).toEqual([13, 14, 24]);
});

test('the next day is looked at a second past midnight', () => {
  // Half a second before midnight leaves 500 + 1000 ms. Midnight itself counts as the start of a
  // whole day.
  expect([at(8, 6, 0) - 500, at(8, 6, 0)].map(msUntilNextDay)).toEqual([1500, 86_401_000]);
});
