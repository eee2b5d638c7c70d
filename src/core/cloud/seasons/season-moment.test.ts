/*
 * Pins the calendar end to end: which banners show on a date and in what order, when seasons turn,
 * when Easter falls, and how a place, a manual choice or a locale becomes a theme region. Many
 * dates sit at the edge of a window, where an off-by-one in a lead or tail would show.
 */
import { expect, test } from 'vitest';
import { fromDay } from '@/core/base';
import { easterSunday } from './feast-days';
import { seasonMoment, seasonThemeAt } from './season-moment';
import { regionOf, type ThemeRegion } from './theme-region';

const FRANCE: ThemeRegion = { country: 'FR', quebec: false, hemisphere: 'north' };
const QUEBEC: ThemeRegion = { ...FRANCE, country: 'CA', quebec: true };
const USA: ThemeRegion = { ...FRANCE, country: 'US' };
const SOUTH: ThemeRegion = { country: 'OTHER', quebec: false, hemisphere: 'south' };

/**
 * Without an offset the string is read as local time. At 23:30, a zone well behind UTC is already
 * on the next UTC day, which would expose a day taken in UTC.
 */
const lateOn = (day: string) => new Date(`${day}T23:30`);

// Easter 2008 fell on 23 March: on the 16th both feasts are ahead and Pâques leads, 70 against 55;
// on the 17th Saint-Patrick has come and goes first. Easter 2026 is 5 April, so 28 March, 8 days
// before, is just outside a lead of 7.
test.each<[string, ThemeRegion, string[]]>([
  ['2026-12-01', FRANCE, ['Plus que 24 jours avant Noël']],
  ['2026-12-23', FRANCE, ['Plus que 2 jours avant Noël']],
  ['2026-12-24', FRANCE, []],
  ['2026-12-27', FRANCE, ['Joyeux Noël !']],
  ['2026-12-28', FRANCE, ['C’est bientôt la nouvelle année']],
  ['2026-12-31', FRANCE, ['La nouvelle année, c’est demain']],
  ['2027-01-02', FRANCE, ['Bonne année !']],
  ['2026-03-28', FRANCE, []],
  ['2026-04-06', FRANCE, ['Joyeuses Pâques !']],
  ['2008-03-16', FRANCE, ['C’est bientôt Pâques', 'La Saint-Patrick, c’est demain']],
  ['2008-03-17', FRANCE, ['Bonne Saint-Patrick !', 'C’est bientôt Pâques']],
  ['2026-07-14', FRANCE, ['Bon 14 juillet !']],
  ['2026-07-14', USA, []],
  ['2026-06-21', QUEBEC, ['Bonne fête de la musique !', 'C’est bientôt la fête nationale du Québec']],
  ['2026-10-12', QUEBEC, ['Joyeuse Action de grâce !']],
  ['2026-11-26', USA, ['Joyeuse Action de grâce !', 'Le Black Friday, c’est demain']],
  ['2026-11-26', FRANCE, ['Le Black Friday, c’est demain']],
  ['2026-09-10', FRANCE, ['C’est la rentrée']],
  ['2026-09-10', SOUTH, []],
])('the banners of %s in %o', (day, region, banners) => {
  expect(seasonMoment(lateOn(day), region).celebrations.map(({ banner }) => banner)).toEqual(banners);
});

test('a celebration takes over from the season', () => {
  const themes = ['2026-10-14', '2026-10-15', '2026-10-31'].map((day) => seasonThemeAt(lateOn(day), FRANCE));
  expect(themes).toMatchObject([
    { id: 'automne', kind: 'season', phase: 'season', banner: null },
    { id: 'halloween', kind: 'celebration', phase: 'soon', daysUntil: 16 },
    { id: 'halloween', phase: 'now', daysUntil: 0 },
  ]);
});

// After the two dates come the northern season on the eve, the northern one on the first day, and
// the southern one on that same day.
test.each([
  ['03-19', '03-20', 'hiver', 'printemps', 'automne'],
  ['06-20', '06-21', 'printemps', 'ete', 'hiver'],
  ['09-21', '09-22', 'ete', 'automne', 'printemps'],
  ['12-20', '12-21', 'automne', 'hiver', 'ete'],
])('the season turns between %s and %s', (eve, first, ...seasons) => {
  const seasonOf = (day: string, region: ThemeRegion) =>
    seasonMoment(lateOn(`2026-${day}`), region).season.id;
  expect([seasonOf(eve, FRANCE), seasonOf(first, FRANCE), seasonOf(first, SOUTH)]).toEqual(seasons);
});

// In 2049 the computus has m = 1: h = 28 and l = 6 give 56, a week too late, and 7 less makes "49
// March", that is 18 April.
test.each([
  [2027, 3, 28],
  [2028, 4, 16],
  [2038, 4, 25],
  [2049, 4, 18],
])('Easter %i', (year, month, day) => {
  expect(fromDay(easterSunday(year))).toEqual({ year, month, day });
});

const REUNION = { place: { lat: -20.9, lng: 55.5, sub: 'La Réunion' } };

// A manual choice sets aside the latitude of the saved place, so with US chosen La Réunion no
// longer means south.
test.each<[Parameters<typeof regionOf>[0], ThemeRegion]>([
  [{ settings: { place: { lat: 45.5, lng: -73.6, sub: 'Québec' } } }, QUEBEC],
  [{ settings: REUNION }, { ...FRANCE, hemisphere: 'south' }],
  [{ settings: REUNION, manual: { country: 'US', source: 'manual' } }, USA],
  [{ settings: null, locale: 'fr', timeZone: 'America/Toronto' }, QUEBEC],
  [
    { settings: null, locale: 'en-CA' },
    { ...QUEBEC, quebec: false },
  ],
  [{ settings: { place: { lat: 50.8, lng: 4.4, sub: 'Belgique' } } }, { ...FRANCE, country: 'OTHER' }],
])('the region of %j', (inputs, region) => {
  expect(regionOf(inputs)).toEqual(region);
});
