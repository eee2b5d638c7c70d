/*
 * Works out which languages a work can be heard in and shortens them to a badge.
 * `audioLanguagesOf` joins three kinds of evidence from each variant: its audio tracks, its
 * language if that is certain enough, and its audio version. `languageBadge` orders and cuts such
 * a list, and `languageCodes` turns tags into distinct codes.
 */
import { type AudioVersion, compareFrench } from '@/core/base';
import { languageCodeOf } from '@/core/sources';
import { HEARD_LANGUAGE_CONFIDENCE, type Variant } from '@/core/store';

const FRENCH_SOUNDTRACKS: ReadonlySet<AudioVersion | null> = new Set(['VFF', 'VF', 'VFQ', 'MULTI']);
const MAX_BADGE_CODES = 3;
const TWO_LETTERS = /^[a-z]{2}$/;

type AudioEvidence = Pick<Variant, 'audioLanguages' | 'language' | 'languageConfidence' | 'audioVersion'>;

/** Every language that one of a work's variants is known to speak, sorted. */
export function audioLanguagesOf(variants: readonly AudioEvidence[]): string[] {
  const codes = new Set<string>();
  for (const { audioLanguages, language, languageConfidence, audioVersion } of variants) {
    for (const code of audioLanguages ?? []) {
      // Drops "und" and three-letter codes such as "fre", which aren't converted here.
      if (isLanguageCode(code)) codes.add(code);
    }
    // A subtitled version is listed as French for its subtitles.
    const isHeard = language !== 'und' && !(language === 'fr' && audioVersion === 'VOSTFR');
    if (isHeard && languageConfidence >= HEARD_LANGUAGE_CONFIDENCE) codes.add(language);
    if (FRENCH_SOUNDTRACKS.has(audioVersion)) codes.add('fr');
  }
  return [...codes].sort();
}

/** "FR · DE · EN +2": the user's languages first. */
export function languageBadge(languages: readonly string[], preferred: readonly string[]): string | null {
  if (languages.length === 0) return null;
  // Languages that the user didn't choose share the last rank, so `compareFrench` decides between
  // them.
  const rank = (code: string) => (preferred.includes(code) ? preferred.indexOf(code) : preferred.length);
  const shown = [...languages]
    .sort((a, b) => rank(a) - rank(b) || compareFrench(a, b))
    .slice(0, MAX_BADGE_CODES);
  const badge = shown.join(' · ').toUpperCase();
  const leftOut = languages.length - shown.length;
  return leftOut > 0 ? `${badge} +${leftOut}` : badge;
}

/**
 * Tags without a code are dropped, and the order of first appearance is kept.
 */
export function languageCodes(tags: readonly string[]): string[] {
  return [...new Set(tags.flatMap((tag) => languageCodeOf(tag) ?? []))];
}

export function isLanguageCode(text: string): boolean {
  return TWO_LETTERS.test(text);
}
