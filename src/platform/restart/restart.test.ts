// Loaded before any restart, so that its files are in the same storage.
import 'expo-file-system';
import { afterEach, expect, test, vi } from 'vitest';

// Reloading does nothing here, so `run` only leaves its mark and the test begins the next run
// itself.
vi.mock('expo', () => ({ reloadAppAsync: async () => {} }));
vi.mock('expo-file-system', () => import('@test/platform/native/expo-file-system'));

afterEach(() => {
  vi.unstubAllEnvs();
  vi.useRealTimers();
});

/** A new run of the scripts, with nothing left in memory. */
async function start() {
  // The fresh import evaluates the module again: it notes the current zone as the starting one and
  // has not yet looked for a mark.
  vi.resetModules();
  const { appRestart } = await import('./restart');
  return appRestart ?? expect.unreachable();
}

test('after a journey the next run opens at the given route, and the one after it starts as usual', async () => {
  vi.stubEnv('TZ', 'Europe/Paris');
  const departure = await start();
  expect([departure.isDue(), departure.hasHappened()]).toEqual([false, false]);
  vi.stubEnv('TZ', 'America/Montreal');
  expect(departure.isDue()).toBe(true);
  await departure.run('/movie/dune');

  const arrival = await start();
  // Taking the route clears it but keeps the found restart, so `hasHappened` stays true below.
  expect([arrival.takeRoute(), arrival.takeRoute()]).toEqual(['/movie/dune', null]);
  expect([arrival.isDue(), arrival.hasHappened()]).toEqual([false, true]);
  // The arrival deleted the mark when it first looked.
  expect((await start()).hasHappened()).toBe(false);
});

test.each([
  ['Europe/Zurich', false],
  ['Africa/Algiers', true],
])('from Paris to %s, shortly before summer time, a restart is due: %s', async (timeZone, isDue) => {
  // On 20 March all three zones are at UTC+1. Four weeks later, on 17 April, Paris and Zurich are
  // at UTC+2 but Algiers is not, so only the second sample differs.
  vi.useFakeTimers({ now: Date.UTC(2027, 2, 20), toFake: ['Date'] });
  vi.stubEnv('TZ', 'Europe/Paris');
  const departure = await start();
  vi.stubEnv('TZ', timeZone);
  expect(departure.isDue()).toBe(isDue);
});
