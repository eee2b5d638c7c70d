export const DOWNLOAD_STATUSES = [
  'queued',
  'downloading',
  'paused',
  'completed',
  'failed',
  'expired',
] as const;

export type DownloadStatus = (typeof DOWNLOAD_STATUSES)[number];

export type DownloadFailReason = 'unavailable' | 'quota' | 'space' | 'network' | 'unplayable' | 'missing';

export type DownloadRow = {
  itemId: string;
  kind: 'movie' | 'series-episode';
  seriesId: string | null;
  season: number | null;
  episode: number | null;
  title: string;
  subtitle: string | null;
  artworkUrl: string | null;
  variantId: string;
  sourceId: string;
  locator: string;
  headers: Record<string, string> | null;
  container: string;
  fileName: string;
  status: DownloadStatus;
  bytesTotal: number | null;
  bytesDone: number;
  failReason: DownloadFailReason | null;
  attempts: number;
  /** The user keeps the file out of automatic expiry. */
  kept: boolean;
  queuedAt: number;
  completedAt: number | null;
  watchedAt: number | null;
  /** When the file is to be deleted. Null for one that stays, and until that date is set. */
  dueAt: number | null;
  /** When the warning of that deletion rings, or rang. */
  warnedAt: number | null;
  expiredAt: number | null;
  freedBytes: number | null;
  /** Noted when the title was added, since its source may go. */
  adult: boolean;
};

export type DownloadPatch = Partial<
  Omit<DownloadRow, 'itemId' | 'kind' | 'seriesId' | 'season' | 'episode' | 'title' | 'subtitle' | 'adult'>
>;
