import { joinWithEt } from '@/core/base';

export type LanguageOption = { code: string; native: string; inFrench: string };

export const LANGUAGES: readonly LanguageOption[] = [
  { code: 'fr', native: 'Français', inFrench: 'français' },
  { code: 'en', native: 'English', inFrench: 'anglais' },
  { code: 'es', native: 'Español', inFrench: 'espagnol' },
  { code: 'de', native: 'Deutsch', inFrench: 'allemand' },
  { code: 'it', native: 'Italiano', inFrench: 'italien' },
  { code: 'pt', native: 'Português', inFrench: 'portugais' },
  { code: 'ar', native: 'العربية', inFrench: 'arabe' },
  { code: 'tr', native: 'Türkçe', inFrench: 'turc' },
];

/** The language's own name for itself, else its code. */
export function languageLabel(code: string): string {
  return LANGUAGES.find((language) => language.code === code)?.native ?? code.toUpperCase();
}

/** "français, anglais et espagnol" */
export function languagesPhrase(codes: readonly string[]): string {
  return joinWithEt(codes.map(frenchNameOf)) || 'français';
}

/** Keeps the order in which the languages were chosen, and never removes the last one. */
export function toggleLanguage(chosen: readonly string[], code: string): string[] {
  if (!chosen.includes(code)) return [...chosen, code];
  return chosen.length > 1 ? chosen.filter((other) => other !== code) : [...chosen];
}

function frenchNameOf(code: string): string {
  return LANGUAGES.find((language) => language.code === code)?.inFrench ?? code.toUpperCase();
}
