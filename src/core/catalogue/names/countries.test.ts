/*
 * Pins down how country markers, declared languages and the Africa marker are looked up, including
 * texts that must find nothing.
 */
import { expect, test } from 'vitest';
import { isAfricaMarker, lookupCountry, parseLanguageName } from './countries';

// Case, accents and outer spaces don't matter, but dots do. "AR" is the Arabic language without a
// country, while "ARG" is Argentina.
test.each([
  [' france ', { country: 'FR', languages: ['fr'] }],
  ['Française', { country: 'FR', languages: ['fr'] }],
  ['België', { country: 'BE', languages: ['fr', 'nl'] }],
  ['Québec', { country: 'CA', languages: ['fr'] }],
  ['AR', { country: null, languages: ['ar'] }],
  ['ARG', { country: 'AR', languages: ['es'] }],
  ['Ex-Yu', { country: 'RS', languages: ['sr'] }],
  ['F.R.', null],
  ['', null],
])('the marker "%s" means %j', (marker, expected) => {
  expect(lookupCountry(marker)).toEqual(expected);
});

// "constructor" would find an inherited property if the names were looked up in a plain object.
test.each([
  ['fr-FR', 'fr'],
  [' French, English', 'fr'],
  ['Français', 'fr'],
  ['english_us', 'en'],
  ['Español', null],
  ['constructor', null],
])('the declared language "%s" is %s', (text, expected) => {
  expect(parseLanguageName(text)).toBe(expected);
});

test('only the bare marker stands for Africa', () => {
  expect([' afrique ', 'AFRIQUE DU NORD', null].map(isAfricaMarker)).toEqual([true, false, false]);
});
