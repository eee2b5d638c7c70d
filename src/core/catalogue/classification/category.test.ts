/*
 * Checks the category, confidence and evidence of a guess against the word tables in use. The rows
 * override an entry that gives no clue, so each shows what its own fields add.
 */
import { expect, test } from 'vitest';
import { type CategoryInput, categoryLabel, categoryNote, classifyCategory } from './category';

const PLAIN: CategoryInput = {
  name: 'Une',
  groupWords: null,
  knownCategory: null,
  isRegionalVariant: false,
  isAfrican: false,
};

test.each<[Partial<CategoryInput>, string, number, string[]]>([
  [{}, 'autres', 0.2, []],
  [{ knownCategory: 'generalistes', groupWords: 'tnt' }, 'generalistes', 0.94, ['Une', 'tnt']],
  [
    { name: 'Une Sport', knownCategory: 'generalistes', groupWords: 'tnt' },
    'generalistes',
    0.69,
    ['Une Sport', 'tnt', 'sport'],
  ],
  [{ isRegionalVariant: true, isAfrican: true }, 'regions', 0.5, ['édition régionale', 'Afrique']],
  [{ groupWords: 'sport et info' }, 'information', 0.7, ['info']],
  [{ groupWords: 'ligue 1+' }, 'sport', 0.7, ['ligue 1']],
  [{ groupWords: 'rmc sport' }, 'sport', 0.7, ['rmc sport']],
  [{ groupWords: 'dessins animes' }, 'jeunesse', 0.7, ['dessins animes']],
  [{ groupWords: 'hertziennes' }, 'generalistes', 0.4, ['hertziennes']],
  [{ groupWords: 'transports box+office hotel constructor' }, 'autres', 0.2, []],
  [{ name: 'Planète+' }, 'documentaires', 0.5, ['planete']],
  [{ name: 'Nicktoons' }, 'jeunesse', 0.5, ['nicktoons']],
  [{ rawName: 'XXX | Une' }, 'adultes', 0.5, ['xxx']],
  [{ rawName: 'Une (PÖRN)' }, 'adultes', 0.5, ['porn']],
  [{ name: '18 +', rawName: '18 +', knownCategory: 'sport' }, 'adultes', 0.75, ['18 +', '18 +', '18 +']],
  [{ name: 'Pornstars', groupWords: 'films adultes' }, 'adultes', 0.85, ['adultes', 'pornstars']],
  [{ rawName: '+18 | Une' }, 'adultes', 0.5, ['+18']],
  [{ groupWords: '+18 ans' }, 'adultes', 0.7, ['+18']],
  [{ name: 'Canal+ 18', rawName: 'Canal+ 18', groupWords: 'hot bird' }, 'autres', 0.2, []],
  [{ name: 'Young Adult', rawName: 'Young Adult', groupWords: 'young adults' }, 'autres', 0.2, []],
  [{ name: 'Young Adult XXX' }, 'adultes', 0.5, ['xxx']],
])('%j gives %s at %d', (input, category, confidence, evidence) => {
  const guess = classifyCategory({ ...PLAIN, ...input });
  // Products of such decimals aren't exact in floating point, hence the tolerance.
  expect(guess).toMatchObject({ category, confidence: expect.closeTo(confidence, 6) });
  // The evidence is compared in order, which also pins the order in which signals are added.
  expect(guess.signals.map((signal) => signal.evidence)).toEqual(evidence);
});

test('of two equal categories the earlier wins, at half its score', () => {
  // Both signals weigh 0.9, so 0.9 - 0.9 / 2 leaves 0.45.
  const guess = classifyCategory({ ...PLAIN, knownCategory: 'sport', isRegionalVariant: true });
  expect(guess).toMatchObject({ category: 'sport', confidence: 0.45 });
});

test('a category has a label, whatever its id, and rarely a note', () => {
  expect(['cinema', 'constructor'].map(categoryLabel)).toEqual(['Cinéma', 'Autres']);
  expect(['international', 'sport'].map(categoryNote)).toEqual(['francophone', null]);
});
