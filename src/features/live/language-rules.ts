/*
 * Pure rules for picking languages, from the pill's text to the list of picked codes, which they
 * copy and never modify.
 */
import type { LiveLanguage } from '@/core/library';
import { languageLabel } from '@/features/languages';

export function languagePillLabel(picked: readonly string[]): string {
  const [first] = picked;
  if (first === undefined) return 'Langues';
  return picked.length === 1 ? languageLabel(first) : `${picked.length} langues`;
}

/**
 * One picked language is enough, even if fewer than two are offered.
 */
export function hasLanguageChoice(offered: readonly LiveLanguage[], picked: readonly string[]): boolean {
  return offered.length >= 2 || picked.length > 0;
}

/** The last one may go too: with none picked, every language shows. */
export function toggleLanguage(picked: readonly string[], code: string): string[] {
  return picked.includes(code) ? picked.filter((other) => other !== code) : [...picked, code];
}

/**
 * The result follows the order of `picked`, not that of `offered`.
 */
export function stillOffered(picked: readonly string[], offered: readonly LiveLanguage[]): string[] {
  return picked.filter((code) => offered.some((language) => language.code === code));
}
