/*
 * Checks the region rules together with the country, place and time-zone lookups they call,
 * nothing being mocked, so a case can fail through a lookup as well as through a rule. The long
 * table covers the order in which clues are tried; the short tests cover what is derived from a
 * region once it is known.
 */
import { expect, test } from 'vitest';
import type { Region, RegionInputs } from './region';
import { hemisphereOf, resolveRegion, travelSuggestion, uiLanguageOf } from './resolve-region';

/**
 * The place counts as measured by the device, unless a case spreads it and sets `fromDevice` to
 * false, which makes the expected source manual.
 */
const at = (lat: number, lng: number, sub: string | null = null) => ({ lat, lng, sub, fromDevice: true });
const region = (country: string): Region => ({ country, source: 'locale' });

// The last string is the region's values joined by spaces. In "an impossible place" latitude 120
// doesn't exist, so the place is passed over, its "Belgique" included, and the locale gives TW.
test.each<[string, RegionInputs, string]>([
  ['nothing known', {}, 'ZZ locale'],
  ['a manual choice', { manual: { country: 'BE', source: 'manual' }, locale: 'fr-FR' }, 'BE manual'],
  ['a stored detection', { manual: { country: 'BE', source: 'gps' }, locale: 'fr-FR' }, 'FR locale'],
  ['the default locale in Paris', { locale: 'en-US', timeZone: 'Europe/Paris' }, 'FR locale'],
  ['French in Canada', { locale: 'fr-CA' }, 'CA QC locale'],
  ['French in Guadeloupe', { locale: 'fr-GP', timeZone: 'America/Guadeloupe' }, 'FR locale'],
  ['French in Nouvelle-Calédonie', { languages: ['fr-NC'] }, 'FR locale'],
  ['a zone by its prefix', { locale: 'es-419', timeZone: 'America/Indiana/Knox' }, 'US locale'],
  ['a bare language', { languages: ['en', 'pt'] }, 'BR locale'],
  ['a picked place by name', { place: { ...at(0, 0, 'Québec'), fromDevice: false } }, 'CA QC manual'],
  [
    'Toulouse, picked before a trip to Spain',
    { place: { ...at(43.6, 1.4, 'Haute-Garonne'), fromDevice: false }, timeZone: 'Europe/Madrid' },
    'FR manual',
  ],
  ['an impossible place', { place: at(120, 0, 'Belgique'), locale: 'zh-Hant-TW' }, 'TW locale'],
  ['Luxembourg', { place: at(49.6, 6.1) }, 'LU gps'],
  ['Lille', { place: at(50.63, 3.06), timeZone: 'Europe/Paris' }, 'FR gps'],
  ['Barcelona', { place: at(41.39, 2.17), timeZone: 'Europe/Madrid' }, 'ES gps'],
  ['Rome, on French time', { place: at(41.9, 12.5), timeZone: 'Europe/Paris' }, 'IT gps'],
  ['Brazil next to Guyane', { place: at(2.5, -51.8), timeZone: 'America/Belem' }, 'BR gps'],
  ['La Réunion', { place: at(-21, 55.5) }, 'FR RE gps'],
  ['Montréal', { place: at(45.5, -73.6) }, 'CA QC gps'],
  ['northern Maine', { place: at(46.7, -68), timeZone: 'America/New_York' }, 'US gps'],
  ['Mexico City', { place: at(19.4, -99.1) }, 'MX gps'],
])('%s', (_, inputs, expected) => {
  // Without a subdivision the key must be absent: an undefined value would join as an empty word
  // and leave two spaces.
  expect(Object.values(resolveRegion(inputs)).join(' ')).toBe(expected);
});

// Belem's zone is north while Brazil as a country counts as south, so the answers for BR show
// which clue was used.
test('the hemisphere follows the latitude, else the time zone, else the country', () => {
  expect(hemisphereOf(region('BR'), -0.5, 'America/Belem')).toBe('south');
  expect(hemisphereOf(region('BR'), null, 'America/Belem')).toBe('north');
  expect(hemisphereOf(region('FR'), null, 'Indian/Reunion')).toBe('south');
  expect(hemisphereOf(region('BR'), null, null)).toBe('south');
});

// German is no interface language, so the list is read on to en-GB.
test('the language follows the device, else the region', () => {
  expect(uiLanguageOf(region('FR'), ['de-DE', 'en-GB'])).toBe('en');
  expect(uiLanguageOf(region('BE'), ['nl-BE'])).toBe('fr');
  expect(uiLanguageOf(region('DE'), null)).toBe('en');
});

test('only another real country is suggested', () => {
  expect(['ES', 'ZZ', 'FR'].map((country) => travelSuggestion(region('FR'), region(country)))).toEqual([
    region('ES'),
    null,
    null,
  ]);
});
