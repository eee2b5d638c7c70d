/*
 * Joins a channel's name, aliases, alternative names and category label into one folded text to be
 * searched.
 */
import { type CategoryId, fold } from '@/core/base';
import { categoryLabel } from '@/core/catalogue/classification/category';
import { aliasesOf } from '@/core/catalogue/names/known-channels';

export type SearchTextInput = { name: string; category: CategoryId; altNames?: readonly string[] };

const LETTER_THEN_DIGIT = /(\p{L})(\d)/gu;

/** Every spelling under which a channel may be looked for, folded. */
export function buildSearchText({ name, category, altNames = [] }: SearchTextInput): string {
  // "TF1" is also listed as "TF 1", so either way of typing it is found.
  const spaced = name.replace(LETTER_THEN_DIGIT, '$1 $2');
  const spellings = new Set([name, spaced, ...aliasesOf(name), ...altNames, categoryLabel(category)]);
  // Spellings that become equal only after folding are merged by this second set.
  const folded = new Set([...spellings].map(fold));
  folded.delete('');
  return [...folded].join(' | ');
}
