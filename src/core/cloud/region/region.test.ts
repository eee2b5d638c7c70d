/*
 * Checks region naming, editions and search as plain functions, then the region service inside a
 * started test app. Each app test is one sequence, where a step builds on the settings, choice or
 * dismissal left by those before it. Changing the device's time zone or position plays the part of
 * a journey.
 */
import { startCloudApp } from '@test/support/cloud-app';
import { expect, test } from 'vitest';
import { regionName, searchRegions } from './region-options';
import { newsEditionOf } from './region-profiles';

test.each([
  ['CA', 'QC', 'en', 'na', 'Canada · Québec'],
  ['CA', 'ON', 'fr', 'ca-en', 'Canada · autres provinces'],
  ['CH', undefined, undefined, 'fr', 'Suisse'],
  ['FR', 'RE', undefined, 'fr', 'France'],
  ['JP', undefined, undefined, 'world-en', 'JP'],
])('%s %s in %s reads the edition %s and is named %s', (country, subdivision, language, edition, name) => {
  expect(newsEditionOf({ country, subdivision }, language)).toBe(edition);
  expect(regionName({ country, subdivision })).toBe(name);
});

test('regions are found without their accents', () => {
  expect(searchRegions('cote')).toEqual([{ country: 'CI', name: 'Côte d’Ivoire' }]);
  // One space folds away to nothing and brings back all 31 options.
  expect(searchRegions(' ')).toHaveLength(31);
});

test('a choice wins over the town of the events, which wins over the device', async () => {
  const { regions, events } = (await startCloudApp()).services;
  expect(await regions.current()).toEqual({ country: 'FR', source: 'locale' });
  const place = { name: 'Laval', sub: 'Québec', lat: 45.6, lng: -73.7 };
  await events.setSettings({ place, useDevice: false, radiusKm: 50 });
  await regions.choose('BE');
  expect(await regions.current()).toEqual({ country: 'BE', source: 'manual' });
  // Dropping the choice uncovers the saved town, whose sub gives CA and QC. detected passes over
  // that town, because useDevice is false, and gets FR from the device.
  await regions.choose(null);
  expect(await regions.current()).toEqual({ country: 'CA', subdivision: 'QC', source: 'manual' });
  expect((await regions.detected()).country).toBe('FR');
  await events.setDevicePosition({ lat: 40.42, lng: -3.7 });
  expect(await regions.detected()).toEqual({ country: 'ES', source: 'gps' });
});

test('a traveller is offered each new country until they refuse it or choose one', async () => {
  const { services, device } = await startCloudApp();
  const { regions } = services;
  const offered = async () => (await regions.suggestion())?.country;
  expect(await offered()).toBeUndefined();
  device.timeZone = 'Europe/Madrid';
  expect(await offered()).toBe('ES');
  await regions.dismissSuggestion('ES');
  expect(await offered()).toBeUndefined();
  device.timeZone = 'Europe/Lisbon';
  expect(await offered()).toBe('PT');
  // One dismissed country is stored at a time, and choose clears it; hence ES, refused earlier, is
  // offered again below.
  await regions.choose('PT');
  device.timeZone = 'Europe/Madrid';
  expect(await offered()).toBe('ES');
});
