export { DownloadButton, EpisodeDownload } from './adding/DownloadButton';
export { type StartDownload, useDownloadFlow } from './adding/useDownloadFlow';
export { StorageBar } from './StorageBar';
export { DownloadsScreen } from './screen/DownloadsScreen';
export { spaceLine, usedShare } from './screen/list-rules';
export { useDownloads, useDownloadsSupported, useIsDownloaded } from './useDownloads';
