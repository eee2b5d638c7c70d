import type { ComponentType } from 'react';
import type { Logger } from '@/core/base';
import type { CastPort } from '@/core/playback';

export type CastButtonProps = { tint: string; accessibilityLabel: string };

export interface HostCastPort extends CastPort {
  /** Stops listening to the receiver, which goes on playing. */
  release(): void;
}

export type GoogleCast = {
  /** Null on a host without the native module. */
  createGoogleCastPort(logger: Logger): HostCastPort | null;
  GoogleCastButton: ComponentType<CastButtonProps> | null;
};
