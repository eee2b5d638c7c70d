/*
 * Converts the objects of a panel's live, film and series lists into entries, and playlist films
 * into the same form. An object without a usable id or name gives null, which callers take as
 * "leave it out". Loosely typed fields pass through `textOf` and `numberOf`, and optional details
 * end up as texts in `extra`.
 */
import { plausibleChannelNumber } from '@/core/sources/channel-number';
import type { RawEntry } from '@/core/sources/snapshot';
import { liveLocator, movieLocator, seriesLocator } from './addresses';
import { type AnswerObject, numberOf, presentValues, textOf } from './answer-values';
import { archiveDaysOf } from './archive';
import { xtreamLiveKey, xtreamMovieKey, xtreamSeriesKey } from './keys';

/**
 * Captures the number and the extension: "/movie/u/p/5.mkv?t=1" gives 5 and "mkv", while
 * "/movie/u/p/name.mkv" does not match.
 */
const PLAYLIST_FILM = /\/movie\/[^/]+\/[^/]+\/(\d+)\.([a-z0-9]+)(?:[?#]|$)/i;

// The entries are made without a group: it comes from the category list, or from what is stored.

export function liveEntryOf(item: AnswerObject, baseUrl: string): RawEntry | null {
  const id = numberOf(item.stream_id);
  const name = textOf(item.name);
  if (id === null || name === null) return null;
  // Zero days, whether from a missing archive or a zero duration, leave `archive_days` out of
  // `extra` altogether.
  const archiveDays = archiveDaysOf(item);
  return {
    key: xtreamLiveKey(id),
    kind: 'live',
    name,
    group: null,
    locator: liveLocator(baseUrl, id),
    logoUrl: textOf(item.stream_icon),
    tvgId: textOf(item.epg_channel_id),
    tvgName: name,
    language: null,
    country: null,
    channelNumber: plausibleChannelNumber(numberOf(item.num)),
    extra: archiveDays > 0 ? { archive_days: String(archiveDays) } : {},
  };
}

/**
 * Cast and release date each have a second field to fall back on. The first goes through `textOf`,
 * so that a blank text counts as missing: a cast of "" with actors "Anne" gives "Anne". Country,
 * language and the like stay null when absent.
 */
export function movieEntryOf(item: AnswerObject, baseUrl: string): RawEntry | null {
  const id = numberOf(item.stream_id);
  const name = textOf(item.name);
  if (id === null || name === null) return null;
  return {
    key: xtreamMovieKey(id),
    kind: 'movie',
    name,
    group: null,
    locator: movieLocator(baseUrl, id, item.container_extension),
    logoUrl: textOf(item.stream_icon),
    tvgId: null,
    tvgName: name,
    language: textOf(item.language) ?? textOf(item.lang),
    country: textOf(item.country),
    channelNumber: null,
    extra: presentValues({
      added: item.added,
      rating: item.rating_5based,
      genre: item.genre,
      plot: item.plot,
      director: item.director,
      cast: textOf(item.cast) ?? item.actors,
      release: textOf(item.releasedate) ?? item.release_date,
      trailer: item.youtube_trailer,
    }),
  };
}

/**
 * The locator is made from the base address alone, so the id is stored in `extra` as well as in
 * the key. `added` takes the time of the last change, and of several backdrops the first is kept.
 */
export function seriesEntryOf(item: AnswerObject, baseUrl: string): RawEntry | null {
  const id = numberOf(item.series_id);
  const name = textOf(item.name);
  if (id === null || name === null) return null;
  return {
    key: xtreamSeriesKey(id),
    kind: 'series',
    name,
    group: null,
    locator: seriesLocator(baseUrl),
    logoUrl: textOf(item.cover),
    tvgId: null,
    tvgName: name,
    language: textOf(item.language) ?? textOf(item.lang),
    country: textOf(item.country),
    channelNumber: null,
    extra: presentValues({
      series_id: id,
      plot: item.plot,
      genre: item.genre,
      rating: item.rating_5based,
      added: item.last_modified,
      release: textOf(item.releaseDate) ?? item.release_date,
      cast: item.cast,
      director: item.director,
      backdrop: Array.isArray(item.backdrop_path) ? item.backdrop_path[0] : item.backdrop_path,
      run_time: item.episode_run_time,
      trailer: item.youtube_trailer,
    }),
  };
}

/** A film of the panel's playlist, under the key and locator that its film list would give it. */
export function movieEntryFromPlaylist(entry: RawEntry, baseUrl: string): RawEntry | null {
  const match = entry.kind === 'movie' ? PLAYLIST_FILM.exec(entry.locator) : null;
  if (!match) return null;
  // The pattern captured digits only, so this is a number, though not checked against the safe
  // integer range as `numberOf` does.
  const id = Number(match[1]);
  // Name, group and logo stay as the playlist gave them. The host is replaced by the panel's base
  // address, and film 5 gets "xt_movie_5", so both sources lead to one entry.
  return { ...entry, key: xtreamMovieKey(id), locator: movieLocator(baseUrl, id, match[2]) };
}
