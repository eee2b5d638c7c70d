/*
 * Decides whether a single word is a tag, and of which type. The word is upper-cased and freed of
 * its outer brackets, looked up in a map filled once from the tables, then tried against the
 * backup and noise patterns. Answers are remembered by the word as it was written, so repeated
 * words skip that work.
 */
import { type AudioVersion, type Codec, type Quality, trimCharacters } from '@/core/base';
import {
  AUDIO_TOKENS,
  BACKUP_TOKENS,
  CODEC_TOKENS,
  NOISE_TOKENS,
  QUALITY_TOKENS,
  SUBTITLE_TOKENS,
} from '@/core/catalogue/tables/name-tokens';
import { toUpper } from './characters';

export type TokenClass = Readonly<
  | { type: 'quality'; value: Quality }
  | { type: 'codec'; value: Codec }
  | { type: 'audio'; value: AudioVersion }
  | { type: 'backup' }
  | { type: 'subs'; value: 'multi' }
  | { type: 'noise'; value: string }
>;

/**
 * Keeps memory bounded when names hold many different words.
 */
const MAX_REMEMBERED_TOKENS = 10_000;
const BRACKETED = /[()[\]{}|]/;
const BACKUP: TokenClass = { type: 'backup' };

/**
 * A map finds nothing for words such as "constructor", which a plain object would inherit. If two
 * tables list the same word, the one added later wins.
 */
const LISTED_TOKENS = new Map<string, TokenClass>();
for (const [word, value] of QUALITY_TOKENS) {
  LISTED_TOKENS.set(word, { type: 'quality', value });
  // A plus behind a quality changes nothing: "FHD+" is read as FHD.
  LISTED_TOKENS.set(`${word}+`, { type: 'quality', value });
}
for (const [word, value] of CODEC_TOKENS) LISTED_TOKENS.set(word, { type: 'codec', value });
for (const [word, value] of AUDIO_TOKENS) LISTED_TOKENS.set(word, { type: 'audio', value });
for (const word of SUBTITLE_TOKENS) LISTED_TOKENS.set(word, { type: 'subs', value: 'multi' });

// The same few thousand words make up most names.
const remembered = new Map<string, TokenClass | null>();

/** The tag that one word stands for, or null for an ordinary word. */
export function classifyToken(token: string): TokenClass | null {
  let tag = remembered.get(token);
  // Null is a remembered answer, "no tag"; only undefined means that the word has not been seen.
  if (tag === undefined) {
    // Everything is forgotten at once, which costs only a new classification of the words that
    // return.
    if (remembered.size >= MAX_REMEMBERED_TOKENS) remembered.clear();
    tag = tagOf(normalizeToken(token));
    remembered.set(token, tag);
  }
  return tag;
}

export function normalizeToken(token: string): string {
  const word = toUpper(token);
  // The brackets need not match: "((FHD]" becomes "FHD", and "()" becomes empty.
  return BRACKETED.test(word) ? trimCharacters(word, '([{|', ')]}|') : word;
}

function tagOf(word: string): TokenClass | null {
  // Exact words come before the patterns, so a listed word keeps its type even if a pattern would
  // match it too.
  const listed = LISTED_TOKENS.get(word);
  if (listed) return listed;
  if (BACKUP_TOKENS.test(word)) return BACKUP;
  return NOISE_TOKENS.test(word) ? { type: 'noise', value: word } : null;
}
