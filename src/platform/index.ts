export type { CastButtonProps } from './cast/google-cast.types';
export type { TvOutput } from './cast/tv-output';
export { airplayOffer, type TvRoute, tvCardCopy } from './cast/tv-route';
export type { DevAccount } from './dev-account';
export { detectFormFactor, type FormFactor, WINDOW_CHROME_TOP } from './form-factor';
export { createHostPlatform, type HostPlatform } from './host-platform';
export { networkMonitor } from './network/network-monitor';
export type { PlaylistFile } from './picker/playlist-file';
export type { PictureInPictureControl, VideoSurfaceProps } from './video/host-video.types';
