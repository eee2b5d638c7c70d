/*
 * Renders the channel list hook against a fake app whose lock and change events the test controls.
 * The first read supplies one channel and later ones never finish, so an emptied list can only
 * come from the lock closing.
 */
import { createHookRoot } from '@test/support/render-hooks';
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { Emitter } from '@/core/base';
import { useGuideChannels } from './useGuideData';

const changes = new Emitter();
/**
 * Read afresh through `isUnlocked`, so it has to change before `changes` emits.
 */
const lock = { isOpen: true };
/** Only the first read ends. */
const guideChannels = vi
  .fn(() => new Promise(() => {}))
  .mockImplementationOnce(async () => [{ id: 'minuit' }]);
const app = {
  version: 0,
  services: {
    adult: {
      isUnlocked: () => lock.isOpen,
      subscribe: (listener: () => void) => changes.subscribe(listener),
    },
    library: { guideChannels },
  },
};

vi.mock('@/ui', () => import('@/ui/tokens/metrics'));
vi.mock('@/state/app-context', () => ({ useApp: () => app }));
vi.mock('@/state/useLogger', () => ({ useLogger: () => ({ warn() {} }) }));
vi.mock('@/state', async () => ({
  ...(await import('@/state/paging/usePagedList')),
  ...(await import('@/state/useAdultUnlocked')),
}));

/**
 * Overwritten at each render, so it holds what the latest one returned.
 */
let ids: string[] = [];
function Probe() {
  ids = useGuideChannels('all', []).channels.items.map(({ id }) => id);
  return null;
}

test('adult channels leave the guide as the lock closes, before any reload', async () => {
  await act(async () => createHookRoot()(<Probe />));
  expect(ids).toEqual(['minuit']);
  lock.isOpen = false;
  // Inside `act`, so that the resulting render is done before the expectation.
  await act(async () => changes.emit());
  expect(ids).toEqual([]);
});
