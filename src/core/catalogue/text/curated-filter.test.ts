/*
 * Pins down how preferences become a channel filter, how a programme's language is chosen between
 * title and description, and when a programme is blanked. The language cases run the real
 * detector, so they also depend on its word clues.
 */
import { expect, test } from 'vitest';
import { curatedFilter, isForeignLanguage, withoutForeignProgrammes } from './curated-filter';
import { programmeLanguage } from './programme-language';

const ENGLISH = 'The story of a family that moves into the woods.';

// The last two rows differ only in the hiding flag: without a preferred language it decides
// between null and an empty list.
test.each([
  [['fr'], false, ['fr']],
  [[], false, null],
  [[], true, []],
])(
  'preferring %j, hiding others: %s, curated views keep to %j',
  (preferredLanguages, hideOtherLanguages, languages) => {
    expect(curatedFilter({ preferredLanguages, hideOtherLanguages }, 'sport', false)).toEqual({
      languages,
      includeAdult: false,
      category: 'sport',
    });
  },
);

// A description needs three clues to count. "News with you" passes with two because "news" makes
// the title descriptive; "Gone with you" has no such word, needs three and stays "und".
test.each([
  ['a clear description wins over the title', 'Dans la forêt avec les loups', ENGLISH, 'en'],
  ['a placeholder leaves it to the title', 'Dans la forêt avec les loups', 'No description available', 'fr'],
  [
    'so does one that only names a Spanish cup',
    'Dans la forêt avec les loups',
    'Copa del Rey. 8e de finale.',
    'fr',
  ],
  ['so does a description with few clues', 'Dans la forêt avec les loups', 'With Bob', 'fr'],
  ['two clues are enough for a descriptive title', 'News with you', null, 'en'],
  ['but not for the name of a work', 'Gone with you', null, 'und'],
])('%s', (_, title, description, language) => {
  expect(programmeLanguage({ title, description })).toBe(language);
});

test('only a known language outside the preferred ones is foreign', () => {
  expect(['en', 'fr', 'und'].map((language) => isForeignLanguage(language, ['fr']))).toEqual([
    true,
    false,
    false,
  ]);
  expect(isForeignLanguage('en', [])).toBe(false);
});

// toBe compares identity, so a copy with equal contents would fail the last two checks.
test('a foreign programme is blanked in a copy; otherwise the record stays the same one', () => {
  const strip = { id: 'c', now: { title: 'Woods', description: ENGLISH }, next: { title: 'Météo' } };
  expect(withoutForeignProgrammes(strip, ['fr'])).toEqual({ id: 'c', now: null, next: strip.next });
  expect(withoutForeignProgrammes(strip, ['fr', 'en'])).toBe(strip);
  expect(withoutForeignProgrammes(strip, [])).toBe(strip);
});
