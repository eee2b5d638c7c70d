/*
 * Builds the weighted clues from which an entry's language is later scored. A clue pairs a
 * language with a weight and the text that gave it away; a country with several languages yields
 * one clue for each.
 */
import type { AudioVersion } from '@/core/base';
import type { CountryInfo } from '@/core/catalogue/tables/countries';
import { LANGUAGE_WEIGHTS } from '@/core/catalogue/tables/language-clues';

export type LanguageSource =
  | 'metadata'
  | 'name-suffix'
  | 'audio-marker'
  | 'name-prefix'
  | 'group'
  | 'country'
  | 'tvg-id'
  | 'known-channel'
  | 'script'
  | 'source-structure';

export type LanguageSignal = Readonly<{
  source: LanguageSource;
  language: string;
  weight: number;
  evidence: string;
}>;

/**
 * An underscore is a word character, so "MULTI_FR" doesn't match, and neither does "VOSTFR".
 */
const FRENCH_WORD = /\b(?:FR|FRENCH)\b/i;

export function languageSignal(
  source: LanguageSource,
  language: string,
  weight: number,
  evidence: string,
): LanguageSignal {
  return { source, language, weight, evidence };
}

/**
 * The language of a single-language country weighs `single`. With several, they weigh `multi`, `multi` / 2,
 * `multi` / 3.
 */
export function countrySignals(
  { languages }: CountryInfo,
  source: LanguageSource,
  single: number,
  multi: number,
  evidence: string,
): LanguageSignal[] {
  // The order of `languages` is a ranking. Belgium lists French, then Dutch: with a `multi` of
  // 0.3, they weigh 0.3 and 0.15.
  return languages.map((language, position) =>
    languageSignal(source, language, languages.length === 1 ? single : multi / (position + 1), evidence),
  );
}

/** "MULTI" and "VO" say nothing about the language by themselves. */
export function audioLanguage(version: AudioVersion): { language: string; weight: number } | null {
  // Null means no clue, which callers must skip.
  if (version === 'MULTI' || version === 'VO') return null;
  const weight = version === 'VOSTFR' ? LANGUAGE_WEIGHTS.vostfr : LANGUAGE_WEIGHTS.audioFrench;
  return { language: 'fr', weight };
}

export function multiFrench(text: string): boolean {
  return FRENCH_WORD.test(text);
}
