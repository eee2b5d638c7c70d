import { DAY_MS, type Logger } from '@/core/base';
import type { DownloadRow, Store } from '@/core/store';
import type { DownloadFiles } from './download-adapters';
import { dueForDeletion, watchedAtFrom } from './expiry';
import { removeFile } from './folder';

const EXPIRED_KEPT_MS = 30 * DAY_MS;

export type SweepResult = { expired: number; freedBytes: number };

type Sweep = {
  store: Pick<Store, 'downloads'>;
  files: DownloadFiles;
  rows: readonly DownloadRow[];
  now: number;
  playingId: string | null;
  logger?: Logger;
};

/** Records which files were watched to the end, and returns whether a row changed. */
export async function learnViewing(
  { downloads, history }: Pick<Store, 'downloads' | 'history'>,
  rows: readonly DownloadRow[],
): Promise<boolean> {
  let hasChanged = false;
  for (const row of rows.filter(({ status }) => status === 'completed')) {
    const progress = await history.progress(row.kind, row.itemId);
    // Whoever downloads a film they have seen wants to see it again.
    if (!progress || progress.updatedAt <= (row.completedAt ?? 0)) continue;
    const watchedAt = watchedAtFrom(progress, row.watchedAt);
    if (watchedAt === undefined || watchedAt === row.watchedAt) continue;
    await downloads.update(row.itemId, { watchedAt });
    hasChanged = true;
  }
  return hasChanged;
}

/** A file that can't be deleted keeps its row as it is, for the next sweep. The artwork stays with the row. */
export async function deleteExpired(sweep: Sweep): Promise<SweepResult> {
  const { store, files, rows, now, playingId, logger } = sweep;
  const result = { expired: 0, freedBytes: 0 };
  for (const { itemId, fileName, bytesDone } of dueForDeletion(rows, now, playingId)) {
    // The row goes first: if the app is killed in between, the next start deletes the file of an expired row.
    const freed = { status: 'expired', expiredAt: now, freedBytes: bytesDone, bytesDone: 0 } as const;
    await store.downloads.update(itemId, freed);
    if (!(await removeFile(files, fileName, logger))) {
      const restored = { status: 'completed', expiredAt: null, freedBytes: null, bytesDone } as const;
      await store.downloads.update(itemId, restored);
      continue;
    }
    result.expired++;
    result.freedBytes += bytesDone;
  }
  const forgotten = rows.filter(
    ({ status, expiredAt }) =>
      status === 'expired' && expiredAt !== null && expiredAt + EXPIRED_KEPT_MS < now,
  );
  await store.downloads.remove(forgotten.map(({ itemId }) => itemId));
  return result;
}
