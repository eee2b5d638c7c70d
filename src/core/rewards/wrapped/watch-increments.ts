import { fold, monthKey } from '@/core/base';
import type { WatchMonthRow } from '@/core/store';
import { slotKey } from './time-slots';
import type { WatchSubject } from './watch-subject';

const ADULT_GENRES = new Set(['adulte', 'adultes', 'adult', 'xxx', 'porn', 'erotique', 'charme']);

const KIND_KEYS = { live: 'live', movie: 'movie', episode: 'series' };
const ITEM_DIMENSIONS = { live: 'channel', movie: 'movie', episode: 'series' };

export type WatchIncrement = WatchSubject & {
  /** The start of the slice, whose month and hour get all its time. */
  at: number;
  watchedMs: number;
  /** Whether the slice holds the start of the play. */
  firstPlay: boolean;
  /** Whether the match that was on hasn't been counted yet. */
  isNewMatch: boolean;
};

export function isAdultGenre(genre: string | null): boolean {
  return genre !== null && ADULT_GENRES.has(fold(genre));
}

/** What a slice of viewing adds to the monthly totals: nothing for adult content. */
export function incrementsFor(increment: WatchIncrement): WatchMonthRow[] {
  const { kind, itemId, label, match, adult, at, watchedMs, firstPlay, isNewMatch } = increment;
  if (adult || isAdultGenre(increment.genre) || (watchedMs <= 0 && !firstPlay)) return [];
  const genre = increment.genre?.trim();
  const row = (dimension: string, key: string, name: string | null = null): WatchMonthRow => ({
    month: monthKey(at),
    dimension,
    key,
    label: name,
    watchedMs: Math.max(0, Math.round(watchedMs)),
    plays: firstPlay ? 1 : 0,
  });
  return [
    row('total', 'all'),
    row('kind', KIND_KEYS[kind]),
    row(ITEM_DIMENSIONS[kind], itemId, label),
    ...(genre ? [row('genre', genre, genre)] : []),
    row('slot', slotKey(at)),
    ...(match ? [{ ...row('match', itemId, label), plays: isNewMatch ? 1 : 0 }] : []),
  ];
}
