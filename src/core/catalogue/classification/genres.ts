/*
 * Turns free genre texts into a list of known genres and an adult flag. Each text is folded and
 * read on its own, adult markers first, then the lists are merged in order. The flag is read from
 * the merged list, so the two can't disagree.
 */
import { fold } from '@/core/base';
import { ADULT_GENRE_MARKER } from '@/core/catalogue/tables/adult-markers';
import { ADULT_GENRE, GENRE_WORDS } from '@/core/catalogue/tables/genres';
import { trimmedList } from '@/core/catalogue/trimmed-list';
import { WordTable } from './word-table';

export type CatalogueClass = { genres: string[]; adult: boolean };

type OptionalText = string | null | undefined;

const GENRE_TABLE = new WordTable(GENRE_WORDS);
const AMPERSANDS = /&/g;

export function classifyCatalogue(...texts: OptionalText[]): CatalogueClass {
  const genres = mergeGenres(texts.map((text) => genresOf(fold(text ?? ''))));
  return { genres, adult: genres.includes(ADULT_GENRE) };
}

export function vodGenres(...texts: OptionalText[]): string[] {
  // Without a word in the ampersand's place, "Stand & Up" could read as the phrase "stand up".
  return classifyCatalogue(...texts.map((text) => text?.replace(AMPERSANDS, ' and '))).genres;
}

/** Each genre once, in order of discovery. An adult work has no other genre. */
export function mergeGenres(lists: readonly (readonly string[])[]): string[] {
  const merged: string[] = [];
  for (const genres of lists) {
    for (const genre of genres) if (!merged.includes(genre)) merged.push(genre);
  }
  return merged.includes(ADULT_GENRE) ? [ADULT_GENRE] : trimmedList(merged);
}

function genresOf(folded: string): string[] {
  return ADULT_GENRE_MARKER.test(folded) ? [ADULT_GENRE] : GENRE_TABLE.all(folded);
}
