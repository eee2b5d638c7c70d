import { View } from 'react-native';
import type { CreateHostVideo, VideoSurfaceProps } from './host-video.types';
import { HtmlVideoEngine } from './html-video-engine.web';

const FILL = { position: 'absolute', inset: 0, width: '100%', height: '100%' } as const;

export const createHostVideo: CreateHostVideo = (logger) => {
  const video = document.createElement('video');
  video.playsInline = true;
  Object.assign(video.style, FILL, { objectFit: 'contain' });
  const engine = new HtmlVideoEngine(video);

  // In Safari, sound may only start soon after a tap, or in an element that a tap has loaded.
  const loadEmpty = () => video.networkState === video.NETWORK_EMPTY && video.load();
  document.addEventListener('click', loadEmpty, { capture: true, once: true });

  // The element belongs to the engine, which plays whether or not a surface shows it.
  const adoptVideo = (frame: HTMLDivElement | null) => frame?.append(video);

  // biome-ignore lint/correctness/noComponentHookFactories: made once for each engine, never while rendering
  function VideoSurface({ style }: VideoSurfaceProps) {
    return (
      <View style={style}>
        <div ref={adoptVideo} style={{ ...FILL, pointerEvents: 'none' }} />
      </View>
    );
  }

  return {
    engine,
    VideoSurface,
    pictureInPicture: {
      supported: () => engine.capabilities().pictureInPicture,
      enter() {
        video.requestPictureInPicture?.().catch((error) => logger.debug('pip_refused', { error }));
      },
    },
    release: () => engine.stop(),
  };
};
