import type { Logger, Timers } from '@/core/base';
import type { PlayerController } from '@/core/playback';
import type { IvroServices } from '@/core/services';
import type { FollowedStore } from '@/state/stores/value-store';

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
