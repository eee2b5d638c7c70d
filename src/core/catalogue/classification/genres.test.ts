/*
 * Checks the merged genres and the adult flag against the tables in use, with near misses such as
 * "Young Adult" that must not set the flag.
 */
import { expect, test } from 'vitest';
import { classifyCatalogue, vodGenres } from './genres';

test.each([
  [['Sci-Fi & Fantasy'], ['Fantastique', 'Science-fiction']],
  [
    ['Drame', 'Action, Drame'],
    ['Drame', 'Action'],
  ],
  [
    ['Comédie romantique', null, ''],
    ['Comédie', 'Romance'],
  ],
  [['Familial, Histoire'], ['Famille', 'Histoire']],
  [['Télé-réalité'], ['Téléréalité']],
  [['Young Adult', 'adults'], []],
  [['Action', 'Films XXXX'], ['Adultes']],
  [['Thriller érotique'], ['Adultes']],
  [['FR| FILMS +18'], ['Adultes']],
  [[], []],
])('%j are the genres %j', (texts, genres) => {
  // `adult` is derived from the expected genres, as an adult work lists nothing else.
  expect(classifyCatalogue(...texts)).toEqual({ genres, adult: genres[0] === 'Adultes' });
});

test('an ampersand keeps two genres from reading as one phrase', () => {
  expect(vodGenres('Stand & Up', undefined, 'War & Politics')).toEqual(['Guerre']);
});
