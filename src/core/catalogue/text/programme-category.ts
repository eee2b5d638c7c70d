import { fold } from '@/core/base';
import { PROGRAMME_CATEGORY_WORDS } from './programme-category-table';
import { detectTextLanguage } from './text-language';

const SEPARATOR = /[,/;|]/;

const LABEL_BY_WORD = new Map(
  Object.entries(PROGRAMME_CATEGORY_WORDS).flatMap(([label, words]) =>
    words.split(', ').map((word) => [word, label] as const),
  ),
);

/**
 * What a programme is. Its other categories say what it is about: they would push the end of a line off a phone,
 * and a single one in another language would leave no French text at all.
 */
export function mainCategory(category: string | null | undefined): string {
  return category?.split(', ')[0] ?? '';
}

/** A guide's category text in French, or null rather than a word in another language. */
export function frenchProgrammeCategory(category: string | null | undefined): string | null {
  const labels = new Set<string>();
  for (const piece of new Set(category?.split(SEPARATOR))) {
    const written = piece.trim();
    if (!written) continue;
    const label = LABEL_BY_WORD.get(fold(written));
    if (!label && isForeign(written)) return null;
    labels.add(label ?? written);
  }
  return labels.size > 0 ? [...labels].join(', ') : null;
}

/** The main category alone, as screens show it. */
export function frenchMainCategory(category: string | null | undefined): string | null {
  return frenchProgrammeCategory(mainCategory(category));
}

function isForeign(text: string): boolean {
  const { language } = detectTextLanguage(text);
  return language !== 'fr' && language !== 'und';
}
