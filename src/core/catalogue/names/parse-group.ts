/*
 * Splits a group's title into its country, its audio version and the folded words that remain.
 * Superscripts and markers are made plain first, then stripPrefixes takes the markers off the
 * front; only when it finds no country is the first word tried as one. What is left is cut into
 * pieces and the tags among them are removed.
 */
import { type AudioVersion, fold } from '@/core/base';
import { CODE_LIKE_GROUP } from '@/core/catalogue/tables/name-words';
import { plainMarkers, tidySpaces } from './characters';
import { type CountryToken, lookupCountry } from './countries';
import { stripPrefixes } from './prefixes';
import { unsuperscript } from './superscript';
import { classifyToken } from './tokens';

export type ParsedGroup = {
  raw: string;
  prefix: CountryToken | null;
  /** Folded, without the country marker and the tags. */
  words: string;
  audioVersion: AudioVersion | null;
};

const END_OF_FIRST_WORD = /[\s|:-]/;
const PIECE = /[^\s|:/-]+/g;

export function parseGroup(raw: string): ParsedGroup {
  const stripped = stripPrefixes(tidySpaces(plainMarkers(unsuperscript(raw))), CODE_LIKE_GROUP);
  const { prefix, rest } = stripped.prefix ? stripped : takeCountryWord(stripped.rest);

  // Audio from a leading marker comes first, and tags found later only fill a gap.
  let audioVersion = stripped.prefixAudio;
  const kept: string[] = [];
  // Dropped markers still describe the group, so they go back in front: "VOD - FR - FILMS" gives
  // "vod films".
  for (const piece of [...stripped.dropped, rest].join(' ').match(PIECE) ?? []) {
    const tag = classifyToken(piece);
    if (!tag) kept.push(piece);
    else if (tag.type === 'audio') audioVersion ??= tag.value;
  }
  return { raw, prefix, words: fold(kept.join(' ')), audioVersion };
}

/** Unlike a name, a group title needs no separator after its country: "France Sports". */
function takeCountryWord(text: string): { prefix: CountryToken | null; rest: string } {
  const [word = ''] = text.split(END_OF_FIRST_WORD, 1);
  const info = CODE_LIKE_GROUP.test(text) ? null : lookupCountry(word);
  if (!info) return { prefix: null, rest: text };
  // A title that is only a country keeps its word, or the group would have no words: "LA" gives
  // "la".
  const isWholeTitle = text.trim() === word;
  // The separator stays at the front of the rest, "-KINO" for "DE-KINO", and PIECE skips it later.
  return { prefix: { token: word.toUpperCase(), info }, rest: isWholeTitle ? text : text.slice(word.length) };
}
