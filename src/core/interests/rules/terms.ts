import { fold, spellOut, withoutDiacritics } from '@/core/base';
import { ADULT_STRONG_TERMS } from './genres';

const BETWEEN_WORDS = /[^\p{L}\p{N}]+/gu;
const ADULT_WORDS = ADULT_STRONG_TERMS.map(padded);

/** With a space on both sides of a text and of a term, `includes` is a test for whole words. */
export function padded(folded: string): string {
  return ` ${spellOut(folded)} `;
}

export function paddedFold(text: string | null | undefined): string {
  return padded(fold(text ?? ''));
}

export function holdsAny(paddedText: string, paddedTerms: readonly string[]): boolean {
  return paddedTerms.some((term) => paddedText.includes(term));
}

/** Whether a text holds the whole name with its capitals. Accents and what stands between its words may differ. */
export function holdsAsWritten(text: string, name: string): boolean {
  const words = (written: string) => padded(withoutDiacritics(written).replace(BETWEEN_WORDS, ' ').trim());
  return words(text).includes(words(name));
}

export function holdsAdultWord(paddedText: string): boolean {
  return holdsAny(paddedText, ADULT_WORDS);
}

/** Folded, without blanks or repeats. */
export function toTerms(texts: readonly string[]): string[] {
  return [...new Set(texts.map(fold))].filter(Boolean);
}
