/*
 * Turns a synchronisation status into the short French lines shown to the user.
 */
import type { SyncStatus } from '@/core/sync';
import { relativeTime } from '@/ui';

export function syncStatusLine(
  { enabled, joined, phase, message, lastSyncAt }: SyncStatus,
  now: number,
): string {
  // The order of the tests sets the priority: switched off hides everything else, then a running
  // synchronisation hides past messages and times.
  if (!enabled) return joined ? 'Synchronisation en pause' : 'Synchronisation désactivée';
  if (phase === 'syncing') return 'Synchronisation…';
  // Compared with null because 0 is a valid time.
  const when = lastSyncAt === null ? null : relativeTime(lastSyncAt, now);
  if (message && phase !== 'idle') return when ? `${message} Dernière synchronisation ${when}.` : message;
  return when ? `Synchronisé ${when}` : 'Première synchronisation en attente';
}

export function otherDevicesLine({ devices }: SyncStatus): string | null {
  // This device is excluded by its flag, not its name, so another device with the same name is
  // still listed. The set keeps the order of first appearance.
  const names = new Set(devices.filter(({ self }) => !self).map(({ name }) => name));
  return names.size > 0 ? `Aussi sur : ${[...names].join(', ')}` : null;
}
