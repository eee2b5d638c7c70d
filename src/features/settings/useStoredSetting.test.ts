/*
 * Tests `useStoredSetting` with owners kept in memory: quick changes, a save that fails, and a
 * value changed behind the hook's back. `Probe` exposes what the hook returns at each render.
 */
import { createHookRoot } from '@test/support/render-hooks';
import { act, createElement } from 'react';
import { expect, test, vi } from 'vitest';
import { type SettingsOwner, useStoredSetting } from './useStoredSetting';

/**
 * One shared object, so raising `version` and rendering again looks like a refresh to the hook.
 */
const app = { version: 0 };

vi.mock('@/state', () => ({
  useApp: () => app,
  useFailureReport: () => () => () => {},
  useReturnCount: () => 0,
}));

type Alerts = { episodes: boolean; envies: boolean; goals: boolean };

let shown: Alerts;
let update: (change: Partial<Alerts>) => Promise<void>;

function Probe({ owner }: { owner: SettingsOwner<Alerts> }) {
  [shown, update] = useStoredSetting(owner, { episodes: false, envies: false, goals: false });
  return null;
}

test('changes show at once and add to what is stored; one that fails goes back', async () => {
  let stored: Alerts = { episodes: false, envies: false, goals: true };
  const owner = {
    settings: async () => stored,
    async setSettings(next: Alerts) {
      // Makes just the second change fail. The third still succeeds because it merges over what is
      // stored, where `goals` is still true.
      if (!next.goals) throw new Error('Disk full');
      stored = next;
    },
  };
  createHookRoot()(createElement(Probe, { owner }));

  let saves: Promise<unknown> | undefined;
  act(() => {
    // All three start before any has been stored. `update` catches its own failures, so
    // `Promise.all` resolves despite the failed save.
    saves = Promise.all([update({ episodes: true }), update({ goals: false }), update({ envies: true })]);
  });
  // The pending changes lie over the defaults or the stored value, so even the one about to fail
  // shows.
  expect(shown).toEqual({ episodes: true, envies: true, goals: false });
  await act(async () => saves);
  expect(stored).toEqual({ episodes: true, envies: true, goals: true });
  expect(shown).toEqual(stored);
});

test('what a restore has stored shows after the refresh', async () => {
  let stored: Alerts = { episodes: false, envies: false, goals: true };
  const owner = { settings: async () => stored, setSettings: async () => {} };
  const render = createHookRoot();
  const show = () => act(async () => render(createElement(Probe, { owner })));
  await show();
  stored = { ...stored, episodes: true };
  // Without a new version, the second render wouldn't start another reading.
  app.version++;
  await show();
  expect(shown).toEqual(stored);
});
