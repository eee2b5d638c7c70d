/*
 * Checks the wording of the synchronisation status and of the list of other devices.
 */
import { expect, test, vi } from 'vitest';
import { HOUR_MS } from '@/core/base';
import type { SyncStatus } from '@/core/sync';
import { otherDevicesLine, syncStatusLine } from './status-lines';

// Replaces the UI index with its text formatting module alone, so these tests don't load the
// components.
vi.mock('@/ui', () => import('@/ui/text/format'));

const JOINED: SyncStatus = {
  enabled: true,
  joined: true,
  phase: 'idle',
  lastSyncAt: null,
  message: null,
  deviceName: 'Pixel',
  devices: [],
  usage: null,
};

// Each row overrides the idle, joined status. With a last synchronisation at 0 and the present at
// 30 hours, the time reads "hier". The third row shows that an idle phase hides a leftover
// message.
test.each<[Partial<SyncStatus>, string]>([
  [{ enabled: false, lastSyncAt: 0 }, 'Synchronisation en pause'],
  [{}, 'Première synchronisation en attente'],
  [{ message: 'Hors ligne.', lastSyncAt: 0 }, 'Synchronisé hier'],
  [{ phase: 'offline', message: 'Hors ligne.', lastSyncAt: 0 }, 'Hors ligne. Dernière synchronisation hier.'],
])('%j', (status, line) => {
  expect(syncStatusLine({ ...JOINED, ...status }, 30 * HOUR_MS)).toBe(line);
});

test('the other devices are named once each', () => {
  // The first device is this one and is left out; the two named "Tablette" become one.
  const devices = ['Pixel', 'Tablette', 'Tablette', 'Salon'].map((name, at) => ({
    id: `${at}`,
    name,
    lastSeenAt: 0,
    self: at === 0,
  }));
  expect(otherDevicesLine({ ...JOINED, devices })).toBe('Aussi sur : Tablette, Salon');
});
