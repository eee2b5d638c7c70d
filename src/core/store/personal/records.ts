export type FavoriteType = 'live' | 'movie' | 'series';

export type FavoriteRow = { itemType: FavoriteType; itemId: string; createdAt: number };

export type HistoryType = 'live' | 'movie' | 'series-episode';

export type WatchHistoryRow = {
  itemType: HistoryType;
  itemId: string;
  /** null when a downloaded file was played. */
  variantId: string | null;
  watchedAt: number;
};

/** From this share of its length on, a film or an episode counts as seen. */
export const DONE_RATIO = 0.97;

export type ProgressType = 'movie' | 'series-episode';

export type PlaybackProgress = {
  itemType: ProgressType;
  itemId: string;
  positionMs: number;
  durationMs: number | null;
  updatedAt: number;
};

export type AttemptOutcome = { ok: boolean; startupMs: number | null; at: number };

export const INTEREST_KINDS = ['team', 'competition', 'show', 'keyword', 'genre'] as const;
export type InterestKind = (typeof INTEREST_KINDS)[number];

export type Interest = {
  id: string;
  kind: InterestKind;
  label: string;
  terms: string[];
  notify: boolean;
  adult: boolean;
  createdAt: number;
};

export type WatchLogRow = {
  channelId: string;
  startedAt: number;
  /** null while the viewing is open. */
  durationMs: number | null;
  category: string | null;
};

export type WatchMonthRow = {
  /** "2026-03" */
  month: string;
  dimension: string;
  key: string;
  label: string | null;
  watchedMs: number;
  plays: number;
};

export type WatchTotal = Omit<WatchMonthRow, 'month' | 'label'>;
