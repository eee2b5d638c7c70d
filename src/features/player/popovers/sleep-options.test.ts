/*
 * Checks which lines the sleep list offers, which of them counts as running, and how the chip
 * words the time left. The current time is passed in as NOW, so no clock has to be faked.
 */
import { expect, test } from 'vitest';
import type { SleepState } from '@/core/playback';
import { isSleepOption, sleepChipLabel, sleepOptions } from './sleep-options';

const NOW = 1_000_000;
/**
 * endsAt can be NOW itself because isSleepOption compares the choice alone; the chip's cases
 * override it.
 */
const TIMER: SleepState = { choice: { kind: 'minutes', minutes: 30 }, endsAt: NOW, fading: false };
const AT_THE_END: SleepState = { choice: { kind: 'item-end' }, endsAt: null, fading: false };

// A programme that ends exactly at NOW counts as over; one millisecond later, its line appears.
test.each([
  ['live', null, []],
  ['live', NOW, []],
  ['live', NOW + 1, ['Fin du programme']],
  ['movie', null, ['Fin du film']],
  ['series-episode', null, ['Fin de l’épisode']],
] as const)('%s, with a programme that ends at %s, also offers %j', (kind, programmeEnd, more) => {
  const labels = sleepOptions(kind, programmeEnd, NOW).map(({ label }) => label);
  expect(labels).toEqual(['15 min', '30 min', '60 min', ...more]);
});

test.each([
  [null, []],
  [TIMER, ['30 min']],
  [AT_THE_END, ['Fin du film']],
])('only the running timer’s line is checked (%#)', (sleep, labels) => {
  const checked = sleepOptions('movie', null, NOW).filter((option) => isSleepOption(option, sleep));
  expect(checked.map(({ label }) => label)).toEqual(labels);
});

// 60,001 ms round up to 2 minutes. In the last case 600,000 ms of film are left, which take
// 300,000 ms at double speed: 5 minutes.
test.each([
  [{ ...TIMER, endsAt: NOW + 60_001 }, null, 'Veille · 2 min'],
  [{ ...TIMER, endsAt: NOW - 5 }, null, 'Veille · 1 min'],
  [{ ...TIMER, fading: true }, null, 'Veille · arrêt imminent'],
  [AT_THE_END, null, 'Veille · fin'],
  [AT_THE_END, 660_000, 'Veille · 5 min'],
])('the chip of %j, at double speed in a title of %s ms, reads "%s"', (sleep, durationMs, label) => {
  expect(sleepChipLabel(sleep, NOW, { positionMs: 60_000, durationMs, rate: 2 })).toBe(label);
});
