import { compareFrench } from '@/core/base';
import {
  HEADER_TRACK_WEIGHT,
  type LanguageState,
  REPORTED_TRACK_WEIGHT,
} from '@/core/import/enrichment/probe-policy';
import { CONFIDENCE_TOLERANCE, type Variant } from '@/core/store';

const CATEGORY_DEAD_AFTER = 30;

const NAMES_A_LANGUAGE = /\b(?:in english|in french|anglais|en fran[cç]ais)\b/i;
const SHELF_SCORES = { namesLanguage: 0, other: 1, none: 2 };
const DEAD_SHELF_PENALTY = 10;

export type ShelvedFilm = LanguageState & Pick<Variant, 'rawGroup'>;

/** A shelf is the group a film came in. This counts, for each, how often examining its films paid off. */
export class ShelfTally {
  private readonly counts = new Map<string, { examined: number; hits: number }>();

  /** A `count` of -1 removes a film. */
  add(film: ShelvedFilm, count = 1): void {
    if (!film.rawGroup || !isExamined(film)) return;
    const { examined = 0, hits = 0 } = this.counts.get(film.rawGroup) ?? {};
    this.counts.set(film.rawGroup, {
      examined: examined + count,
      hits: hits + (isProbeHit(film) ? count : 0),
    });
  }

  /** The lower, the sooner the shelf's films are examined. */
  scoreOf(rawGroup: string | null): number {
    if (!rawGroup) return SHELF_SCORES.none;
    const { examined = 0, hits = 0 } = this.counts.get(rawGroup) ?? {};
    const isDead = examined >= CATEGORY_DEAD_AFTER && hits === 0;
    const score = NAMES_A_LANGUAGE.test(rawGroup) ? SHELF_SCORES.namesLanguage : SHELF_SCORES.other;
    return isDead ? score + DEAD_SHELF_PENALTY : score;
  }
}

/** The order of examination. `ProbeQueue` hands films out in this order without ever sorting them. */
export function rankProbeQueue<Film extends Pick<Variant, 'id' | 'rawGroup'>>(
  films: readonly ShelvedFilm[],
  candidates: readonly Film[],
): Film[] {
  const tally = new ShelfTally();
  for (const film of films) tally.add(film);
  return [...candidates].sort(
    (a, b) => tally.scoreOf(a.rawGroup) - tally.scoreOf(b.rawGroup) || compareFrench(a.id, b.id),
  );
}

function isExamined(film: LanguageState): boolean {
  return film.languageStatus === 'unavailable' || film.languageStatus === 'hint' || isProbeHit(film);
}

/** Only the examination gives these confidences; names and groups give others. */
function isProbeHit({ languageStatus, languageConfidence }: LanguageState): boolean {
  const isAbout = (weight: number) => Math.abs(languageConfidence - weight) < CONFIDENCE_TOLERANCE;
  return languageStatus === 'decided' && (isAbout(REPORTED_TRACK_WEIGHT) || isAbout(HEADER_TRACK_WEIGHT));
}
