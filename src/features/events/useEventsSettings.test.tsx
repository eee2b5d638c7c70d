/*
 * Runs locate() with the device position held back by a promise, so that a city can be saved while
 * it waits. The mocked service keeps its stored place in a module variable, which each case resets
 * and finally compares.
 */
import { settle } from '@test/support/driven-clock';
import { createHookRoot } from '@test/support/render-hooks';
import { expect, test, vi } from 'vitest';
import { EVENTS_SETTINGS_DEFAULT, type EventPlace } from '@/core/cloud';
import { type EventsSettings, useEventsSettings } from './useEventsSettings';

const LYON = { name: 'Lyon', sub: 'Rhône', lat: 45.8, lng: 4.8 };
const POINT = { lat: 48.9, lng: 2.4 };
const HERE = { name: 'Autour de moi', sub: '', ...POINT };

let place: EventPlace | null = null;
let position = Promise.withResolvers();

vi.mock('@/platform', () => ({ readApproximatePosition: () => position.promise }));
vi.mock('@/state', () => ({
  notifyEventsChanged: () => {},
  useLogger: () => undefined,
  useStoredEventsSettings: () => undefined,
  useApp: () => ({
    services: {
      events: {
        settings: async () => ({ ...EVENTS_SETTINGS_DEFAULT, place }),
        setSettings: async (settings: { place: EventPlace }) => (place = settings.place),
        setDevicePosition: async () => (place = HERE),
      },
    },
  }),
}));

let settings: EventsSettings;

function Probe() {
  settings = useEventsSettings();
  return null;
}

test.each([
  ['that is found is stored', null, POINT, HERE],
  ['gives way to a city chosen meanwhile', LYON, POINT, LYON],
  ['that is never found isn’t missed once a city is chosen', LYON, 'unavailable', LYON],
])('a position %s', async (_, chosen, found, expected) => {
  place = null;
  position = Promise.withResolvers();
  createHookRoot()(<Probe />);
  const locating = settings.locate();
  // Lets locate() read the settings before the city is saved. Otherwise it would take Lyon as the
  // starting place and see no change.
  await settle();
  if (chosen) await settings.save({ ...EVENTS_SETTINGS_DEFAULT, place: chosen });
  position.resolve(found);
  expect([await locating, place]).toEqual(['ok', expected]);
});
