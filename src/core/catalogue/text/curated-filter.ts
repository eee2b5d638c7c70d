/*
 * Applies the preferred languages in two places: as a filter for channels, and by blanking
 * programmes whose own texts are in another language. The programme side detects a language from
 * title and description, then compares it with the preferred list. An empty list turns blanking
 * off.
 */
import type { CategoryId, Preferences } from '@/core/base';
import type { ChannelFilter } from '@/core/store';
import { type ProgrammeTexts, programmeLanguage } from './programme-language';

type NowAndNext = { now: ProgrammeTexts | null; next: ProgrammeTexts | null };

/** Unlike plain browsing, curated views keep to the preferred languages as soon as there is one. */
export function curatedFilter(
  { preferredLanguages, hideOtherLanguages }: Pick<Preferences, 'preferredLanguages' | 'hideOtherLanguages'>,
  category: CategoryId | null,
  includeAdult: boolean,
): ChannelFilter {
  // With no preferred language but hiding on, the result is an empty list rather than null.
  const isFiltered = preferredLanguages.length > 0 || hideOtherLanguages;
  return { languages: isFiltered ? preferredLanguages : null, includeAdult, category };
}

export function isForeignLanguage(language: string, preferredLanguages: readonly string[]): boolean {
  // An undetermined language counts as not foreign, so a doubtful programme stays visible.
  return preferredLanguages.length > 0 && language !== 'und' && !preferredLanguages.includes(language);
}

export function programmeIsForeign(
  programme: ProgrammeTexts,
  preferredLanguages: readonly string[],
): boolean {
  // The length is tested first to spare the language detection when no preference could make the
  // answer true.
  return preferredLanguages.length > 0 && isForeignLanguage(programmeLanguage(programme), preferredLanguages);
}

/** Returns the same object when nothing is foreign. */
export function withoutForeignProgrammes<T extends NowAndNext>(
  strip: T,
  preferredLanguages: readonly string[],
): T {
  const keep = (programme: ProgrammeTexts | null) =>
    programme && programmeIsForeign(programme, preferredLanguages) ? null : programme;
  const now = keep(strip.now);
  const next = keep(strip.next);
  // keep returns either its argument or null, so comparing identities is enough to tell whether
  // anything was blanked.
  return now === strip.now && next === strip.next ? strip : { ...strip, now, next };
}
