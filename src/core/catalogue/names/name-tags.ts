import type { AudioVersion, Codec, Quality } from '@/core/base';
import { QUALITY_RANK } from '@/core/catalogue/tables/name-tokens';
import { EVERYDAY_TAGS, FRENCH_TAG_NEIGHBOURS, PLACE_BEHIND_NEW } from '@/core/catalogue/tables/name-words';
import { toUpper } from './characters';
import { lookupCountry } from './countries';
import { classifyToken, normalizeToken, type TokenClass } from './tokens';

/** Titles are made of everyday words, some of which are tags in a channel's name. */
export type NameStyle = 'channel' | 'title';

export type NameTags = {
  quality: Quality | null;
  codec: Codec | null;
  audioVersion: AudioVersion | null;
  backup: boolean;
  multiSubs: boolean;
  /** Every tag but noise, in the order found. */
  tags: string[];
};

const BRACKET_GROUP = /[([{]([^()[\]{}]{1,40})[)\]}]/g;
const BRACKET_PART = /[^\s,/]+/g;
const CAPITALISED_WORD = /^[A-ZÀ-Ý][a-zà-ÿ]+$/;
const LOWER_CASE = /[a-z]/;
const FIRST_LETTER = /^[A-ZÀ-Ý]/;
const IN_A_LANGUAGE = /^(?:in|en)$/i;
const YEAR = /^(?:19|20)\d\d$/;

/** The text without its bracket groups made only of tags and countries; their tags are added to `found`. */
export function takeBracketTags(text: string, found: TokenClass[]): string {
  return text.replace(BRACKET_GROUP, (group, content: string) => {
    const tags: TokenClass[] = [];
    for (const part of content.match(BRACKET_PART) ?? []) {
      const tag = classifyToken(part);
      if (!tag && !lookupCountry(part)) return group;
      tags.push(tag ?? { type: 'noise', value: part });
    }
    found.push(...tags);
    return tags.length > 0 ? ' ' : group;
  });
}

/** The words that belong to the name; the tags among them are added to `found`. */
export function takeWordTags(words: string[], style: NameStyle, found: TokenClass[]): string[] {
  let inCapitals: boolean | undefined;
  const isInCapitals = () => {
    inCapitals ??= words.every((word) => !LOWER_CASE.test(word) || classifyToken(word));
    return inCapitals;
  };
  return words.filter((word, position) => {
    const tag = classifyToken(word);
    if (!tag) return true;
    if (tag.type === 'audio' && bareFrench(word) && !frenchReleaseTag(words, position)) return true;
    if (tag.type === 'noise' && CAPITALISED_WORD.test(word)) return true;
    if (style === 'title' && word === 'NEW' && isNewOfTitle(words, position, isInCapitals)) return true;
    if (style === 'title' && isTitleWord(word, position, tag, isInCapitals)) return true;
    found.push(tag);
    return false;
  });
}

export function summarizeTags(found: readonly TokenClass[]): NameTags {
  const summary: NameTags = {
    quality: null,
    codec: null,
    audioVersion: null,
    backup: false,
    multiSubs: false,
    tags: [],
  };
  for (const tag of found) {
    switch (tag.type) {
      case 'quality':
        if (!summary.quality || QUALITY_RANK[tag.value] > QUALITY_RANK[summary.quality]) {
          summary.quality = tag.value;
        }
        summary.tags.push(tag.value);
        break;
      case 'codec':
        summary.codec ??= tag.value;
        summary.tags.push(tag.value);
        break;
      case 'audio':
        summary.audioVersion ??= tag.value;
        summary.tags.push(tag.value);
        break;
      case 'backup':
        summary.backup = true;
        summary.tags.push('backup');
        break;
      case 'subs':
        summary.multiSubs = true;
        summary.tags.push('multi-subs');
        break;
    }
  }
  return summary;
}

function bareFrench(word: string): boolean {
  return normalizeToken(word) === 'FRENCH';
}

/** Tells "OSS 117 FRENCH 2006" from "The French Dispatch". */
function frenchReleaseTag(words: string[], position: number): boolean {
  const previous = words[position - 1] ?? '';
  const next = words[position + 1];
  if (IN_A_LANGUAGE.test(previous)) return false;
  return next === undefined || isReleaseWord(previous) || isReleaseWord(next);
}

function isReleaseWord(word: string): boolean {
  return FRENCH_TAG_NEIGHBOURS.has(toUpper(word)) || YEAR.test(word);
}

/** "GANGS OF NEW YORK", "THE NEW POPE": as a tag, "NEW" stands before the title or behind it. */
function isNewOfTitle(words: string[], position: number, isInCapitals: () => boolean): boolean {
  const next = words[position + 1];
  if (PLACE_BEHIND_NEW.test(next ?? '')) return true;
  return isPlainWord(words[position - 1]) && isPlainWord(next) && isInCapitals();
}

function isPlainWord(word = ''): boolean {
  return FIRST_LETTER.test(word) && !classifyToken(word) && !lookupCountry(word);
}

/** Capitals mark a tag, unless the whole title is written in them. */
function isTitleWord(word: string, position: number, tag: TokenClass, isInCapitals: () => boolean): boolean {
  if (tag.type === 'backup' && CAPITALISED_WORD.test(word)) return true;
  const token = normalizeToken(word);
  // "Sub Zero", but "Inception sub" and "INCEPTION SUB" are subtitled.
  if (token === 'SUB') return word === 'Sub' || (position === 0 && isInCapitals());
  if (LOWER_CASE.test(word)) return token === 'NEW' || EVERYDAY_TAGS.has(token);
  return EVERYDAY_TAGS.has(token) && isInCapitals();
}
