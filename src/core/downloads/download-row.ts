import type { PlayRequest } from '@/core/base';
import type { DownloadPatch, DownloadRow } from '@/core/store';
import { downloadFileName } from './file-names';
import type { EpisodeRef } from './next-episodes';
import type { DownloadChoice } from './variant-choice';

export type SeriesPlace = EpisodeRef & { seriesId: string };

type NewDownload = {
  request: PlayRequest;
  choice: DownloadChoice;
  series: SeriesPlace | null;
  adult: boolean;
  now: number;
};

export function newDownloadRow({ request: { item }, choice, series, adult, now }: NewDownload): DownloadRow {
  return {
    itemId: item.id,
    kind: item.kind === 'movie' ? 'movie' : 'series-episode',
    seriesId: series?.seriesId ?? null,
    season: series?.season ?? null,
    episode: series?.episode ?? null,
    title: item.title,
    subtitle: item.subtitle,
    artworkUrl: item.artworkUrl,
    ...versionFields(item.id, choice, now),
    kept: false,
    adult,
    ...freshlyQueued(now),
  };
}

/** Which file the row downloads, and where it goes. */
export function versionFields(
  itemId: string,
  { variant, container, extension }: DownloadChoice,
  now: number,
) {
  return {
    variantId: variant.id,
    sourceId: variant.sourceId,
    locator: variant.locator,
    headers: variant.headers && { ...variant.headers },
    container,
    fileName: downloadFileName(itemId, now, extension),
  } satisfies DownloadPatch;
}

/** The fields of a row that starts from scratch, at the end of the queue. */
export function freshlyQueued(now: number) {
  return {
    status: 'queued',
    bytesTotal: null,
    bytesDone: 0,
    failReason: null,
    attempts: 0,
    queuedAt: now,
    completedAt: null,
    watchedAt: null,
    dueAt: null,
    warnedAt: null,
    expiredAt: null,
    freedBytes: null,
  } satisfies DownloadPatch;
}

/** Still to be downloaded, even if paused. */
export function isPending({ status }: DownloadRow): boolean {
  return status === 'queued' || status === 'downloading' || status === 'paused';
}

/** Downloaded or pending: asking for the title again adds nothing. */
export function isHeld(row: DownloadRow): boolean {
  return isPending(row) || row.status === 'completed';
}

/** An adult title is neither listed nor named while the lock is closed. */
export function isShown({ adult }: DownloadRow, adultUnlocked: boolean): boolean {
  return adultUnlocked || !adult;
}
