/*
 * Checks how a title is split into heads and a part number, which search terms come from its first
 * head, and which works end up in one saga. The tables run from the single title up to the
 * grouping built on it, so when an early row and a later one fail together, look at the title
 * reading first.
 */
import { expect, test } from 'vitest';
import { sagaOf } from './saga';
import { sagaParts, sagaTerms } from './saga-title';

// "Appartement 31" keeps its number because parts stop at 30, and "Chapitre 2" has a part but no
// head, since both its words are used up.
test.each([
  ['Le Parrain 2', ['parrain'], 2],
  ['Le Parrain (1972)', ['parrain'], null],
  ['Star Wars : Épisode IV - Un nouvel espoir', ['star wars', 'star wars nouvel espoir'], 4],
  ['Kill Bill: Vol. Un', ['kill bill'], 1],
  ['Dune : Deuxième partie', ['dune'], 2],
  ['Spider-Man, la trilogie', ['spider man'], null],
  ['Appartement 31', ['appartement 31'], null],
  ['Rogue One', ['rogue one'], null],
  ['Chapitre 2', [], 2],
])('"%s" has the heads %j and part %s', (title, heads, part) => {
  expect(sagaParts(title)).toEqual({ heads, base: heads.at(-1) ?? '', part });
});

// A first head made only of digits, or shorter than three characters, gives no terms at all.
test.each([
  ['Star Wars : Épisode IV', ['star', 'wars']],
  ['2001 : l’odyssée de l’espace', []],
  ['Ça 2', []],
])('the saga of "%s" is looked for under %j', (title, terms) => {
  expect(sagaTerms(title)).toEqual(terms);
});

// Two works sharing the single word "alien" are linked only once a work titled just "Alien" is
// among them.
test.each([
  ['Rocky II', ['Rocky', 'Rocky Balboa'], ['Rocky', 'Rocky II']],
  ['Rocky', ['Rocky'], []],
  ['Kill Bill: Vol. 2', ['Kill Bill : Volume 1'], ['Kill Bill : Volume 1', 'Kill Bill: Vol. 2']],
  ['Alien : Résurrection', ['Alien : Covenant'], []],
  [
    'Alien : Résurrection',
    ['Alien : Covenant', 'Alien'],
    ['Alien', 'Alien : Covenant', 'Alien : Résurrection'],
  ],
  ['Rambo 3 : Afghanistan', ['Rambo 2 : La mission'], ['Rambo 2 : La mission', 'Rambo 3 : Afghanistan']],
  ['The Matrix', ['Matrix Reloaded'], []],
  ['Chapitre 2', ['Chapitre 3'], []],
])('"%s" among %j gives %j', (title, others, expected) => {
  const work = { id: 'own', title, year: null };
  const candidates = others.map((other) => ({ id: other, title: other, year: null }));
  // The work itself and a second copy of each candidate are passed in, so the result also shows
  // that ids are merged.
  expect(sagaOf(work, [work, ...candidates, ...candidates]).map((member) => member.title)).toEqual(expected);
});

// Part 4 of 1977 comes before part 1 of 1999; parts decide only when a year is missing or equal.
test('years order a saga before part numbers do', () => {
  const prequel = { id: '1', title: 'Star Wars : Épisode I - La menace fantôme', year: 1999 };
  const original = { id: '4', title: 'Star Wars : Épisode IV - Un nouvel espoir', year: 1977 };
  expect(sagaOf(prequel, [original])).toEqual([original, prequel]);
});

// They repeat one another, and are compared one by one: without a limit, one odd title blocks the app.
test('a title of endless segments keeps few heads', () => {
  expect(sagaParts('rocky:'.repeat(1000)).heads.length).toBeLessThan(10);
});
