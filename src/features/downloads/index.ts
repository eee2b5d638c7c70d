export { type DownloadItemState, downloadButtonLook, NO_DOWNLOAD } from './item-state';
export { useDownloads, useDownloadsSupported, useIsDownloaded, useItemDownload } from './useDownloads';
