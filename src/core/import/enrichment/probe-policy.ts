import { DAY_MS, HOUR_MS, isYoungerThan, MINUTE_MS } from '@/core/base';
import { MIN_LANGUAGE_CONFIDENCE } from '@/core/catalogue';
import type { HeaderProbe, Variant } from '@/core/store';
import type { ContainerTrack } from './header/matroska';

export const ERROR_STRIKES_BEFORE_PAUSE = 3;
/** The wait after every request, for the panel's sake. */
export const PROBE_INTERVAL_MS = 500;
export const HEADER_NEGATIVE_TTL_MS = 180 * DAY_MS;
const HEADER_ERROR_RETRY_MS = HOUR_MS;
/** The confidence of a language read from the file, and of one that the panel or the player is sure of. */
export const HEADER_TRACK_WEIGHT = 0.9;
export const REPORTED_TRACK_WEIGHT = 0.8;

const FIRST_PAUSE_MS = 15 * MINUTE_MS;
export const MAX_PAUSE_MS = 4 * HOUR_MS;

export type LanguageState = Pick<Variant, 'languageStatus' | 'languageConfidence'>;

/** The length of consecutive pause number `pauses`. */
export function probePauseMs(pauses: number): number {
  return Math.min(FIRST_PAUSE_MS * 2 ** Math.max(0, pauses - 1), MAX_PAUSE_MS);
}

export function headerProbeDue(lastProbe: HeaderProbe | null, now: number): boolean {
  if (!lastProbe) return true;
  if (lastProbe.result === 'tracks') return false;
  const waitMs = lastProbe.result === 'error' ? HEADER_ERROR_RETRY_MS : HEADER_NEGATIVE_TTL_MS;
  return !isYoungerThan(waitMs, lastProbe.at, now);
}

/** Whether the panel should still be asked about a film whose header gave no language. */
export function awaitsPanel({ languageStatus, languageConfidence }: LanguageState): boolean {
  return (
    languageStatus === 'error' ||
    (languageStatus === 'unknown' && languageConfidence < MIN_LANGUAGE_CONFIDENCE)
  );
}

/** French when any track is, else the default track's language, else the first one known. */
export function headerLanguageOf(
  audio: readonly Pick<ContainerTrack, 'language' | 'isDefault'>[],
): string | null {
  const known = audio.filter(({ language }) => language !== null);
  const main =
    known.find(({ language }) => language === 'fr') ?? known.find(({ isDefault }) => isDefault) ?? known[0];
  return main?.language ?? null;
}
