/*
 * Turns a raw name into a display name, a key and the details written around the name. The text
 * passes through a fixed chain: plain characters, leading markers, bracket tags, timeshift, word
 * tags, year, then a country suffix. The tag steps add to one shared list, which is summed up at
 * the end. What remains is identified as a channel or as a title, and the two styles treat known
 * channels differently.
 */
import { compactKey, trimCharacters } from '@/core/base';
import { COUNTRY_TABLE } from '@/core/catalogue/tables/countries';
import { CODE_LIKE_TITLE, EVERYDAY_CODES } from '@/core/catalogue/tables/name-words';
import { trimmedList } from '@/core/catalogue/trimmed-list';
import { plainMarkers, tidySpaces } from './characters';
import { COUNTRY_CODE, type CountryToken } from './countries';
import { knownChannelOfKey, regionalFrance3 } from './known-channels';
import { type NameStyle, type NameTags, summarizeTags, takeBracketTags, takeWordTags } from './name-tags';
import { stripPrefixes } from './prefixes';
import { smartCase } from './smart-case';
import { unsuperscript } from './superscript';
import { titleCase } from './title-case';
import type { TokenClass } from './tokens';

export type ParsedName = NameTags & {
  rawName: string;
  displayName: string;
  /** Equal for every spelling of one channel. Stored ids derive from it. */
  key: string;
  prefix: CountryToken | null;
  suffixLanguage: CountryToken | null;
  /** "+1", "+2h". */
  timeshift: string | null;
  /**
   * Whether the name without its timeshift matches the table of known channels; a title can be
   * known too.
   */
  known: boolean;
  year: number | null;
};

type Identity = Pick<ParsedName, 'displayName' | 'key' | 'known'>;

export const FRANCE_3_EDITION_PREFIX = 'France 3 ';

const NAMELESS = 'Sans nom';
const EDGE_CHARACTERS = ' |:-–—•*.';
const UNDERSCORES = /_+/g;
const SPACES = / /g;
const WORD = /[^ ]+/g;
/**
 * The plus must begin a word, so the one that ends "Canal+" is never taken for a timeshift.
 */
const TIMESHIFT = /(?:^| )\+ ?\d{1,2} ?h?(?= |$)/i;
const TRAILING_YEAR = /(?:^|[ (._-])((?:19|20)\d\d)(?=[ )._-]*$) ?\)?/;
const EMPTY_PARENTHESES = /\( *\)/g;
const LOWER_CASE = /[a-z]/;
const YEAR = /^\(?(?:19|20)\d\d\)?$/;

/** Takes a raw name apart: "FR: TF1 HD" is the known channel TF1, marked French, in HD. */
export function parseName(rawName: string, style: NameStyle = 'channel'): ParsedName {
  // Underscores become spaces before the spaces are tidied, so "TF1_HD_FR" falls into three words.
  const cleaned = tidySpaces(plainMarkers(unsuperscript(rawName)).replace(UNDERSCORES, ' '));
  const { rest, prefix, prefixAudio } = stripPrefixes(
    cleaned,
    style === 'title' ? CODE_LIKE_TITLE : undefined,
  );
  // Goes first in the list because summarizeTags keeps the first audio version it meets.
  const found: TokenClass[] = prefixAudio ? [{ type: 'audio', value: prefixAudio }] : [];

  // Brackets and timeshifts can contain spaces, so both are taken before the text is split into
  // words.
  const { text, timeshift } = takeTimeshift(takeBracketTags(rest, found));
  // Tags go before the year, which must be last to be found: "Le Film (2019) VOSTFR" ends in its
  // year once "VOSTFR" is gone.
  const { words, year } = takeYear(takeWordTags(wordsOf(text), style, found));
  const suffixLanguage = suffixOf(words, style);
  if (suffixLanguage) words.pop();

  // A name made only of tags falls back to the text behind its markers, so "HD" is still called
  // "HD"; an empty one gets the fixed name.
  const base = trimCharacters(words.join(' '), EDGE_CHARACTERS) || rest.trim() || NAMELESS;
  const { displayName, key, known } = style === 'title' ? identifyTitle(base) : identifyChannel(base);
  const { quality, codec, audioVersion, backup, multiSubs, tags } = summarizeTags(found);
  // The timeshift is added to the key as well, so "tf1+1" stays apart from "tf1" although both are
  // known.
  return {
    rawName,
    displayName: timeshift ? `${displayName} ${timeshift}` : displayName,
    key: timeshift ? key + timeshift : key,
    prefix,
    suffixLanguage,
    quality,
    codec,
    audioVersion,
    backup,
    timeshift,
    multiSubs,
    known,
    year,
    tags: trimmedList(tags),
  };
}

function wordsOf(text: string): string[] {
  return text.match(WORD) ?? [];
}

function takeTimeshift(text: string): { text: string; timeshift: string | null } {
  const marker = TIMESHIFT.exec(text)?.[0];
  if (!marker) return { text, timeshift: null };
  // The marker loses its spaces and capitals: "M6 + 1H" gives "+1h".
  return { text: text.replace(TIMESHIFT, ' '), timeshift: marker.replace(SPACES, '').toLowerCase() };
}

/** A lone number is the name itself: "1917". */
function takeYear(words: string[]): { words: string[]; year: number | null } {
  if (words.length < 2) return { words, year: null };
  const text = words.join(' ');
  const match = TRAILING_YEAR.exec(text);
  if (!match) return { words, year: null };
  const rest = `${text.slice(0, match.index)} ${text.slice(match.index + match[0].length)}`;
  return { words: wordsOf(rest.replace(EMPTY_PARENTHESES, ' ')), year: Number(match[1]) };
}

function suffixOf(words: string[], style: NameStyle): CountryToken | null {
  // With a single word, token is undefined, so a lone "FR" stays the name.
  const [before, token] = words.slice(-2);
  if (!before || !token) return null;
  // In a title all in capitals, a code that is also an everyday word may be its last word. A year
  // in front shows that the title has already ended.
  const mayEndTitle = style === 'title' && EVERYDAY_CODES.has(token) && !YEAR.test(before);
  if (mayEndTitle && !words.some((word) => LOWER_CASE.test(word))) return null;
  const info = COUNTRY_TABLE.get(token);
  return info && COUNTRY_CODE.test(token) ? { token, info } : null;
}

function identifyChannel(base: string): Identity {
  const key = compactKey(base);
  const channel = knownChannelOfKey(key);
  if (channel) return { displayName: channel.name, key: channel.key, known: true };

  const region = regionalFrance3(key);
  if (!region) return { displayName: smartCase(base), key, known: false };
  // For "F3 Alpes" the key is "f3alpes", the region "alpes" and the network "f3", so the words
  // after "F3" keep their own spelling. "France3Alpes" has no word that ends at the network, and
  // the region from the key is used instead.
  const network = key.slice(0, -region.length);
  const displayName = FRANCE_3_EDITION_PREFIX + smartCase(wordsAfter(network, base) || region);
  // The key is made from the new name, so "F3 Alpes" and "FRANCE 3 ALPES" share "france3alpes".
  return { displayName, key: compactKey(displayName), known: false };
}

/** A film that shares a channel's name, or begins like a France 3 edition, keeps its own wording. */
function identifyTitle(base: string): Identity {
  const key = compactKey(base);
  // The match only sets the flag: the title keeps the key of its own wording, not the channel's.
  const known = knownChannelOfKey(key) !== null;
  return { displayName: titleCase(base), key, known };
}

/** What follows the leading words that spell `leadingKey`; empty when no words spell exactly that. */
function wordsAfter(leadingKey: string, text: string): string {
  const words = text.split(' ');
  let spelled = '';
  let count = 0;
  for (const word of words) {
    if (spelled.length >= leadingKey.length) break;
    spelled += compactKey(word);
    count++;
  }
  // A last word that runs past the key makes the two differ, and the result is empty.
  return spelled === leadingKey ? words.slice(count).join(' ') : '';
}
