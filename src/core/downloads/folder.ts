/*
 * Compares the download rows with the files on the device at a moment when no transfer runs: rows
 * are corrected from the file sizes first, then files that no row accounts for are removed. A
 * failed removal is logged and doesn't stop the rest.
 */
import type { Logger } from '@/core/base';
import type { DownloadPatch, DownloadRow, DownloadsRepository } from '@/core/store';
import type { DownloadFiles } from './download-adapters';
import { artworkFileName } from './file-names';

/** Brings the rows and the folder back into agreement, and returns the names of the saved artworks. */
export async function reconcileFiles(
  downloads: DownloadsRepository,
  files: DownloadFiles,
  rows: readonly DownloadRow[],
  logger?: Logger,
): Promise<Set<string>> {
  const names = await files.list();
  for (const row of rows) {
    const size = await files.size(row.fileName);
    // A missing file counts as 0 bytes, which turns a completed row into a failed one.
    if (row.status !== 'expired') await downloads.update(row.itemId, patchForSize(row, size ?? 0));
    else if (size !== null) await removeFile(files, row.fileName, logger);
  }
  const media = new Set(rows.map(({ fileName }) => fileName));
  const artworks = new Set(rows.map(({ itemId }) => artworkFileName(itemId)));
  for (const name of names) {
    if (!media.has(name) && !artworks.has(name)) await removeFile(files, name, logger);
  }
  return new Set(names.filter((name) => artworks.has(name)));
}

/** Never rejects: returns whether the file is gone. */
export async function removeFile(files: DownloadFiles, name: string, logger?: Logger): Promise<boolean> {
  try {
    await files.remove(name);
    return true;
  } catch (error) {
    logger?.warn('file_not_removed', { name, error });
    return false;
  }
}

function patchForSize({ status, bytesDone }: DownloadRow, size: number): DownloadPatch {
  // `pickNext` starts nothing while a row is `downloading`, so one left in that status would block
  // the queue. With 500 bytes noted and 800 on disk, it is queued again at 800.
  if (status === 'downloading') return { status: 'queued', bytesDone: size };
  if (status === 'completed' && size === 0) return { status: 'failed', failReason: 'missing', bytesDone: 0 };
  return size === bytesDone ? {} : { bytesDone: size };
}
