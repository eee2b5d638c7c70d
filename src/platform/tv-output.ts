import type { ComponentType } from 'react';

export type TvRoute =
  | { kind: 'here'; blocked: 'mkv' | 'stream' | null }
  | { kind: 'cast'; device: string | null }
  | { kind: 'airplay' };

export type CastMetadata = { title: string; subtitle: string | null; artworkUrl: string | null };

export type CastButtonProps = { tint: string; accessibilityLabel: string };

/** Where the picture plays, and the ways to send it to a television. */
export interface TvOutput {
  /** The same object until the route changes. */
  route(): TvRoute;
  watch(callback: () => void): () => void;
  airplayPlayer(): null;
  readonly AirPlayButton: null;
  readonly CastButton: ComponentType<CastButtonProps> | null;
  stopCasting(): void;
  /** Hands over the function that tells a receiver what is playing. */
  describeWith(describe: () => CastMetadata | null): void;
}

const HERE: TvRoute = { kind: 'here', blocked: null };

/** Ivro is built without the native Google Cast module, so no host has a port. */
export function createGoogleCastPort(): null {
  return null;
}

/** Without a cast port, the picture stays here for good. */
export function createTvOutput(): TvOutput {
  return {
    route: () => HERE,
    watch: () => () => {},
    airplayPlayer: () => null,
    AirPlayButton: null,
    CastButton: null,
    stopCasting: () => {},
    describeWith: () => {},
  };
}
