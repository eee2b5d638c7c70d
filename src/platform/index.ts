export { qrCamera } from './camera/qr-camera';
export type { CameraPermission } from './camera/qr-camera.types';
export { captureView } from './capture/capture-view';
export type { DrawnView } from './capture/capture-view.types';

export type { TvOutput } from './cast/tv-output';
export { type TvRoute, tvCardCopy } from './cast/tv-route';
export type { DevAccount } from './dev-account';
export { detectFormFactor, type FormFactor } from './form-factor';
export { createHostPlatform, type HostPlatform } from './host-platform';
export type { Launcher, QuickAction } from './launcher';
export { openCalendarDialog } from './nearby/calendar';
export { readApproximatePosition } from './nearby/position';
export { networkMonitor } from './network/network-monitor';
export type { PlaylistFile } from './picker/playlist-file';
export { appRestart } from './restart/restart';
export { brightnessPort } from './screen/brightness';
export type { BrightnessPort } from './screen/brightness.types';
export { keepScreenAwake } from './screen/keep-awake';
export { turnWithPhone } from './screen/rotation';
export { clipboard } from './sharing/clipboard';
export { sharing } from './sharing/sharing';
export type { PictureInPictureControl } from './video/host-video.types';
export type {
  WebPageController,
  WebPageProps,
  WebPageReport,
  WebPageRequest,
} from './web-view/web-page.types';
export { webView } from './web-view/web-view';
