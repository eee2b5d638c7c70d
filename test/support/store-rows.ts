/*
 * Builds complete rows and filters for store tests, so that a test spells out just the fields it
 * cares about. The builders start from plain defaults and spread `fields` last, so a given field
 * wins, ids and keys included. The default canonical keys agree: `entryRow('x')` and
 * `channelRow('x')` both carry 'ch:x'.
 */
import type {
  ChannelFilter,
  ChannelRow,
  DownloadRow,
  EntryRow,
  NewSource,
  Program,
  VodFilter,
  VodRow,
} from '@/core/store';

export const ANY_CHANNEL: ChannelFilter = { languages: null, includeAdult: true };

/** What the default preferences give. */
export const FRENCH_WORKS: VodFilter = {
  preferredLanguages: ['fr'],
  hideOtherLanguages: true,
  includeVostfr: true,
  includeAdult: false,
  audioVersionOrder: ['VFF', 'VF', 'VFQ', 'MULTI', 'VOSTFR', 'VO'],
  showUntagged: false,
};

/**
 * Differs from `FRENCH_WORKS` in two fields: French stays the preferred language and
 * `showUntagged` stays false. Both share the same arrays, since a spread copies one level deep.
 */
export const ANY_WORK: VodFilter = { ...FRENCH_WORKS, hideOtherLanguages: false, includeAdult: true };

export function newSource(id: string, fields: Partial<NewSource> = {}): NewSource {
  return {
    id,
    name: id,
    type: 'm3u-url',
    displayLocation: 'tv.example',
    secretRef: `ivro.source.${id}`,
    epgDisplayUrl: null,
    priority: 0,
    createdAt: 0,
    ...fields,
  };
}

/** A live entry of the source "a" for the channel of the same name. Its hash follows its fields. */
export function entryRow(entryKey: string, fields: Partial<EntryRow> = {}): EntryRow {
  // With no fields the hash is '{}', whatever the key; with `{ backup: true }` it is
  // '{"backup":true}'. A changed field thus changes the hash without the test setting one.
  return {
    sourceId: 'a',
    entryKey,
    kind: 'live',
    canonicalKey: `ch:${entryKey}`,
    rawName: entryKey,
    rawGroup: null,
    displayName: entryKey,
    known: false,
    locator: `http://tv.example/${entryKey}.ts`,
    logoUrl: null,
    tvgId: null,
    channelNumber: null,
    language: 'und',
    languageConfidence: 0,
    languageStatus: 'unknown',
    country: null,
    category: 'autres',
    categoryConfidence: 0,
    quality: null,
    codec: null,
    audioVersion: null,
    backup: false,
    adult: false,
    popularity: 1000,
    year: null,
    season: null,
    episode: null,
    headers: null,
    meta: null,
    contentHash: fields.contentHash ?? JSON.stringify(fields),
    ...fields,
  };
}

export function channelRow(id: string, fields: Partial<ChannelRow> = {}): ChannelRow {
  return {
    id,
    canonicalKey: `ch:${id}`,
    name: id,
    logoUrl: null,
    category: 'autres',
    language: 'fr',
    country: null,
    number: null,
    tvgIds: [],
    variantCount: 1,
    popularity: 1000,
    adult: false,
    searchText: id,
    ...fields,
  };
}

/**
 * The default key has the prefix of films, so a series needs its own `canonicalKey` in `fields`,
 * like the 'sr:' keys in `SyncDevice.open`.
 */
export function vodRow(id: string, fields: Partial<VodRow> = {}): VodRow {
  return {
    id,
    canonicalKey: `mv:${id}`,
    title: id,
    year: null,
    posterUrl: null,
    backdropUrl: null,
    plot: null,
    credits: null,
    language: 'und',
    languageConfidence: 0,
    audioVersions: [],
    audioLanguages: [],
    genres: [],
    rating: null,
    durationMs: null,
    addedAt: null,
    seasonCount: null,
    episodeCount: null,
    variantCount: 1,
    adult: false,
    searchText: id,
    ...fields,
  };
}

/**
 * `fields` can replace `start` and `end` too, so a caller may pass a default end and let the
 * programme's own win. The title of `program('a', 5, 9)` is 'a@5'.
 */
export function program(
  epgChannelId: string,
  start: number,
  end: number,
  fields: Partial<Program> = {},
): Program {
  return {
    epgChannelId,
    start,
    end,
    title: `${epgChannelId}@${start}`,
    description: null,
    category: null,
    ...fields,
  };
}

/**
 * Waiting in the queue with nothing received yet. Its total is over the 4,294,967,295 that 32 bits
 * can hold, so a size cut to 32 bits would show.
 */
export const DOWNLOAD_ROW: DownloadRow = {
  itemId: 'a',
  kind: 'series-episode',
  seriesId: 's',
  season: 1,
  episode: 2,
  title: 'Titre',
  subtitle: 'S1 É2',
  artworkUrl: null,
  variantId: 'v',
  sourceId: 'src',
  locator: 'http://tv.example/1.mp4',
  headers: { Referer: 'r' },
  container: 'mp4',
  fileName: 'a.mp4',
  status: 'queued',
  bytesTotal: 5_000_000_000,
  bytesDone: 0,
  failReason: null,
  attempts: 0,
  kept: false,
  queuedAt: 1,
  completedAt: null,
  watchedAt: null,
  expiredAt: null,
  dueAt: null,
  warnedAt: null,
  freedBytes: null,
  adult: true,
};
