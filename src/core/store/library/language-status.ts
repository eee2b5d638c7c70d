import { oneOf } from '@/core/base';

const LANGUAGE_STATUSES = ['unknown', 'unavailable', 'hint', 'decided', 'error'] as const;

/** How far a variant's language is settled. */
export type LanguageStatus = (typeof LANGUAGE_STATUSES)[number];

export const DECIDED_CONFIDENCE = 0.3;
/** From this confidence on, a decided language is never replaced by a weaker reading. */
export const STRONG_LANGUAGE_CONFIDENCE = 0.75;
/** From this confidence on, a language that is only listed counts as heard. */
export const HEARD_LANGUAGE_CONFIDENCE = 0.8;
export const CONFIDENCE_TOLERANCE = 0.001;
const HINT_CONFIDENCE = 0.2;

export function languageStatusOf(text: string | null | undefined): LanguageStatus {
  return oneOf(text, LANGUAGE_STATUSES) ?? 'unknown';
}

export function languageStatusForConfidence(confidence: number): LanguageStatus {
  if (confidence >= DECIDED_CONFIDENCE) return 'decided';
  return Math.abs(confidence - HINT_CONFIDENCE) < CONFIDENCE_TOLERANCE ? 'hint' : 'unknown';
}
