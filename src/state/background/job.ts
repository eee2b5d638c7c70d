import type { Clock, Logger, Timers } from '@/core/base';
import type { PlayerController, PlayerState } from '@/core/playback';
import type { IvroServices } from '@/core/services';
import type { HostPlatform } from '@/platform';
import type { AlertOpener } from '@/state/alerts/open-alert';
import type { ImportActivity, ImportTracker } from '@/state/import-tracker';
import type { FollowedStore } from '@/state/stores/value-store';
import type { Toast } from '@/ui';

type BackgroundDeps = Pick<AlertOpener, 'play' | 'navigate'> & {
  platform: HostPlatform;
  services: IvroServices;
  player: PlayerController;
  online: FollowedStore<boolean>;
  foreground: FollowedStore<boolean>;
  version: FollowedStore<number>;
  importActivity: FollowedStore<ImportActivity | null>;
  /** The path of the page in front. */
  place: FollowedStore<string>;
  isUserBusy(): boolean;
  now: Clock;
  timers: Timers;
  /** These also run in the background, for as long as something plays. */
  playerTimers: Timers;
  logger: Logger;
  toast: Toast;
  runImport: ImportTracker['run'];
  refresh(): void;
  reloadPreferences(): Promise<void>;
  onVodAudio(): void;
};

/** Leaves the player the time to save its last position. */
export const AFTER_PLAYBACK_MS = 1500;

export type Stop = () => void;

/** Starts something that runs as long as the app does, and returns the function that ends it. */
export type Job = (deps: BackgroundDeps) => Stop;

export function stopAll(stops: readonly (Stop | undefined)[]): Stop {
  return () => {
    for (const stop of stops) stop?.();
  };
}

/** Calls `apply` with the store's value, now and at each change. */
export function follow<Value>(store: FollowedStore<Value>, apply: (value: Value) => void): Stop {
  apply(store.get());
  return store.subscribe(() => apply(store.get()));
}

export function followPlayer(player: PlayerController, apply: (state: PlayerState) => void): Stop {
  return follow({ get: player.getState, subscribe: player.subscribe }, apply);
}

export function onForeground(foreground: FollowedStore<boolean>, task: () => void): Stop {
  return foreground.subscribe(() => {
    if (foreground.get()) task();
  });
}
