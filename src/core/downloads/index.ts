export type {
  DownloadAdapters,
  DownloadFiles,
  FileSink,
  NetworkKind,
  NetworkMonitor,
} from './download-adapters';
export { DownloadService, type DownloadServiceDeps } from './download-service';
export type { DownloadEvent } from './download-state';

export type { EnqueueResult } from './intake';
export { type EpisodeRef, heldKey, nextEpisodesToDownload } from './next-episodes';

export {
  DOWNLOAD_SETTINGS_DEFAULT,
  type DownloadPolicy,
  EXPIRY_DAY_CHOICES,
  GB,
  QUOTA_CHOICES_GB,
} from './policy';
export type { DownloadHold } from './queue-rules';
export { effectiveQuota } from './space';
export { createStreamingTransport } from './streaming-transport';

export { failureLine, formatBytes, holdLine, progressLine } from './texts';
export type { DownloadsView, DownloadViewItem } from './view';
export { downloadTargetOf } from './warning-plan';
