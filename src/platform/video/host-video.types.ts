import type { ComponentType } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { Logger, Timers } from '@/core/base';
import type { PlayerEngine } from '@/core/playback';

export type VideoSurfaceProps = {
  style?: StyleProp<ViewStyle>;
  /**
   * Only while this is true does leaving the app open picture in picture; by default, the view opens it even
   * when empty.
   */
  isPlaying?: boolean;
  /** The user closed the floating window rather than return to the app. */
  onWindowClosed?: () => void;
};

export interface PictureInPictureControl {
  supported(): boolean;
  /** A refusal is ignored. */
  enter(): void;
}

type HostVideo = {
  engine: PlayerEngine;
  playerTimers?: Timers;
  VideoSurface: ComponentType<VideoSurfaceProps>;
  pictureInPicture: PictureInPictureControl;
  /** Disposes of the engine. Safe to call twice. */
  release(): void;
};

export type CreateHostVideo = (logger: Logger) => HostVideo;
