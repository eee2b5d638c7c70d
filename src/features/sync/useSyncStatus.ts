/*
 * Subscribes a component to the service's status and renders it again when that changes.
 */
import { useCallback, useSyncExternalStore } from 'react';
import type { SyncService, SyncStatus } from '@/core/sync';

export function useSyncStatus(service: SyncService): SyncStatus {
  // Kept stable for a given service, since React subscribes anew whenever this function changes.
  const subscribe = useCallback((onChange: () => void) => service.subscribe(onChange), [service]);
  // React compares snapshots by identity, so status must return the same object until something
  // changes.
  return useSyncExternalStore(subscribe, () => service.status());
}
