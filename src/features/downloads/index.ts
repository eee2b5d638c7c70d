export { DownloadButton, EpisodeDownload } from './adding/DownloadButton';
export { type StartDownload, useDownloadFlow } from './adding/useDownloadFlow';
export { DownloadsScreen } from './screen/DownloadsScreen';
export { spaceLine } from './screen/list-rules';
export { useDownloads, useDownloadsSupported, useIsDownloaded } from './useDownloads';
