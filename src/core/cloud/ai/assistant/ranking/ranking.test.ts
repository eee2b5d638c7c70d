/*
 * Checks how a wish in plain French is matched to items and how two rankings are fused. The wishes
 * go through the real parser, so a change in how queries are read can break these cases too.
 */
import { expect, test } from 'vitest';
import { parseNaturalQuery } from '@/core/cloud/ai/assistant/query/natural-query';
import { type Fit, type FitSubject, fitConstraints } from './fit-constraints';
import { hybridRank, semanticWindow } from './hybrid-rank';

/**
 * Nothing but the kind is known, so a case that adds no field shows what missing data leads to.
 */
const FILM: FitSubject = { kind: 'movie', year: null, durationMin: null, genres: [], audioLanguages: [] };

test.each<[string, Partial<FitSubject>, Fit]>([
  ['un film', { kind: 'series' }, 'fail'],
  ['moins de 2h', { kind: 'series' }, 'fail'],
  ['une série de moins de 2h', { kind: 'series' }, 'pass'],
  ['moins de 2h', { durationMin: 119 }, 'pass'],
  ['moins de 2h', { durationMin: 120 }, 'fail'],
  ['moins de 2h', {}, 'unknown'],
  ['années 80', { kind: 'channel' }, 'fail'],
  ['une chaîne des années 80', { kind: 'channel' }, 'pass'],
  ['années 80 de moins de 2h', { year: 1979 }, 'fail'],
  ['années 80 de moins de 2h', { year: 1980 }, 'unknown'],
  ['western ou sf', { genres: ['Science-Fiction'] }, 'pass'],
  ['western', { genres: ['Drame'] }, 'fail'],
  ['western', {}, 'unknown'],
  ['pour les enfants', { genres: ['Animation', 'Horreur'] }, 'fail'],
  ['pour les enfants', { genres: ['Comédie'] }, 'unknown'],
  ['en famille', { genres: ['Familial'] }, 'pass'],
  ['en anglais', { audioLanguages: ['fr', 'en'] }, 'pass'],
  ['en anglais', { audioLanguages: ['fr'] }, 'fail'],
  ['en anglais', {}, 'unknown'],
])('"%s" against %j: %s', (wish, subject, fit) => {
  expect(fitConstraints(parseNaturalQuery(wish).constraints, { ...FILM, ...subject })).toBe(fit);
});

test('sure fits come first, misfits go, and what the meaning ranked better is explained', () => {
  // The items are the bare years, and subjectOf makes films of them. "gone" is absent on purpose,
  // to be dropped from the ranking.
  const years = { unsure: null, both: 1981, words: 1982, meaning: 1983, misfit: 1999 };
  const hits = hybridRank({
    nl: parseNaturalQuery('Noël avec neige et renne ou lutin des années 80'),
    items: new Map(Object.entries(years)),
    lexical: ['gone', 'unsure', 'unsure', 'both', 'words', 'misfit'],
    semantic: ['unsure', 'both', 'meaning'],
    subjectOf: (year) => ({ ...FILM, year }),
    limit: 10,
  });
  // Once "gone" and the repeated key are out, "both" is second in each list and scores 2/62.
  // "meaning" and "words" tie at 1/63 and follow their keys' order. "unsure" has the best score,
  // 2/61, but comes last for want of a year, and "misfit" is missing because of 1999. The reason
  // quotes three keywords and leaves out "lutin".
  expect(hits).toMatchObject([
    { key: 'both', source: 'both', reason: null, score: 2 / 62 },
    { key: 'meaning', source: 'semantic', reason: 'Ressemble à votre recherche : noël, neige, renne' },
    { key: 'words', source: 'lexical', reason: null, score: 1 / 63 },
    { key: 'unsure', fit: 'unknown', score: 2 / 61 },
  ]);
});

test('the score window hangs from the best hit that does not fail', () => {
  const hits = Object.entries({ a: 0.8, b: 0.62, c: 0.5 }).map(([id, score]) => ({ id, score }));
  // From 0.8 the window reaches down to 0.55, which keeps 0.62 and drops 0.5. Once "a" fails, it
  // hangs from 0.62 and reaches 0.37, so "c" gets in.
  expect(semanticWindow(hits, () => 'unknown', 0.25)).toEqual(['a', 'b']);
  expect(semanticWindow(hits, (id) => (id === 'a' ? 'fail' : 'pass'), 0.25)).toEqual(['b', 'c']);
  expect(semanticWindow(hits, () => 'fail', 0.25)).toEqual([]);
});
