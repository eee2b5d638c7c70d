/*
 * Checks how chosen languages read in a sentence and how presses change the choice.
 */
import { expect, test } from 'vitest';
import { languagesPhrase, toggleLanguage } from './languages';

// "nl" is not in the list of languages, so it reads as its code in capitals.
test.each([
  [[], 'français'],
  [['en'], 'anglais'],
  [['en', 'fr'], 'anglais et français'],
  [['fr', 'en', 'nl'], 'français, anglais et NL'],
])('%j reads "%s"', (codes, phrase) => {
  expect(languagesPhrase(codes)).toBe(phrase);
});

test.each([
  ['the only language stays', ['fr'], ['fr']],
  ['languages keep the order they were chosen in', ['es', 'en'], ['fr', 'es', 'en']],
  ['French can go once another is chosen', ['en', 'fr'], ['en']],
])('%s', (_, presses, chosen) => {
  // Replays the presses from French alone: "en" gives fr and en, then "fr" leaves en.
  expect(presses.reduce(toggleLanguage, ['fr'])).toEqual(chosen);
});
