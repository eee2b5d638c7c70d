/*
 * Covers how credits are merged, shortened and summed up in words.
 */
import { expect, test } from 'vitest';
import { creditChips, peopleOf, personSummary } from './people';

test('a director who also acts is named once, and the actors after the sixth are counted', () => {
  // Eight actors follow the director's own entry, which differs in case and accent but has the
  // same key. Six are kept, and two are counted.
  const actors = [...'ABCDEFGH'].map((letter) => `Acteur ${letter}`);
  expect(creditChips({ directors: ['Inès Carrel'], cast: ['INES CARREL', ...actors] })).toEqual({
    directors: ['Inès Carrel'],
    cast: actors.slice(0, 6),
    more: 2,
  });
});

test('the fiche names the people only of a title that names nobody', () => {
  const fiche = { directors: ['Inès'], cast: ['Théo'] };
  expect(peopleOf({}, fiche)).toEqual(fiche);
  // A title with a cast but no director keeps its empty director list: the two sources are never
  // mixed.
  expect(peopleOf({ cast: ['Yanis'] }, fiche)).toEqual({ directors: [], cast: ['Yanis'] });
});

// A role with a count of zero is dropped, and a fixed sentence stands in when both are.
test.each([
  [2, 1, 'Réalisateur de 2 titres · Acteur dans 1 titre'],
  [0, 3, 'Acteur dans 3 titres'],
  [0, 0, 'Aucun film ni série dans vos langues'],
])('%d directed and %d acted read "%s"', (directed, acted, summary) => {
  expect(personSummary(directed, acted)).toBe(summary);
});
