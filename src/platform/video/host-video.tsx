import { createVideoPlayer, isPictureInPictureSupported, VideoView } from 'expo-video';
import { createRef } from 'react';
import { systemClock, systemTimers } from '@/core/base';
import type { CreateHostVideo, VideoSurfaceProps } from './host-video.types';
import { SystemVideoEngine } from './system-video-engine';
import { WakefulTimers } from './wakeful-timers';

export const createHostVideo: CreateHostVideo = (logger) => {
  const engine = new SystemVideoEngine(createVideoPlayer(null), logger);
  const view = createRef<VideoView>();
  const playerTimers = new WakefulTimers(systemTimers, systemClock);
  engine.player.addListener('timeUpdate', () => playerTimers.tick());

  // biome-ignore lint/correctness/noComponentHookFactories: made once for each engine, never while rendering
  function VideoSurface({ style, isPlaying = false }: VideoSurfaceProps) {
    return (
      <VideoView
        ref={view}
        style={style}
        player={engine.player}
        contentFit="contain"
        nativeControls={false}
        allowsPictureInPicture
        startsPictureInPictureAutomatically={isPlaying}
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
