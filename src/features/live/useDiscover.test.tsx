/*
 * Draws the rails and the grid in one probe, against a library whose programme depends on the
 * shared `slot`. The first draw must show Journal in both. The test then changes nothing but
 * `slot` and draws again, and both must show Film.
 */
import { createHookRoot } from '@test/support/render-hooks';
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import type { LiveHeaderData } from './live-header';
import { useCategoryRails, useChannelGrid } from './useDiscover';

const HEADER: LiveHeaderData = {
  chips: [{ id: 'sport', label: 'Sport', count: 1 }],
  count: 1,
  sources: 1,
  offered: [],
  languages: [],
};
let slot = 0;
const onAir = async () => [{ id: 'a', now: ['Journal', 'Film'][slot] }];
/**
 * One object for every render, as is `HEADER`: a new identity would start a read by itself and
 * hide what `slot` does.
 */
const app = { version: 0, services: { library: { liveChannels: onAir, countLive: async () => 1 } } };

vi.mock('@/ui', () => import('@/ui/data/useAsync'));
vi.mock('@/state/app-context', () => ({ useApp: () => app }));
vi.mock('@/state/useLogger', () => ({ useLogger: () => ({ warn() {} }) }));
vi.mock('@/state', async () => ({
  ...(await import('@/state/paging/usePagedList')),
  useApp: () => app,
  useAdultUnlocked: () => false,
}));

let shown: unknown[] = [];
function Probe() {
  const rails = useCategoryRails(HEADER, slot).data ?? [];
  shown = [rails[0]?.channels[0]?.now, useChannelGrid('sport', HEADER.languages, slot).items[0]?.now];
  return null;
}

test('rails and grid follow the programmes while the screen stays open', async () => {
  const draw = createHookRoot();
  await act(async () => draw(<Probe />));
  expect(shown).toEqual(['Journal', 'Journal']);
  slot = 1;
  await act(async () => draw(<Probe />));
  expect(shown).toEqual(['Film', 'Film']);
});
