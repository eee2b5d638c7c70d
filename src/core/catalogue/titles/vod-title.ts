import { type AudioVersion, compactKey, type Quality, trimCharacters } from '@/core/base';
import { tidySpaces, toUpper } from '@/core/catalogue/names/characters';
import { type ParsedName, parseName } from '@/core/catalogue/names/parse-name';
import { DROPPED_RELEASE_TAG } from '@/core/catalogue/tables/name-words';
import { TITLE_LANGUAGES } from '@/core/catalogue/tables/title-languages';
import { parseEpisode } from './episode-number';

export type VodTitle = {
  title: string;
  /** Films and series are grouped by it. Stored ids derive from it. */
  key: string;
  year: number | null;
  quality: Quality | null;
  audioVersion: AudioVersion | null;
  /** Named by a language word at the end of the name. */
  language: string | null;
};

export type EpisodeTitle = VodTitle & { season: number; episode: number };

const UNDERSCORES = /_+/g;
const SEPARATORS = ' .-';
const TRAILING_YEAR = /[ ._(-]((?:19|20)\d\d)\)?$/;

/** A caller that has already parsed `name` as a title passes it in to avoid a second parse. */
export function parseVodTitle(name: string, alreadyParsed?: ParsedName): VodTitle {
  const { text, language } = takeLanguageWords(
    tidySpaces(name.replace(UNDERSCORES, ' ').replace(DROPPED_RELEASE_TAG, ' ')),
  );
  const parsed = alreadyParsed && text === name ? alreadyParsed : parseName(text, 'title');
  const { displayName, quality, audioVersion } = parsed;

  const dated = parsed.year === null ? takeYear(displayName) : { text: displayName, year: parsed.year };
  const title = dated.text.endsWith(' -') ? dated.text.slice(0, -2) : dated.text;
  return { title, key: compactKey(title), year: dated.year, quality, audioVersion, language };
}

/**
 * Null when the name holds no episode marker. A caller with many episodes passes in the name already parsed
 * as a title, and a `parseSeries` that caches its results.
 */
export function parseEpisodeTitle(
  name: string,
  alreadyParsed?: ParsedName,
  parseSeries: (seriesTitle: string) => VodTitle = parseVodTitle,
): EpisodeTitle | null {
  const number = parseEpisode(name);
  if (!number) return null;
  const { title, key, year, quality, audioVersion, language } = parseSeries(number.seriesTitle || name);
  // Tags often follow the marker: "Dark S02E05 VOSTFR".
  const tagged = alreadyParsed ?? parseName(name, 'title');
  return {
    title,
    key,
    year,
    quality: quality ?? tagged.quality,
    audioVersion: audioVersion ?? tagged.audioVersion,
    language,
    season: number.season,
    episode: number.episode,
  };
}

export function audioLabel(version: string): string {
  return version === 'MULTI' ? 'MULTI FR' : version;
}

/** Of several language words at the end, the last one names the language. */
function takeLanguageWords(name: string): { text: string; language: string | null } {
  let text = name;
  let language: string | null = null;
  for (;;) {
    let start = text.length;
    while (start > 0 && !SEPARATORS.includes(text.charAt(start - 1))) start--;
    const named = start > 0 && TITLE_LANGUAGES.get(toUpper(text.slice(start)));
    if (!named) return { text, language };
    language ??= named;
    text = trimCharacters(text.slice(0, start), '', SEPARATORS);
  }
}

/** Finds the year that name parsing leaves in: "Film.2019", or one that stood before a country code. */
function takeYear(title: string): { text: string; year: number | null } {
  const match = TRAILING_YEAR.exec(title);
  const text = match && trimCharacters(title.slice(0, match.index), '', ' ._(-');
  return match && text ? { text, year: Number(match[1]) } : { text: title, year: null };
}
