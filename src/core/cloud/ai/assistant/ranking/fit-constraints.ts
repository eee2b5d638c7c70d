/*
 * Judges whether an item meets the constraints read from a query. The kind is settled first, then
 * the separate checks for duration, years, genres, audience and languages give their verdicts,
 * each passing when the query asks nothing of it. One failure outweighs the rest, and missing data
 * leaves the item possible instead of rejecting it.
 */
import { fold } from '@/core/base';
import type { QueryConstraints } from '@/core/cloud/ai/assistant/query/natural-query';
import { FAMILY_GENRE_MATCHES, GROWN_UP_GENRE_MATCHES } from '@/core/cloud/ai/assistant/query/word-tables';
import type { EmbeddingKind } from '@/core/store';

export type FitSubject = {
  kind: EmbeddingKind;
  year: number | null;
  /** Only films have one. */
  durationMin: number | null;
  genres: readonly string[];
  audioLanguages: readonly string[];
};

/** "unknown": the item lacks the data to decide. */
export type Fit = 'pass' | 'fail' | 'unknown';

const CHECKS = [fitDuration, fitYears, fitGenres, fitAudience, fitLanguages];

export function fitConstraints(constraints: QueryConstraints, subject: FitSubject): Fit {
  // An empty list of kinds allows them all.
  if (constraints.kinds.length > 0 && !constraints.kinds.includes(subject.kind)) return 'fail';
  const verdicts = CHECKS.map((check) => check(constraints, subject));
  // Failure is looked for before doubt: a film from 1979 of unknown length fails "années 80 de
  // moins de 2h" on its year alone.
  if (verdicts.includes('fail')) return 'fail';
  return verdicts.includes('unknown') ? 'unknown' : 'pass';
}

/** A duration without a named kind means that a film is wanted. */
function fitDuration({ kinds, minDurationMin, maxDurationMin }: QueryConstraints, subject: FitSubject): Fit {
  if (minDurationMin === null && maxDurationMin === null) return 'pass';
  if (subject.kind !== 'movie') return passIf(kinds.includes(subject.kind));
  return fitRange(subject.durationMin, minDurationMin, maxDurationMin);
}

function fitYears({ kinds, yearFrom, yearTo }: QueryConstraints, subject: FitSubject): Fit {
  if (yearFrom === null && yearTo === null) return 'pass';
  // A channel is judged by its kind instead of a year, so it passes only when the query names
  // channels.
  if (subject.kind === 'channel') return passIf(kinds.includes('channel'));
  return fitRange(subject.year, yearFrom, yearTo);
}

function fitGenres({ genres }: QueryConstraints, subject: FitSubject): Fit {
  if (genres.length === 0) return 'pass';
  if (subject.genres.length === 0) return 'unknown';
  // One of the wanted genres is enough, as in "western ou sf".
  return passIf(genres.some(({ matches }) => hasGenre(subject, matches)));
}

function fitAudience({ audience }: QueryConstraints, subject: FitSubject): Fit {
  if (audience === null) return 'pass';
  // Tested before the family genres, so that "Animation" with "Horreur" fails. An item with
  // neither sort of genre, such as a comedy, stays "unknown".
  if (hasGenre(subject, GROWN_UP_GENRE_MATCHES)) return 'fail';
  return hasGenre(subject, FAMILY_GENRE_MATCHES) ? 'pass' : 'unknown';
}

function fitLanguages({ languages }: QueryConstraints, { audioLanguages }: FitSubject): Fit {
  if (languages.length === 0) return 'pass';
  if (audioLanguages.length === 0) return 'unknown';
  return passIf(languages.some((language) => audioLanguages.includes(language)));
}

function fitRange(value: number | null, min: number | null, max: number | null): Fit {
  // Both bounds are inclusive. A missing one is replaced by the value itself, which makes its
  // comparison true.
  return value === null ? 'unknown' : passIf(value >= (min ?? value) && value <= (max ?? value));
}

function hasGenre({ genres }: FitSubject, fragments: readonly string[]): boolean {
  return genres.some((genre) => isGenreOf(fragments, genre));
}

export function isGenreOf(fragments: readonly string[], genre: string): boolean {
  // Only the genre is folded here, so the fragments must come folded. They match inside words:
  // "famil" finds both "Familial" and "Famille".
  const folded = fold(genre);
  return fragments.some((fragment) => folded.includes(fragment));
}

function passIf(isMet: boolean): Fit {
  return isMet ? 'pass' : 'fail';
}
