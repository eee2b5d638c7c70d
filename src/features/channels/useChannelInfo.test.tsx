/*
 * Checks which channel useChannelInfo returns during a reload and after a change of id, by
 * rendering a small probe over a fake library.
 */
import { createHookRoot } from '@test/support/render-hooks';
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { useChannelInfo } from './useChannelInfo';

/**
 * Hoisted so that the mock factories, which run before ordinary constants are set, can use it.
 * Raising its version stands for an app refresh.
 */
const app = vi.hoisted(() => ({
  version: 0,
  services: {
    library: {
      channel: async (id: string) => ({ id }),
      rankedVariants: async () => [],
      epgStrip: async () => ({ before: null, now: null, next: null }),
    },
  },
}));
vi.mock('@/ui', () => import('@/ui/data/useAsync'));
vi.mock('@/state/useAdultUnlocked', () => ({ useAdultUnlocked: () => false }));
vi.mock('@/state/app-context', () => ({ useApp: () => app }));
vi.mock('@/state', async () => ({ ...(await import('@/state/useScreenData')), useNow: () => 0 }));

let shownId: string | undefined;
function Probe({ id }: { id: string }) {
  shownId = useChannelInfo(id).channel?.id;
  return null;
}

test('keeps its channel through a reload, and never shows it for another id', async () => {
  const draw = createHookRoot();
  draw(<Probe id="a" />);
  await act(async () => {});
  // Nothing is awaited between the next draws and their checks, so they see the state before the
  // new read has ended.
  app.version++;
  draw(<Probe id="a" />);
  expect(shownId).toBe('a');
  draw(<Probe id="b" />);
  expect(shownId).toBeUndefined();
  await act(async () => {});
  expect(shownId).toBe('b');
});
