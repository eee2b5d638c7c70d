/*
 * Prepares texts for translation and checks what comes back. `sendableText` gives the form a text
 * is sent in, `translationBatches` groups the forms into requests, and `parseTranslations` matches
 * a reply to its batch by position. `memoryTranslations` stands in where no store is given.
 */
import { collapseSpaces, hash53, isRecord, toBase36 } from '@/core/base';
import { looksAdult } from '@/core/cloud/ai/safe-input';
import { scrubText } from '@/core/cloud/ai/scrub-text';
import type { TranslationsRepository } from '@/core/store';
import { hasLink } from './answers';

const TRANSLATE_TEXT_CHARS = 600;
const TRANSLATE_BATCH_TEXTS = 16;
const TRANSLATE_BATCH_CHARS = 4000;

const SENTENCE_ENDS = ['. ', '! ', '? '];
const MIN_SENTENCES_CHARS = 200;

export type TranslationsStore = Pick<TranslationsRepository, 'find' | 'save'>;

/** Stored translations are keyed by this hash, so it must never change. */
export function textHash(text: string): string {
  // Two hashes with different seeds and the length make a collision unlikely. For "abc" the last
  // part is 3.
  return [hash53(text), hash53(text, 1), text.length].map((part) => toBase36(part)).join('.');
}

/** A long text is cut after a whole sentence, when that leaves enough of it. */
export function sendableText(text: string): string | null {
  const scrubbed = scrubText(text);
  if (!scrubbed || looksAdult(scrubbed)) return null;
  if (scrubbed.length <= TRANSLATE_TEXT_CHARS) return scrubbed;
  const cut = scrubbed.slice(0, TRANSLATE_TEXT_CHARS);
  // `lastIndexOf` gives -1 for an absent ending, so a text without any falls back to the plain
  // cut.
  const lastEnd = Math.max(...SENTENCE_ENDS.map((end) => cut.lastIndexOf(end)));
  // The +1 keeps the punctuation mark and drops the space after it.
  return lastEnd > MIN_SENTENCES_CHARS ? cut.slice(0, lastEnd + 1) : cut.trim();
}

export function translationBatches(texts: readonly string[]): string[][] {
  const batches: string[][] = [];
  let chars = 0;
  for (const text of texts) {
    // Only the last batch is tried, which keeps the texts in order. A text over the character
    // limit still gets a batch of its own.
    const batch = batches.at(-1);
    if (batch && batch.length < TRANSLATE_BATCH_TEXTS && chars + text.length <= TRANSLATE_BATCH_CHARS) {
      batch.push(text);
      chars += text.length;
    } else {
      batches.push([text]);
      chars = text.length;
    }
  }
  return batches;
}

/** Null when the response can't be matched to the texts sent; a bad entry is null by itself. */
export function parseTranslations(answer: unknown, count: number): (string | null)[] | null {
  const entries = isRecord(answer) ? answer.translations : null;
  if (!Array.isArray(entries) || entries.length !== count) return null;
  return entries.map((entry) => {
    const text = typeof entry === 'string' ? collapseSpaces(entry) : '';
    // A bad entry stays as null, since removing it would shift the later ones onto the wrong
    // texts.
    return text && !hasLink(text) ? text : null;
  });
}

export function memoryTranslations(): TranslationsStore {
  const known = new Map<string, string>();
  return {
    find: async (hashes) => new Map([...known].filter(([hash]) => hashes.includes(hash))),
    async save(rows) {
      // The first translation saved for a hash stays.
      for (const { hash, fr } of rows) if (!known.has(hash)) known.set(hash, fr);
    },
  };
}
