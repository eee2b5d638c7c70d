/*
 * Pins the wording and layout rules of the channel screens with plain inputs: live events, titles,
 * version labels, card widths and the days of replay shown at first. The functions under test are
 * pure, so each case compares one call with one expected value. The few rows they need come from
 * the test support builders.
 */
import { decoratedChannel } from '@test/support/decorated-channel';
import { program } from '@test/support/store-rows';
import { expect, test, vi } from 'vitest';
import { MINUTE_MS } from '@/core/base';
import { holdSigns, isLiveEvent, tonightMeta, variantsNote } from './channel-copy';
import { fillRowWidth } from './fill-row-width';
import { channelFacts, firstDays, trackRecord } from './sheet/sheet-copy';
import { variantTitle } from './variant-title';

// Vitest hoists these mocks above the imports. The rules then load only the text and language
// modules, so a helper they take from either index must exist in the module named here.
vi.mock('@/ui', () => import('@/ui/text/format'));
vi.mock('@/features/languages', () => import('@/features/languages/languages'));

// A replay mark in the title or category wins over sport and live words, which is why "Match en
// direct" under "Rediffusion" is false. Word boundaries keep "Directeur" and "Sportissimo" from
// matching.
test.each([
  ['Lens - Lille', 'Football', true],
  ['Journal en direct', null, true],
  ['Concert LIVE', null, true],
  ['Enregistré en public', 'Humour', true],
  ['Rugby : le RÉSUMÉ', 'Sport', false],
  ['Match en direct', 'Rediffusion', false],
  ['Finale (redif.)', 'Tennis', false],
  ['Le Directeur', 'Sportissimo', false],
  ['Football total', 'Documentaire', false],
  ['Les Bleus', 'Documentaire, Football', false],
  ['Lens - Lille', 'Sport, Football', true],
  ['Lens - Lille', 'Sport, Magazine', false],
])('"%s" in %s is a live event: %s', (title, category, expected) => {
  expect(isLiveEvent({ title, category })).toBe(expected);
});

test('a programme of tonight has one category, which leaves room for its length', () => {
  const film = program('tf1', 0, 95 * MINUTE_MS, { category: 'Film, Comédie dramatique, Romance' });
  expect(tonightMeta({ channel: decoratedChannel('TF1'), program: film })).toBe('TF1 · Film · 95 min');
});

// The hyphen inside "Saint-Étienne" has no space before it, so it stays as it is.
test('a sign stays on the line of the word before it', () => {
  expect(holdSigns('Coupe : Lyon - Saint-Étienne !')).toBe('Coupe\u00A0: Lyon\u00A0- Saint-Étienne\u00A0!');
});

test.each([
  [1, true, null],
  [2, true, '2 versions'],
  [2, false, '2 versions regroupées'],
])('%i versions, compact %s, are noted as %s', (count, compact, expected) => {
  expect(variantsNote(count, compact)).toBe(expected);
});

// Three cards share 748.8 - 24, or 241.6 each, floored to 241. Two would get 368 but stop at 220 ×
// 1.6 = 352, four would get 178 but keep the base of 220, and zero returns the base before any
// division.
test.each([
  [0, 220],
  [2, 352],
  [3, 241],
  [4, 220],
])('%i cards in a row are each %i wide', (count, expected) => {
  expect(fillRowWidth({ count, base: 220, available: 748.8, gap: 12 })).toBe(expected);
});

test('a version is named and rated by what is known of it', () => {
  const plain = { quality: null, audioVersion: null, codec: null, backup: false };
  expect(variantTitle(plain)).toBe('Version standard');
  expect(variantTitle({ ...plain, quality: 'HD', codec: 'HEVC', backup: true })).toBe('HD · HEVC · Secours');
  expect(trackRecord({ attempts: 0, successes: 0 })).toBe('jamais lue');
  expect(trackRecord({ attempts: 3, successes: 2 })).toBe('67 % de lectures réussies');
});

test('the facts of a channel leave out what it lacks', () => {
  expect(channelFacts({ category: 'sport', language: 'fr', number: 15 }, 3)).toBe(
    'Sport · Français · 3 versions · n° 15',
  );
  expect(channelFacts({ category: 'sport', language: 'und', number: null }, 1)).toBe(
    'Sport · UND · 1 version',
  );
});

// With a limit of 10, days of 6 and 5 make 11, so one shows. Days of 4 and 6 reach exactly 10 and
// both fit, while a first day of 14 shows although it is over the limit.
test.each([
  [[6, 5, 9], 1],
  [[4, 5, 3], 2],
  [[4, 6, 1], 2],
  [[14, 1], 1],
])('of replay days with %j programmes, %i show at first', (sizes, expected) => {
  const days = sizes.map((length) => ({
    label: '',
    programs: Array.from({ length }, () => program('a', 0, 1)),
  }));
  expect(firstDays(days, 10)).toEqual(days.slice(0, expected));
});
