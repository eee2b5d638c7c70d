/*
 * Checks the French texts made from an import: the rows while it runs, the rows once it has
 * finished, the figures and the summary. The cases share `COUNTS` and override only the numbers
 * that matter to them.
 */
import { expect, test, vi } from 'vitest';
import type { ImportResult, ImportStage } from '@/core/import';
import type { ItemCounts } from '@/core/store';
import { figuresOf, finishedRows, runningRows, summaryOf } from './import-report';

// Only the pure files of these subjects load without a screen.
vi.mock('@/ui', () => import('@/ui/text/format'));
// Vitest lifts these mocks above the imports, so `import-report` already receives the light
// modules when it loads.
vi.mock('@/features/languages', () => import('@/features/languages/languages'));

/**
 * Chosen to reach several forms at once: one film for the singular, no series for a figure left
 * out, and 1200 + 300 for 1500 unique channels.
 */
const COUNTS: ItemCounts = { live: 4000, movies: 1, series: 0, episodes: 0, kept: 1200, hidden: 300 };

function notes(counts: Partial<ItemCounts>, epg: ImportResult['epg']) {
  const result = { counts: { ...COUNTS, ...counts }, epg } as ImportResult;
  return finishedRows(result, ['fr', 'en']).map(({ note }) => note);
}

test.each<[ImportStage, string[]]>([
  ['download', ['54 %', 'waiting', 'waiting', 'waiting']],
  ['parse', ['54 %', 'waiting', 'waiting', 'waiting']],
  ['normalize', ['done', '54 %', 'waiting', 'waiting']],
  ['dedup', ['done', '54 %', 'waiting', 'waiting']],
  ['index', ['done', 'done', '54 %', 'waiting']],
  ['epg', ['done', 'done', 'done', '54 %']],
  ['done', ['done', 'done', 'done', 'done']],
])('during "%s" the rows read %j', (stage, expected) => {
  // A row without a note shows its state instead, so one list of strings covers both. 0.5417 reads
  // as 54 %.
  expect(runningRows(stage, 0.5417).map(({ state, note }) => note ?? state)).toEqual(expected);
});

test('the finished rows say what came in', () => {
  expect(notes({}, { programs: 9, matchedChannels: 2, failure: null })).toEqual([
    '4\u202f000 chaînes · 1 film',
    '1\u202f500 chaînes uniques',
    'Français et anglais',
    '2 chaînes associées',
  ]);
  // `toMatchObject` with index keys compares just the first and the last row.
  expect(notes({ live: 1, movies: 0 }, null)).toMatchObject({ 0: '1 chaîne', 3: 'Aucun guide fourni' });
  // The two matched channels must not show: the failure takes precedence.
  expect(notes({}, { programs: 0, matchedChannels: 2, failure: 'epg-unavailable' })[3]).toBe(
    'Indisponible pour le moment',
  );
});

test('a figure of zero is left out', () => {
  expect(figuresOf(COUNTS).map(({ label }) => label)).toEqual(['chaînes', 'films']);
});

test.each([
  [0, '1 chaîne en français.'],
  [1, '1 chaîne en français. 1 élément dans d’autres langues est masqué.'],
  [2, '1 chaîne en français. 2 éléments dans d’autres langues sont masqués.'],
])('the summary with %i hidden', (hidden, summary) => {
  expect(summaryOf({ ...COUNTS, kept: 1, hidden }, ['fr'])).toBe(summary);
});
