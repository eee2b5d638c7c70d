import { createVideoPlayer, isPictureInPictureSupported, VideoView } from 'expo-video';
import { createRef } from 'react';
import { AppState } from 'react-native';
import { systemClock, systemTimers } from '@/core/base';
import type { CreateHostVideo, VideoSurfaceProps } from './host-video.types';
import { SystemVideoEngine } from './system-video-engine';
import { WakefulTimers } from './wakeful-timers';

// The app takes a moment to come to the front.
const RETURN_MS = 1000;

export const createHostVideo: CreateHostVideo = (logger) => {
  const engine = new SystemVideoEngine(createVideoPlayer(null), logger);
  const view = createRef<VideoView>();
  const playerTimers = new WakefulTimers(systemTimers, systemClock);
  engine.player.addListener('timeUpdate', () => playerTimers.tick());

  // biome-ignore lint/correctness/noComponentHookFactories: made once for each engine, never while rendering
  function VideoSurface({ style, isPlaying = false, onWindowClosed }: VideoSurfaceProps) {
    // The window leaves in the same way when it is closed and when it grows back into the app.
    const onWindowGone = () =>
      playerTimers.after(RETURN_MS, () => {
        if (AppState.currentState !== 'active') onWindowClosed?.();
      });
    return (
      <VideoView
        ref={view}
        style={style}
        player={engine.player}
        contentFit="contain"
        nativeControls={false}
        allowsPictureInPicture
        startsPictureInPictureAutomatically={isPlaying}
        onPictureInPictureStop={onWindowGone}
      />
    );
  }

  return {
    engine,
    playerTimers,
    VideoSurface,
    pictureInPicture: {
      supported: isPictureInPictureSupported,
      enter() {
        view.current?.startPictureInPicture().catch((error) => logger.debug('pip_refused', { error }));
      },
    },
    release: () => engine.release(),
  };
};
