import { startCloud } from '@test/stand-ins/cloud';
import { onTestFinished } from 'vitest';
import type { DeviceSettings } from '@/core/base';
import {
  memorySecretStore,
  type NotificationPort,
  type ScheduledNotice,
  UNSUPPORTED_NOTIFICATIONS,
} from '@/core/device';
import { createIvroServices, type PlatformAdapters } from '@/core/services';
import { createFetchHttpClient } from '@/core/sources';
import { nodeScrypt } from './node-scrypt';
import { openNodeSqlite } from './node-sqlite';

const NOON = new Date(2026, 2, 9, 12).getTime();

/** Every service, on a French phone that talks to the cloud stand-in. `cloud.advance` moves both clocks. */
export async function startCloudApp(adapters: Partial<PlatformAdapters> = {}) {
  const cloud = await startCloud({ now: () => NOON });
  const device: DeviceSettings = { locale: 'fr-FR', timeZone: 'Europe/Paris', languages: ['fr-FR'] };
  /** Scheduled, and not cancelled since. */
  const notices: ScheduledNotice[] = [];
  const port: NotificationPort = {
    ...UNSUPPORTED_NOTIFICATIONS,
    supported: true,
    permission: async () => 'granted',
    schedule: async (notice) => void notices.push(notice),
    // Rewrites the array in place, because the test holds a reference to this same array.
    cancel: async (ids) =>
      void notices.splice(0, notices.length, ...notices.filter(({ id }) => !ids.includes(id))),
  };
  const services = await createIvroServices({
    sql: openNodeSqlite(':memory:'),
    secrets: memorySecretStore(),
    http: createFetchHttpClient(),
    scrypt: nodeScrypt,
    connectivity: null,
    capabilities: () => ({ hevc: 'unknown', maxQuality: '4K' }),
    notifications: port,
    // Hands out the very object that the caller receives, so a changed locale or zone shows at the
    // next call.
    device: () => device,
    aiPreset: cloud.endpoint,
    now: cloud.now,
    ...adapters,
  });
  onTestFinished(async () => {
    await Promise.all([cloud.close(), services.store.close()]);
  });
  return { services, cloud, device, port, notices };
}
