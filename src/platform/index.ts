export type { DevAccount } from './dev-account';
export { detectFormFactor, type FormFactor, WINDOW_CHROME_TOP } from './form-factor';
export { createHostPlatform, type HostPlatform } from './host-platform';
export { networkMonitor } from './network/network-monitor';
export type { PlaylistFile } from './picker/playlist-file';
export type { CastButtonProps, CastMetadata, TvOutput, TvRoute } from './tv-output';
export type { PictureInPictureControl, VideoSurfaceProps } from './video/host-video.types';
