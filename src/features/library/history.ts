/*
 * Turns the channel and video histories into one list of rows, the newest first, and words the
 * line under a video row. Episodes are grouped by series before the merge, so a series takes its
 * place by its newest episode.
 */
import { dottedLine, WEEK_MS } from '@/core/base';
import type { ChannelHistoryEntry } from '@/core/library';
import type { Poster, VodHistoryEntry } from '@/core/vod';

/** The season and episode are the newest watched; `episodes` holds the time of each, the newest first. */
type SeriesRow = { kind: 'series'; season: number; episode: number; episodes: number[] };

export type VodHistoryRow = { poster: Poster; watchedAt: number } & ({ kind: 'movie' } | SeriesRow);

export type HistoryRow = VodHistoryRow | ({ kind: 'channel' } & ChannelHistoryEntry);

export function mergeHistory(
  channels: readonly ChannelHistoryEntry[],
  vod: readonly VodHistoryEntry[],
): HistoryRow[] {
  const channelRows = channels.map((entry): HistoryRow => ({ kind: 'channel', ...entry }));
  return [...channelRows, ...groupVodHistory(vod)].sort(newestFirst);
}

/** One row for each film, and one for all the episodes of a series. */
export function groupVodHistory(entries: readonly VodHistoryEntry[]): VodHistoryRow[] {
  const rows: VodHistoryRow[] = [];
  const timesBySeries = new Map<string, number[]>();
  // The order matters: the first entry met for a series supplies its season, episode and time, and
  // later ones add only their time. The copy is needed because `sort` changes its array in place.
  for (const entry of [...entries].sort(newestFirst)) {
    const known = timesBySeries.get(entry.poster.id);
    if (entry.kind === 'movie') rows.push(entry);
    else if (known) known.push(entry.watchedAt);
    else {
      const episodes = [entry.watchedAt];
      // The map and the row share this array, so times pushed later also reach the row.
      timesBySeries.set(entry.poster.id, episodes);
      rows.push({ ...entry, kind: 'series', episodes });
    }
  }
  return rows;
}

export function historyLine(row: VodHistoryRow, now: number): string {
  if (row.kind === 'movie') return dottedLine('Film', row.poster.meta);
  const { season, episode, episodes } = row;
  // An episode exactly a week old no longer counts. Episodes watched 1, 2, 3 and 20 days ago give
  // 3 this week; 1 and 7 days ago give only 1, so the line falls back to the total of 2.
  const thisWeek = episodes.filter((at) => now - at < WEEK_MS).length;
  if (thisWeek > 1) return `${thisWeek} épisodes cette semaine · S${season} É${episode}`;
  if (episodes.length > 1) return `${episodes.length} épisodes · S${season} É${episode}`;
  return `S${season} · É${episode}`;
}

function newestFirst(a: { watchedAt: number }, b: { watchedAt: number }): number {
  return b.watchedAt - a.watchedAt;
}
