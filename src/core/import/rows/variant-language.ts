import { MIN_LANGUAGE_CONFIDENCE } from '@/core/catalogue';
import type { Variant } from '@/core/store';

type LanguageReading = Pick<Variant, 'language' | 'languageConfidence'>;

/** The language of the most confident variant (the first on a tie), when it counts as decided. */
export function bestLanguage(variants: readonly LanguageReading[]): { language: string; confidence: number } {
  let best: LanguageReading | undefined;
  for (const variant of variants) {
    if (!best || variant.languageConfidence > best.languageConfidence) best = variant;
  }
  return best && best.languageConfidence >= MIN_LANGUAGE_CONFIDENCE
    ? { language: best.language, confidence: best.languageConfidence }
    : { language: 'und', confidence: 0 };
}

export function channelLanguage(variants: readonly LanguageReading[]): string {
  return bestLanguage(variants).language;
}
