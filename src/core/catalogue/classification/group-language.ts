/*
 * Collects language clues from a group title: its country prefix, its audio version and the words
 * in it. Each clue becomes a weighted signal and nothing is decided here, so signals for different
 * languages can stand side by side.
 */
import { plainMarkers, upperWithoutAccents } from '@/core/catalogue/names/characters';
import { lookupCountry, parseLanguageName, primaryLanguage } from '@/core/catalogue/names/countries';
import type { ParsedGroup } from '@/core/catalogue/names/parse-group';
import { GROUP_CODES, LANGUAGE_WEIGHTS } from '@/core/catalogue/tables/language-clues';
import {
  audioLanguage,
  countrySignals,
  type LanguageSignal,
  languageSignal,
  multiFrench,
} from './language-signal';

const WORD = /[\p{L}\p{N}]{2,}/gu;
// The preposition, in capitals: "FILMS EN FAMILLE".
const FRENCH_IN = /(?<![\p{L}\p{N}])EN(?=\s+[\p{L}\p{N}])/gu;
/**
 * Digits equal their own upper case too, so a code must also hold a letter from A to Z.
 */
const ASCII_CAPITAL = /[A-Z]/;
const IN_ENGLISH = /\bin\s+english\b/i;
const IN_ENGLISH_WEIGHT = 0.15;
const MIN_SPELLED_LENGTH = 5;

/** Everything a group title says about the language of its entries. */
export function groupLanguageSignals(group: ParsedGroup): LanguageSignal[] {
  const { raw, prefix, audioVersion } = group;
  const { groupSingle, groupMulti, groupAudio, audioFrench } = LANGUAGE_WEIGHTS;
  const signals = prefix ? countrySignals(prefix.info, 'group', groupSingle, groupMulti, raw) : [];

  const audio = audioVersion && audioLanguage(audioVersion);
  if (audio) signals.push(languageSignal('group', audio.language, groupAudio, raw));
  if (audioVersion === 'MULTI' && multiFrench(raw)) {
    signals.push(languageSignal('group', 'fr', audioFrench, 'MULTI FR'));
  }
  return [...signals, ...groupWordSignals(group)];
}

function groupWordSignals({ raw, prefix }: ParsedGroup): LanguageSignal[] {
  const signals: LanguageSignal[] = [];
  // "FILMS EN FAMILLE" loses its EN, which could otherwise read as a language code; an EN at the
  // very end stays.
  for (const word of plainMarkers(raw).replace(FRENCH_IN, '').match(WORD) ?? []) {
    const folded = upperWithoutAccents(word);
    // The prefix has already given its own signals and would count twice.
    const language = folded === prefix?.token ? null : languageOfWord(word, folded);
    // The first word for a language wins, so naming it again adds no weight.
    if (!language || signals.some((signal) => signal.language === language)) continue;
    const isWeak = folded === 'ENGLISH' && IN_ENGLISH.test(raw);
    const weight = isWeak ? IN_ENGLISH_WEIGHT : LANGUAGE_WEIGHTS.groupSingle;
    signals.push(languageSignal('group', language, weight, word));
  }
  return signals;
}

function languageOfWord(word: string, folded: string): string | null {
  // Shorter words are read only as codes, and only in capitals.
  if (folded.length >= MIN_SPELLED_LENGTH) {
    return primaryLanguage(lookupCountry(folded)) ?? parseLanguageName(word);
  }
  // In lower case, "en", "es" and "it" are plain words.
  const isCode = GROUP_CODES.has(folded) && word === word.toUpperCase() && ASCII_CAPITAL.test(word);
  return isCode ? primaryLanguage(lookupCountry(folded)) : null;
}
