/*
 * Checks the evening's choice, mostly by calling pickTonight on films made by hand with an empty
 * taste. The tests that open a catalogue cover the way from stored lengths and progress to the
 * reasons and notes. Where the limit is no smaller than the number of suitable films, the draw
 * keeps them all, so the expected order comes from the ranking and the started films alone.
 */
import { CATALOGUE_NOW as NOW, openCatalogue, several } from '@test/support/catalogue';
import { vodRow } from '@test/support/store-rows';
import { expect, test } from 'vitest';
import { DAY_MS, HOUR_MS, localMidnight, MINUTE_MS, stableId } from '@/core/base';
import { candidateOf } from '@/core/vod/catalogue/candidate';
import { buildTaste } from '@/core/vod/taste/taste';
import { formatDuration } from './format-duration';
import { pickTonight, type TonightFilm, type TonightQuery } from './pick-tonight';

/**
 * An unstarted film of 90 minutes unless the fields say otherwise.
 */
function film(id: string, fields: Partial<TonightFilm> = {}): TonightFilm {
  const work = candidateOf({ kind: 'movie', movie: vodRow(id), series: null });
  return { ...work, durationMin: 90, started: false, leftMin: null, ...fields };
}

/**
 * Thirty known lengths are just enough for the budgets to count as offered.
 */
function pick(films: TonightFilm[], query: TonightQuery = {}, { now = NOW, limit = 5 } = {}): string[] {
  const { picks } = pickTonight({ films, query, now, limit, taste: buildTaste([], now), knownDurations: 30 });
  return picks.map(({ film: { id } }) => id);
}

/**
 * Makes the no-break spaces visible in the expected texts.
 */
const plain = (text: string) => text.replaceAll('\u00a0', '_');

test('a budget takes five minutes more, and short films only when there are too few', () => {
  const films = [
    film('a95', { durationMin: 95 }),
    film('b96', { durationMin: 96 }),
    film('c40', { durationMin: 40, rating: 9 }),
    film('d left', { durationMin: 200, started: true, leftMin: 30 }),
    film('e unknown', { durationMin: null, started: true }),
  ];
  // The limit is 95 minutes, so b96 is out. The started film goes by its 30 minutes left, not its
  // 200, and the one of unknown length cannot fit. Two films remain, which is enough to leave out
  // c40, shorter than 45.
  expect(pick(films, { minutes: 90 }, { limit: 2 })).toEqual(['d left', 'a95']);
  // Five places and only two films to fill them: c40 comes back, and its rating puts it before
  // a95.
  expect(pick(films, { minutes: 90 })).toEqual(['d left', 'c40', 'a95']);
});

// Horreur bars the horror comedy from "light", and Guerre bars the family war film from "family",
// though each has a genre that fits. The adult film is missing even without a mood.
test.each([
  [null, ['comedy', 'family war', 'horror comedy']],
  ['light', ['comedy']],
  ['tense', ['family war', 'horror comedy']],
  ['family', []],
] as const)('the mood %s keeps %j', (mood, expected) => {
  const genres = {
    comedy: ['Comédie'],
    'horror comedy': ['Comédie', 'Horreur'],
    'family war': ['Famille', 'Guerre'],
    adult: ['Adultes', 'Comédie'],
  };
  expect(
    pick(
      Object.entries(genres).map(([id, own]) => film(id, { genres: own })),
      { mood },
    ),
  ).toEqual(expected);
});

test('two started films lead, and a third keeps its place', () => {
  // Each film has its own genre, so the quota moves none of them. The last three are started.
  const films = ['a', 'b', 'c', 'd', 'e'].map((id) => film(id, { genres: [id], started: id > 'b' }));
  expect(pick(films)).toEqual(['c', 'd', 'a', 'b', 'e']);
});

test('the choice stays all day and changes over the week', () => {
  const films = Array.from({ length: 30 }, (_, index) => film(stableId('mv', `${index}`)));
  const at = (offsetMs: number) => pick(films, {}, { now: localMidnight(NOW) + offsetMs }).join();
  expect(at(23 * HOUR_MS)).toBe(at(0));
  // Seven days must give at least three different choices, which leaves room for days that happen
  // to draw alike.
  expect(new Set([0, 1, 2, 3, 4, 5, 6].map((days) => at(days * DAY_MS))).size).toBeGreaterThan(2);
});

test('each film comes with its reason, and a note says why there are few', async () => {
  const { vod } = await openCatalogue([
    { id: 'begun', genres: ['Drame'], durationMs: 100 * MINUTE_MS },
    { id: 'liked', genres: ['Guerre', 'Drame'], durationMs: 65 * MINUTE_MS },
    { id: 'other', genres: ['Western', 'Romance'] },
    { id: 'seen', genres: ['Drame'] },
  ]);
  await vod.saveProgress('movie', 'begun', 70 * MINUTE_MS);
  await vod.toggleListed('seen', 'seen');
  const { picks, note } = await vod.tonightFilms({ mood: 'emotion' });
  // 100 minutes less the 70 watched leaves 30. "liked" starts with Guerre, but the reason names
  // Drame, the genre of the films already met. "other" shows romance, which suits the mood,
  // instead of its first genre.
  expect(picks.map(({ poster, reason, minutes }) => [poster.id, plain(reason), minutes])).toEqual([
    ['begun', 'Il vous reste 30_min', 30],
    ['liked', '1_h_05 · drame, comme vos derniers films', 65],
    ['other', 'Durée inconnue · romance', null],
  ]);
  expect(note).toBe('few-matches');
  // The 30 minutes left and the 65 both fit 60 plus 5, while the film of unknown length does not.
  // With two known lengths in all, the note speaks of those and not of the few matches.
  expect(await vod.tonightFilms({ minutes: 60 })).toMatchObject({
    picks: { length: 2 },
    note: 'few-known-durations',
    budgets: false,
  });
});

test('thirty known lengths are enough for the budgets', async () => {
  const { vod } = await openCatalogue(several(30, 'film', { durationMs: 90 * MINUTE_MS }));
  expect(await vod.tonightFilms({ minutes: 90 })).toMatchObject({
    picks: { length: 5 },
    note: null,
    budgets: true,
  });
});

test('durations are written with no-break spaces', () => {
  // The negative length becomes 0, and 119.6 rounds to two full hours, which drops the minutes.
  expect([-3, 45, 119.6, 65].map(formatDuration).map(plain)).toEqual(['0_min', '45_min', '2_h', '1_h_05']);
});
