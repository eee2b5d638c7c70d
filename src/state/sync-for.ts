/*
 * Builds a sync service with the scheduler that runs it, once for each `IvroServices` object.
 * Later calls with the same services get the same pair, even if they pass another platform,
 * because the adapters are read only when the pair is built.
 */
import type { IvroServices } from '@/core/services';
import { createSyncService, SyncScheduler, type SyncService } from '@/core/sync';
import type { HostPlatform } from '@/platform';

const DEVICE_NAME = 'Android';

export type SyncWiring = { service: SyncService; scheduler: SyncScheduler };

const wirings = new WeakMap<IvroServices, SyncWiring>();

/** The one sync service of these services and its scheduler, built on first use. */
export function syncFor({ adapters }: HostPlatform, services: IvroServices): SyncWiring {
  const known = wirings.get(services);
  if (known) return known;
  const { http, scrypt, now, logger, aiPreset: preset = null } = adapters;
  const { secrets, store } = services;
  const service = createSyncService({
    http,
    scrypt,
    now,
    logger,
    preset,
    secrets,
    store,
    deviceName: DEVICE_NAME,
  });
  // Scheduled runs go through `syncNow` of this same service, and both read one clock.
  const wiring = {
    service,
    scheduler: new SyncScheduler({ run: (trigger) => service.syncNow(trigger), now }),
  };
  wirings.set(services, wiring);
  return wiring;
}
