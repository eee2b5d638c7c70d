/*
 * Covers the free-text forms that parsePeople must split or refuse: role labels, brackets,
 * conjunctions, placeholders and duplicates in another case. "Jean went home" is refused for its
 * lower-case words, while "jean reno" passes because the whole name has one case.
 */
import { expect, test } from 'vitest';
import { parsePeople } from './people';

test.each([
  [
    'Réalisateur : Jean Dupont (2020) / Marie Curie et Paul Martin',
    ['Jean Dupont', 'Marie Curie', 'Paul Martin'],
  ],
  [
    'Casting: avec « Omar  Sy » [Driss, jeune] & JEAN DUPONT\njean reno',
    ['Omar Sy', 'JEAN DUPONT', 'jean reno'],
  ],
  ['Realise par Dirk Bogarde; Interprètes - Castor Troy', ['Dirk Bogarde', 'Castor Troy']],
  ['Jean de la Fontaine, Jean went home', ['Jean de la Fontaine']],
  ['Jean d’Ormesson, Haifaa al-Mansour, Le temps d’aimer', ['Jean d’Ormesson', 'Haifaa al-Mansour']],
  ['Léa Seydoux | LEA SEYDOUX', ['Léa Seydoux']],
  ['Ken/Ann', ['Ken', 'Ann']],
  ['N/A, n / a, Inconnu, 1984, X', []],
  ['Un Deux Trois Quatre Cinq Six Sept', []],
  [null, []],
])('%j names %j', (text, names) => {
  expect(parsePeople(text)).toEqual(names);
});

// Counting starts at 0, so the default limit keeps "Figurant 0" to "Figurant 39".
test('a long cast stops at forty names, or at the given number', () => {
  const cast = Array.from({ length: 60 }, (_, index) => `Figurant ${index}`);
  expect(parsePeople(cast.join(', '))).toEqual(cast.slice(0, 40));
  expect(parsePeople(cast.join(', '), 2)).toEqual(cast.slice(0, 2));
});
