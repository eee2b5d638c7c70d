/*
 * The fixed abilities that `IosEngine` reports, whichever player is active.
 */
import type { EngineCapabilities } from '@/core/playback';

export const IOS_CAPABILITIES: EngineCapabilities = {
  containers: ['mpegts', 'hls', 'mp4', 'mkv'],
  hevc: true,
  pictureInPicture: true,
  customHeaders: true,
};
