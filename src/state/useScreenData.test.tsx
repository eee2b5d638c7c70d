/*
 * Checks when `useScreenData` reloads, keeps or drops its data, using a probe component and a fake
 * adult lock. The read counter in each answer shows which load it came from.
 */
import { createHookRoot } from '@test/support/render-hooks';
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { Emitter } from '@/core/base';
import { type AppContext, AppContextSlot } from './app-context';
import { type ScreenData, useScreenData } from './useScreenData';

vi.mock('@/ui', () => import('@/ui/data/useAsync'));

let reads = 0;
let seen: ScreenData<string> | undefined;
let kept: string | undefined;
function Probe({ id }: { id: string }) {
  // Doesn't touch `reads`, so the numbers in `seen` count only the loads of the second hook.
  kept = useScreenData(async () => 'kept', [], { keepWhenLocked: (text) => text === 'kept' }).data;
  seen = useScreenData(async () => `${id}${++reads}`, [id]);
  return null;
}

function mountProbe() {
  reads = 0;
  const draw = createHookRoot();
  const changes = new Emitter();
  let isUnlocked = false;
  const adult = {
    isUnlocked: () => isUnlocked,
    subscribe: (listener: () => void) => changes.subscribe(listener),
  };
  const services = { adult };
  return {
    show: (version: number, id: string) =>
      draw(
        <AppContextSlot value={{ version, services } as AppContext}>
          <Probe id={id} />
        </AppContextSlot>,
      ),
    setUnlocked(value: boolean) {
      isUnlocked = value;
      act(() => changes.emit());
    },
  };
}

/**
 * An empty async `act` lets the pending loads resolve and applies their state updates.
 */
const settle = () => act(async () => {});

test('reloads after a refresh, and tells an answer for other keys from a reload', async () => {
  const { show } = mountProbe();

  show(0, 'a');
  await settle();
  show(1, 'a');
  // The reload has begun, but `a1` stays because its keys are unchanged.
  expect(seen).toMatchObject({ data: 'a1', loading: true, isStale: false });
  await settle();
  show(1, 'b');
  // `a2` was read for key `a` while the probe now asks for `b`, which makes it stale until `b3`
  // arrives.
  expect(seen).toMatchObject({ data: 'a2', isStale: true });
  await settle();
  expect(seen).toMatchObject({ data: 'b3', loading: false, isStale: false });
});

test('keeps its data when the adult lock opens, and drops it as soon as the lock closes, unless it may stay', async () => {
  const { show, setUnlocked } = mountProbe();
  show(0, 'a');
  await settle();
  setUnlocked(true);
  expect(seen?.data).toBe('a1');
  await settle();
  setUnlocked(false);
  // The data dropped here is `a2`, read while the lock was open. `a1` could stay above because it
  // was read with the lock closed.
  expect(seen).toMatchObject({ data: undefined, loading: true });
  expect(kept).toBe('kept');
  await settle();
  expect(seen?.data).toBe('a3');
});
