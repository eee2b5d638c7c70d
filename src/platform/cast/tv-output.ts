import type { ComponentType } from 'react';
import { Emitter, isSameJson } from '@/core/base';
import { type CastingEngine, type CastMetadata, NO_CAST_ROUTE } from '@/core/playback';
import type { CastButtonProps } from './google-cast.types';
import { type TvRoute, tvRoute } from './tv-route';

/** Where the picture plays, and the ways to send it to a television. */
export interface TvOutput {
  /** The same object until the route changes. */
  route(): TvRoute;
  watch(callback: () => void): () => void;
  airplayPlayer(): null;
  readonly AirPlayButton: null;
  readonly CastButton: ComponentType<CastButtonProps> | null;
  stopCasting(): void;
  /** Registers the function that tells a receiver what is playing. */
  describeWith(describe: () => CastMetadata | null): void;
}

type TvOutputDeps = { casting?: CastingEngine | null; CastButton?: TvOutput['CastButton'] };

/** Without a casting engine, the picture stays here for good. */
export function createTvOutput({ casting, CastButton }: TvOutputDeps = {}): TvOutput {
  const changes = new Emitter();
  const readRoute = () => tvRoute(casting?.route() ?? NO_CAST_ROUTE, false);
  let route = readRoute();
  casting?.watchRoute(() => {
    const next = readRoute();
    if (isSameJson(next, route)) return;
    route = next;
    changes.emit();
  });
  return {
    route: () => route,
    watch: (callback) => changes.subscribe(callback),
    airplayPlayer: () => null,
    AirPlayButton: null,
    CastButton: (casting && CastButton) ?? null,
    stopCasting: () => casting?.stopCasting(),
    describeWith: (describe) => casting?.describeWith(describe),
  };
}
