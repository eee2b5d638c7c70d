/*
 * Turns one raw entry into its normalized form. `readEntry` parses the name, and a null title from
 * it marks a live channel, which steers most later choices. Language and category are then decided
 * from the name, the group readings and, for channels, the table of known ones. The language must
 * come before the key, since a channel's key contains it, and the category before the adult flag.
 */
import type { RawEntry } from '@/core/sources';
import { classifyCategory } from './classification/category';
import { mergeGenres } from './classification/genres';
import { detectLanguage, type GroupMajority } from './classification/language';
import { countryOf, isAfricaMarker } from './names/countries';
import { withoutVariantSuffix } from './names/guide-id';
import { knownChannelOfKey, regionalFrance3 } from './names/known-channels';
import { FRANCE_3_EDITION_PREFIX, type ParsedName, parseName } from './names/parse-name';
import type { NormalizedEntry } from './normalized-entry';
import type { SharedReadings } from './shared-readings';
import { withoutEpisodeTitle } from './titles/episode-number';
import { readVodMeta, releaseYear } from './titles/vod-meta';
import { parseEpisodeTitle, parseVodTitle, type VodTitle } from './titles/vod-title';

/**
 * `title` is null for live entries only; `episode` is set only when a series episode's number
 * could be read.
 */
type EntryReading = { name: ParsedName; title: VodTitle | null; episode: NormalizedEntry['episode'] };

const UNRANKED_POPULARITY = 1000;
const LETTER = /\p{L}/u;
const GUIDE_ID_COUNTRY = /\.[a-z]{2}$/i;

export function classifyEntry(
  raw: RawEntry,
  readings: SharedReadings,
  groupMajority: GroupMajority | null,
): NormalizedEntry {
  const { name, title, episode } = readEntry(raw, readings);
  const isChannel = title === null;
  const group = readings.group(raw.group ?? '');
  // Null for channels, which also leaves their `meta` null and keeps the group's adult flag from
  // applying to them.
  const genre = isChannel ? null : readings.genre(raw.extra.genre ?? '');
  // Films and series skip the lookup, so one that shares a channel's name doesn't take over its
  // language, category or popularity.
  const known = isChannel ? knownChannelOfKey(name.key) : null;
  const displayName = title?.title ?? name.displayName;
  // A year in the title outranks the release year in the metadata.
  const year = isChannel ? name.year : (title.year ?? releaseYear(raw.extra));

  const language = detectLanguage(
    {
      name: withTitleLanguage(name, title?.language),
      group: group.parsed,
      tvgLanguage: raw.language,
      tvgCountry: raw.country,
      tvgId: raw.tvgId,
      knownLanguage: known?.language ?? null,
      groupMajority,
    },
    group.languageSignals,
  );
  const category = classifyCategory(
    {
      name: displayName,
      groupWords: group.parsed?.words ?? null,
      knownCategory: known?.category ?? null,
      isRegionalVariant:
        (isChannel && regionalFrance3(name.key) !== null) || displayName.startsWith(FRANCE_3_EDITION_PREFIX),
      isAfrican: isChannel && (group.isAfrican || isAfricaMarker(name.prefix?.token)),
      // One episode called "Porno Star" doesn't make the whole series adult.
      rawName: episode ? withoutEpisodeTitle(raw.name) : raw.name,
      isFilm: raw.kind === 'movie',
    },
    group.categorySignal,
  );

  // The first known country wins: the name's suffix, then its prefix, then the group's prefix.
  // These read the original `name`, so a language taken from the title plays no part.
  return {
    entryKey: raw.key,
    kind: raw.kind,
    raw,
    name,
    displayName,
    canonicalKey: isChannel ? channelKey(language.language, name) : workKey(raw, title, year),
    language,
    category,
    country:
      countryOf(name.suffixLanguage?.info) ??
      countryOf(name.prefix?.info) ??
      countryOf(group.parsed?.prefix?.info),
    quality: title?.quality ?? name.quality,
    codec: name.codec,
    audioVersion: title?.audioVersion ?? name.audioVersion ?? group.parsed?.audioVersion ?? null,
    backup: name.backup,
    adult: category.category === 'adultes' || (genre !== null && (group.adult || genre.adult)),
    popularity: known?.popularity ?? UNRANKED_POPULARITY,
    episode,
    year,
    meta: genre && readVodMeta(raw.extra, mergeGenres([group.genres, genre.genres])),
  };
}

/**
 * Channels of the same name in different languages get different keys, and "und" counts as a
 * language of its own.
 */
export function channelKey(language: string, name: ParsedName): string {
  return `ch:${language}:${name.key}`;
}

/** A remake is another film, while a series runs over several years. */
function workKey({ kind }: RawEntry, { key }: VodTitle, year: number | null): string {
  if (kind !== 'movie') return `sr:${key}`;
  // A film without a year shares no key with a dated one: "mv:X" and "mv:X:1990" stay apart.
  return year === null ? `mv:${key}` : `mv:${key}:${year}`;
}

function readEntry(raw: RawEntry, readings: SharedReadings): EntryReading {
  // `||` rather than `??`, so that an empty name also falls back to the guide name.
  const text = raw.name || raw.tvgName || '';
  if (raw.kind === 'live') {
    return { name: withLetters(parseName(text), raw), title: null, episode: null };
  }
  const parsed = parseName(text, 'title');
  const name = withLetters(parsed, raw);
  const numbered =
    raw.kind === 'series-episode' ? parseEpisodeTitle(raw.name, parsed, readings.series) : null;
  // An episode whose number can't be read is still treated as a title, with no season or episode.
  if (!numbered) return { name, title: parseVodTitle(text, parsed), episode: null };
  return { name, title: numbered, episode: { season: numbered.season, episode: numbered.episode } };
}

/** Some sources only number their entries, and keep the real name in the guide attributes. */
function withLetters(name: ParsedName, raw: RawEntry): ParsedName {
  // One letter of whichever script is enough to keep the name; "123" goes on to the guide
  // attributes.
  if (LETTER.test(name.displayName)) return name;
  // The guide name is tried before the guide id. The variant has to go before the country, whose
  // pattern only matches at the end: "TF1.fr@SD" becomes "TF1.fr", then "TF1".
  const substitute = [raw.tvgName, withoutVariantSuffix(raw.tvgId ?? '').replace(GUIDE_ID_COUNTRY, '')].find(
    (text) => text && text !== raw.name && LETTER.test(text),
  );
  if (!substitute) return name;
  const parsed = parseName(substitute, raw.kind === 'live' ? 'channel' : 'title');
  // `rawName` stays what the source sent, and a prefix found in it outranks the substitute's. The
  // other fields come from the substitute.
  return { ...parsed, rawName: name.rawName, prefix: name.prefix ?? parsed.prefix };
}

function withTitleLanguage(name: ParsedName, language: string | null | undefined): ParsedName {
  // A suffix in the name itself outranks the language read from the title.
  if (!language || name.suffixLanguage) return name;
  // One language and no country: `countrySignals` then gives it the full suffix weight.
  const info = { country: null, languages: [language] };
  return { ...name, suffixLanguage: { token: language.toUpperCase(), info } };
}
