/*
 * Hands components the PicksService tied to the app's current services object, building it from
 * the platform's adapters on the first request and reusing it afterwards.
 */
import { createPicksService, type PicksService } from '@/core/picks';
import type { IvroServices } from '@/core/services';
import type { HostPlatform } from '@/platform';
import { useApp } from '@/state';

/**
 * Weak keys let a service be collected together with the services object it was built for.
 */
const picksServices = new WeakMap<IvroServices, PicksService>();

export function usePicksService(): PicksService {
  const { platform, services } = useApp();
  return picksServiceFor(platform, services);
}

function picksServiceFor({ adapters }: HostPlatform, services: IvroServices): PicksService {
  const { http, notifications, now, logger, aiPreset: preset = null } = adapters;
  const service =
    picksServices.get(services) ??
    createPicksService({
      http,
      preset,
      notifications,
      now,
      logger: logger?.child('picks'),
      secrets: services.secrets,
      kv: services.store.kv,
      // Passed as a function, so quiet hours are read when asked for, not frozen at creation.
      quietHours: () => services.alerts.quietHours(),
    });
  picksServices.set(services, service);
  return service;
}
