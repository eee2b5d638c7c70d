import type { Logger, Timers } from '@/core/base';
import { bindPlayerMemory, type PlayerController } from '@/core/playback';
import type { IvroServices } from '@/core/services';
import { holdsConnection } from '@/state/playback/holds-connection';
import type { FollowedStore } from '@/state/stores/value-store';

const ADULT_EXPIRY_CHECK_MS = 5000;

export type BackgroundDeps = {
  services: IvroServices;
  player: PlayerController;
  online: FollowedStore<boolean>;
  foreground: FollowedStore<boolean>;
  timers: Timers;
  logger: Logger;
  refresh(): void;
  onVodAudio(): void;
};

type Stop = () => void;

/** Starts what runs for as long as the app does, and answers the function that ends it all. */
export function startBackgroundWork(deps: BackgroundDeps): Stop {
  const { services, player, timers, refresh, onVodAudio } = deps;
  const stops = [
    bindPlayerMemory(player, services.store.kv),
    retryWhenOnline(deps),
    reportConnectionUse(deps),
    reportForeground(deps),
    services.importer.onVodAudio?.(onVodAudio),
    catchUpLibrary(deps),
    timers.every(ADULT_EXPIRY_CHECK_MS, () => {
      if (services.adult.consumeExpired()) refresh();
    }),
  ];
  return () => {
    for (const stop of stops) stop?.();
  };
}

function retryWhenOnline({ player, online }: BackgroundDeps): Stop {
  return follow(online, (isOnline) => {
    if (isOnline && player.getState().liveRetry) void player.retry({ keepPause: true });
  });
}

function reportForeground({ services, foreground }: BackgroundDeps): Stop {
  return follow(foreground, (isActive) => services.importer.setAppActive?.(isActive));
}

/** Many providers allow a single connection: examining files must not take it from the viewer. */
function reportConnectionUse({ services: { importer, downloads }, player }: BackgroundDeps): Stop {
  const report = () => {
    const isDownloading = (downloads?.getView().activeId ?? null) !== null;
    importer.setPlaybackActive?.(holdsConnection(player.getState()) || isDownloading);
  };
  report();
  const stopFollowingPlayer = player.subscribe(report);
  const stopFollowingDownloads = downloads?.subscribe(report);
  return () => {
    stopFollowingPlayer();
    stopFollowingDownloads?.();
    importer.setPlaybackActive?.(false);
  };
}

/** Finishes what a killed run left half done, then applies rules that are newer than the stored rows. */
function catchUpLibrary({ services: { importer }, refresh, logger }: BackgroundDeps): Stop {
  let isStopped = false;

  async function catchUp(): Promise<void> {
    const wasRepaired = await importer.finishInterruptedWork();
    if (isStopped) return;
    if (wasRepaired) refresh();
    const reclassified = await importer.reindexVodClassification();
    if (isStopped) return;
    if (reclassified > 0) refresh();
    importer.kickVodAudioQueue?.();
  }

  catchUp().catch((error: unknown) => logger.warn('library_not_caught_up', { error }));
  return () => {
    isStopped = true;
  };
}

function follow<Value>(store: FollowedStore<Value>, apply: (value: Value) => void): Stop {
  apply(store.get());
  return store.subscribe(() => apply(store.get()));
}
