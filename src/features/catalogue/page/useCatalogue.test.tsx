/*
 * Mounts `useCatalogue` in a probe with the adult lock open, turns the adult filter on, then
 * closes the lock and checks that data and filter both go. The lock and the end of the read are
 * driven by hand through module variables, which lets a case stop at the top or go on to the whole
 * page.
 */
import { createHookRoot } from '@test/support/render-hooks';
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { Emitter } from '@/core/base';
import { type Catalogue, useCatalogue } from './useCatalogue';

const changes = new Emitter();
let isUnlocked = true;
/**
 * Replaced at each read, so it ends the latest one.
 */
let finishRead = () => {};
const app = {
  version: 0,
  services: {
    adult: { isUnlocked: () => isUnlocked, subscribe: (listener: () => void) => changes.subscribe(listener) },
  },
};

vi.mock('@/ui', async () => ({
  ...(await import('@/ui/data/useAsync')),
  ...(await import('@/ui/data/useLastKnown')),
  useDebounced: (value: string) => value,
}));
vi.mock('@/state/app-context', () => ({ useApp: () => app }));
vi.mock('@/state', async () => ({
  ...(await import('@/state/useScreenData')),
  ...(await import('@/state/useAdultUnlocked')),
  useVodLanguagesVersion: () => 0,
}));
vi.mock('./usePosterPages', () => ({ usePosterPages: () => ({ items: [] }) }));
vi.mock('./catalogue-data', () => ({
  readCatalogue(_: unknown, __: string, onTop: (top: object) => void) {
    const data = { view: { adult: { locked: !isUnlocked } } };
    // The top is delivered at once while the promise stays pending, as between the two halves of a
    // real read.
    onTop(data);
    return new Promise((resolve) => {
      finishRead = () => resolve(data);
    });
  },
}));

let seen: Catalogue | undefined;
function Probe() {
  seen = useCatalogue('movie', { onTaken() {} });
  return null;
}

test.each([
  ['only its top', false],
  ['the whole page', true],
])('when the lock closes over %s, nothing read before stays, nor the adult filter', async (_, isWhole) => {
  isUnlocked = true;
  await act(async () => createHookRoot()(<Probe />));
  if (isWhole) await act(async () => finishRead());
  act(() => seen?.filters.replace({ adult: true }));
  expect(seen).toMatchObject({ shown: { view: {} }, filters: { effective: { adult: true } } });

  // The flag changes before the event, so listeners read the new value. `finishRead` isn't called
  // again, so a read started by the change can't fill `shown`.
  isUnlocked = false;
  await act(async () => changes.emit());
  expect(seen).toMatchObject({ shown: undefined, filters: { effective: { adult: false } } });
});
