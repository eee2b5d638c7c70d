/*
 * Reads group titles, genre texts and series titles once each and hands the same reading to every
 * entry that repeats them. `createSharedReadings` makes a fresh set of caches, so readings last as
 * long as their holder keeps them.
 */
import { type CategorySignal, groupCategorySignal } from './classification/category';
import { classifyCatalogue, vodGenres } from './classification/genres';
import { groupLanguageSignals } from './classification/group-language';
import type { LanguageSignal } from './classification/language-signal';
import { isAfricaMarker } from './names/countries';
import { type ParsedGroup, parseGroup } from './names/parse-group';
import { parseVodTitle, type VodTitle } from './titles/vod-title';

type GenreReading = { genres: readonly string[]; adult: boolean };

type GroupReading = GenreReading & {
  parsed: ParsedGroup | null;
  languageSignals: readonly LanguageSignal[];
  categorySignal: CategorySignal | null;
  isAfrican: boolean;
};

/** Caches the parsing of the texts that thousands of a source's entries have in common. */
export type SharedReadings = {
  group: (title: string) => GroupReading;
  genre: (text: string) => GenreReading;
  series: (title: string) => VodTitle;
};

export function createSharedReadings(): SharedReadings {
  // One cache for each kind of text, because the same string reads differently as a group and as a
  // genre.
  return { group: memoize(readGroup), genre: memoize(readGenre), series: memoize(parseVodTitle) };
}

function readGroup(title: string): GroupReading {
  // An empty title has no parse; the fields that build on it then fall back to an empty list, null
  // or whatever their readers give for a missing value.
  const parsed = title ? parseGroup(title) : null;
  return {
    parsed,
    languageSignals: parsed ? groupLanguageSignals(parsed) : [],
    categorySignal: groupCategorySignal(parsed?.words ?? null),
    isAfrican: isAfricaMarker(parsed?.prefix?.token),
    genres: vodGenres(parsed?.words),
    adult: classifyCatalogue(title).adult,
  };
}

function readGenre(text: string): GenreReading {
  return { genres: vodGenres(text), adult: classifyCatalogue(text).adult };
}

/**
 * Readings must be objects: they are always truthy, so a missing one can be told by a plain test.
 * Callers receive the same object each time and must not change it.
 */
function memoize<Reading extends object>(read: (text: string) => Reading): (text: string) => Reading {
  const readings = new Map<string, Reading>();
  return (text) => {
    let reading = readings.get(text);
    if (!reading) {
      reading = read(text);
      readings.set(text, reading);
    }
    return reading;
  };
}
