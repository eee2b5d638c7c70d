import type { DownloadFiles, FileSink } from '@/core/downloads';

/** The downloads folder. `sink` takes the paths that `files.pathOf` returns. */
export type DownloadStorage = { files: Omit<DownloadFiles, 'saveImage'>; sink: FileSink };
