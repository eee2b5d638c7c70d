import type { ComponentType } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { Logger, Timers } from '@/core/base';
import type { PlayerEngine } from '@/core/playback';

export type VideoSurfaceProps = {
  style?: StyleProp<ViewStyle>;
  /** Only then does leaving the app open picture in picture; left to itself, the view opens it even empty. */
  isPlaying?: boolean;
};

export interface PictureInPictureControl {
  supported(): boolean;
  /** A refusal is ignored. */
  enter(): void;
}

export type HostVideo = {
  engine: PlayerEngine;
  playerTimers?: Timers;
  VideoSurface: ComponentType<VideoSurfaceProps>;
  pictureInPicture: PictureInPictureControl;
  /** Ends the engine's life. Harmless a second time. */
  release(): void;
};

export type CreateHostVideo = (logger: Logger) => HostVideo;
