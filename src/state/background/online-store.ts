import type { NetworkKind, NetworkMonitor } from '@/core/downloads';
import { createValueStore, type FollowedStore } from '@/state/stores/value-store';

/** Queries the device once for all subscribers, starting with the first. An unknown state counts as online. */
export function createOnlineStore(monitor: NetworkMonitor): FollowedStore<boolean> {
  const { get, set, subscribe } = createValueStore(true);
  let isWatching = false;
  let hasHeard = false;

  function hear(kind: NetworkKind): void {
    hasHeard = true;
    set(kind !== 'offline');
  }

  function watch(): void {
    isWatching = true;
    monitor.watch(hear);
    monitor.current().then(
      // A change reported meanwhile is newer than this result.
      (kind) => hasHeard || hear(kind),
      () => hasHeard || hear('unknown'),
    );
  }

  return {
    get,
    subscribe(listener) {
      if (!isWatching) watch();
      return subscribe(listener);
    },
  };
}
