/*
 * Gathers weighted clues about an entry's language and settles on one, with a confidence.
 * `detectLanguage` asks one helper per kind of clue, and a helper returns null or an empty list
 * when its clue says nothing. `combine` then scores the signals by language, so that agreeing
 * clues reinforce each other and a strong rival lowers the confidence. The signals stay on the
 * guess as its evidence.
 */
import { plainMarkers } from '@/core/catalogue/names/characters';
import { lookupCountry, parseLanguageName, primaryLanguage } from '@/core/catalogue/names/countries';
import { feedCountry, withoutVariantSuffix } from '@/core/catalogue/names/guide-id';
import type { ParsedGroup } from '@/core/catalogue/names/parse-group';
import type { ParsedName } from '@/core/catalogue/names/parse-name';
import { LANGUAGE_WEIGHTS, SCRIPT_LANGUAGES, TVG_ID_LANGUAGES } from '@/core/catalogue/tables/language-clues';
import { trimmedList } from '@/core/catalogue/trimmed-list';
import { groupLanguageSignals } from './group-language';
import {
  audioLanguage,
  countrySignals,
  type LanguageSignal,
  languageSignal,
  multiFrench,
} from './language-signal';
import { pickWinner, scoreSignals } from './noisy-or';

/** `language` is a two-letter code, or "und" when nothing points to one. */
export type LanguageGuess = { language: string; confidence: number; signals: LanguageSignal[] };

/** The main language of a group, and the share of its entries that have it, less the channels that tell none. */
export type GroupMajority = { language: string; share: number };

/**
 * A null or empty text field adds no signal, as `detectLanguage` tests them for truthiness.
 */
export type LanguageInput = {
  name: ParsedName;
  group: ParsedGroup | null;
  tvgLanguage: string | null;
  tvgCountry: string | null;
  tvgId: string | null;
  knownLanguage: string | null;
  groupMajority: GroupMajority | null;
};

/** The confidence from which a language counts as decided. */
export const MIN_LANGUAGE_CONFIDENCE = 0.3;

const MIN_MAJORITY_SHARE = 0.8;
const UNDERSCORES = /_+/g;
// In front of a name, "(FR)" is its prefix.
const IN_FRENCH = /\b(?:in french|en fran[cç]ais)\b|.[([]fr[)\]]/i;
const IN_ENGLISH = /\b(?:in english|en anglais)\b/i;
/**
 * A cheap first check. It lets accented Latin letters such as "é" stop early, but an em dash
 * passes too, so a match alone doesn't prove a foreign script.
 */
const BEYOND_LATIN = /[\u0370-\uffff]/;

/** A caller with many entries in one group computes `groupSignals` once and passes them in. */
export function detectLanguage(
  { name, group, tvgLanguage, tvgCountry, tvgId, knownLanguage, groupMajority }: LanguageInput,
  groupSignals: readonly LanguageSignal[] = group ? groupLanguageSignals(group) : [],
): LanguageGuess {
  // A new array, because `groupSignals` may be shared by many entries and must not grow.
  const signals: LanguageSignal[] = [];
  const add = (signal: LanguageSignal | null) => signal && signals.push(signal);

  // The order of these steps is the order of the evidence on the guess.
  if (tvgLanguage) add(declaredLanguageSignal(tvgLanguage));
  signals.push(...nameSignals(name), ...groupSignals);
  if (tvgCountry) signals.push(...declaredCountrySignals(tvgCountry));
  if (tvgId) add(guideIdSignal(tvgId));
  if (knownLanguage) {
    add(languageSignal('known-channel', knownLanguage, LANGUAGE_WEIGHTS.known, name.displayName));
  }
  add(scriptSignal(name.rawName));
  if (groupMajority) add(majoritySignal(groupMajority));
  return combine(trimmedList(signals));
}

export function combine(signals: LanguageSignal[]): LanguageGuess {
  const scores = scoreSignals(signals, (signal) => signal.language);
  // `pickWinner` keeps the earliest on a tie, so sorting by code makes the result independent of
  // the order of the clues. English and French at 0.6 each give "en", with 0.6 - 0.3 = 0.3.
  if (scores.length > 1) scores.sort((a, b) => (a.value < b.value ? -1 : 1));
  const winner = pickWinner(scores);
  return { language: winner?.value ?? 'und', confidence: winner?.confidence ?? 0, signals };
}

export function majoritySignal({ language, share }: GroupMajority): LanguageSignal | null {
  if (share < MIN_MAJORITY_SHARE) return null;
  // With a base weight of 0.35, a share of 0.9 weighs 0.315. A share of 0.8 weighs 0.28, which
  // stays below `MIN_LANGUAGE_CONFIDENCE` unless another clue agrees.
  const weight = LANGUAGE_WEIGHTS.sourceStructure * share;
  return languageSignal('source-structure', language, weight, `${Math.round(share * 100)}% of group`);
}

function nameSignals({ rawName, audioVersion, suffixLanguage, prefix }: ParsedName): LanguageSignal[] {
  const { audioFrench, nameSuffix, namePrefixSingle, namePrefixMulti } = LANGUAGE_WEIGHTS;
  const signals: LanguageSignal[] = [];

  // Underscores count as word characters, so without this neither the spaces nor the word
  // boundaries of the patterns would match "Le_Film_en_français".
  const spaced = rawName.replace(UNDERSCORES, ' ');
  if (IN_FRENCH.test(spaced)) signals.push(languageSignal('name-suffix', 'fr', audioFrench, 'in french'));
  if (IN_ENGLISH.test(spaced)) signals.push(languageSignal('name-suffix', 'en', nameSuffix, 'in english'));

  const audio = audioVersion && audioLanguage(audioVersion);
  if (audio) signals.push(languageSignal('audio-marker', audio.language, audio.weight, audioVersion));
  // `audioLanguage` gives nothing for "MULTI", so French needs its own word in the name. In "Film
  // MULTI FR", the "FR" can count twice, here and as the suffix below.
  if (audioVersion === 'MULTI' && multiFrench(rawName)) {
    signals.push(languageSignal('audio-marker', 'fr', audioFrench, 'MULTI FR'));
  }

  if (suffixLanguage) {
    const { info, token } = suffixLanguage;
    // Several languages share a lower weight. With a `nameSuffix` of 0.75, the three of "CH" weigh
    // 0.45, 0.225 and 0.15.
    signals.push(...countrySignals(info, 'name-suffix', nameSuffix, nameSuffix * 0.6, token));
  }
  if (prefix) {
    const { info, token } = prefix;
    // The evidence has one form however the prefix was written: "[FR] Une" also shows "FR |".
    signals.push(...countrySignals(info, 'name-prefix', namePrefixSingle, namePrefixMulti, `${token} |`));
  }
  return signals;
}

function declaredLanguageSignal(tvgLanguage: string): LanguageSignal | null {
  // Only the first of several declared languages is read: "French, English" gives "fr".
  const language = parseLanguageName(tvgLanguage);
  if (!language) return null;
  return languageSignal('metadata', language, LANGUAGE_WEIGHTS.metadata, `tvg-language=${tvgLanguage}`);
}

function declaredCountrySignals(tvgCountry: string): LanguageSignal[] {
  // `plainMarkers` turns "CA-FR" into "QC " before the lookup, which trims the space if the text
  // isn't found as it stands.
  const info = lookupCountry(plainMarkers(tvgCountry));
  const weight = LANGUAGE_WEIGHTS.country;
  return info ? countrySignals(info, 'country', weight, weight * 0.5, `tvg-country=${tvgCountry}`) : [];
}

function guideIdSignal(tvgId: string): LanguageSignal | null {
  const id = tvgId.trim();
  // The variant goes first so that the last three characters can be a dot and a country:
  // "TF1.fr@SD" ends in ".fr". A longer ending such as ".com" has no dot in that place and is
  // passed over.
  const ending = withoutVariantSuffix(id).slice(-3).toLowerCase();
  // The feed outranks the ending, so "BlueBloods.de@FR" is French. "RTL.de@BE" stays German,
  // because Belgium has more than one language and `primaryLanguage` returns null.
  const language =
    primaryLanguage(feedCountry(id)) ?? (ending.startsWith('.') && TVG_ID_LANGUAGES.get(ending.slice(1)));
  return language ? languageSignal('tvg-id', language, LANGUAGE_WEIGHTS.tvgId, tvgId) : null;
}

function scriptSignal(rawName: string): LanguageSignal | null {
  if (!BEYOND_LATIN.test(rawName)) return null;
  // The first row whose script occurs in the name wins, so the table's order decides for mixed
  // scripts.
  const language = SCRIPT_LANGUAGES.find(([script]) => script.test(rawName))?.[1];
  return language ? languageSignal('script', language, LANGUAGE_WEIGHTS.script, 'non-latin script') : null;
}
