import type { DownloadFiles, FileSink } from '@/core/downloads';

/** The downloads folder. `sink` takes the paths that `files.pathOf` gives. */
export type DownloadStorage = { files: Omit<DownloadFiles, 'saveImage'>; sink: FileSink };
