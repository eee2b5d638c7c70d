/*
 * Checks the language rules, the subtitle and the adult lock as pure functions, mostly through
 * tables of cases. The two mocks put narrower modules in place of the shared entry points that the
 * tested code imports.
 */
import { expect, test, vi } from 'vitest';
import type { ChannelCategory } from '@/core/library';
import { hasLanguageChoice, languagePillLabel, stillOffered, toggleLanguage } from './language-rules';
import { liveSubtitle } from './live-copy';
import { isAdultClosed } from './live-header';

vi.mock('@/ui', () => import('@/ui/text/format'));
vi.mock('@/features/languages', () => import('@/features/languages/languages'));

/**
 * The count is arbitrary: the rules tested here look only at the codes and at how many are
 * offered.
 */
const offer = (...codes: string[]) => codes.map((code) => ({ code, count: 1 }));

test.each([
  [['fr'], [], false, 'Langues'],
  [['fr', 'en'], [], true, 'Langues'],
  [['fr'], ['fr'], true, 'Français'],
  [[], ['en', 'fr'], true, '2 langues'],
])('with %j offered and %j picked, the pill shows (%s) as "%s"', (offered, picked, isShown, label) => {
  expect([hasLanguageChoice(offer(...offered), picked), languagePillLabel(picked)]).toEqual([isShown, label]);
});

test('languages keep the order they were picked in, and may all go', () => {
  expect(toggleLanguage(['fr'], 'en')).toEqual(['fr', 'en']);
  expect(toggleLanguage(['fr'], 'fr')).toEqual([]);
  // The offer lists "fr" first, yet "es" leads the result, because the picked order wins.
  expect(stillOffered(['es', 'de', 'fr'], offer('fr', 'es'))).toEqual(['es', 'fr']);
});

// The first case has no languages in its header, so "français" comes from the preferred list
// passed below.
test.each([
  [[], true, '12 chaînes · français'],
  [['fr', 'en'], false, '12 chaînes en français et anglais · regroupées depuis 2 sources'],
])('the head counts the channels in %j, compact %s', (languages, compact, expected) => {
  const header = { chips: [], offered: [], count: 12, sources: 2, languages };
  expect(liveSubtitle(header, ['fr'], compact)).toBe(expected);
});

/**
 * `locked` varies only to show that it is ignored: the chip is found by its id.
 */
const adultChip = (locked: boolean): ChannelCategory[] => [{ id: 'adultes', label: '', count: 0, locked }];

// Undefined chips are not read yet and leave the category open, whereas an empty list has been
// read and closes it.
test.each([
  ['stays open after a right code, while the chips still say locked', adultChip(true), true, false],
  ['stays open while the chips of other languages are read', undefined, true, false],
  ['closes when the unlock has run out, while the chips still say open', adultChip(false), false, true],
  ['closes when its channels are gone', [], true, true],
])('the adult category %s', (_, chips, isUnlocked, expected) => {
  expect(isAdultClosed(chips, isUnlocked)).toBe(expected);
});
