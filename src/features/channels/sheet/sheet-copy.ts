/*
 * Builds the French wording of the channel page from plain data and picks the days of replay to
 * show at first. The functions are pure, which lets them be tested without rendering a component.
 */
import { categoryLabel, type ReplayDay } from '@/core/catalogue';
import type { DecoratedChannel, ExplainedVariant } from '@/core/library';
import type { Variant } from '@/core/store';
import { languageLabel } from '@/features/languages';
import { plural } from '@/ui';

/**
 * Each pair holds the printed label and the key read from the score, in printing order. The const
 * assertion keeps the keys literal, so score[key] is type-checked.
 */
const SCORE_PARTS = [
  ['langue', 'language'],
  ['audio', 'audio'],
  ['qualité', 'quality'],
  ['fiabilité', 'reliability'],
  ['source', 'source'],
  ['codec', 'codec'],
  ['latence', 'latency'],
  ['secours', 'backup'],
] as const;

export function channelFacts(
  { category, language, number }: Pick<DecoratedChannel, 'category' | 'language' | 'number'>,
  versionCount: number,
): string {
  const facts = [
    categoryLabel(category),
    languageLabel(language),
    plural(versionCount, 'version', 'versions'),
  ];
  // The test is against null, so a channel numbered 0 would still show its number.
  return (number === null ? facts : [...facts, `n° ${number}`]).join(' · ');
}

export function trackRecord({ attempts, successes }: Pick<Variant, 'attempts' | 'successes'>): string {
  // Without the guard, a version never tried would divide 0 by 0 and print NaN. Two successes in
  // three attempts give 67 %.
  return attempts > 0 ? `${Math.round((successes / attempts) * 100)} % de lectures réussies` : 'jamais lue';
}

/** As many whole days as fit in `max` programmes, and always the first. */
export function firstDays(days: readonly ReplayDay[], max: number): ReplayDay[] {
  let count = 0;
  return days.filter(({ programs }, index) => {
    // The running total also counts the days left out, so it never falls and a short day can't
    // reappear after a gap. With a limit of 10, days of 4, 5 and 3 total 4, 9 and 12, which keeps
    // two.
    count += programs.length;
    return index === 0 || count <= max;
  });
}

/** What was read and decided, then why. */
export function explanationLines({ explanation, score }: ExplainedVariant): {
  facts: string[];
  reasons: string[];
} {
  const { raw, result, languageSignals, categorySignals, dedupKey } = explanation;
  // Each part is rounded separately and the total is read from the score, so the printed figures
  // may not add up to the last decimal.
  const parts = SCORE_PARTS.map(([label, key]) => `${label} ${score[key].toFixed(1)}`);
  return {
    facts: [
      `brut : ${raw.name}`,
      `groupe : ${raw.group ?? '—'}`,
      ...Object.entries(raw.metadata).map(([key, value]) => `${key} : ${value}`),
      ...Object.entries(result).map(([key, value]) => `→ ${key} : ${value}`),
    ],
    reasons: [
      ...languageSignals.map((signal) => `langue · ${signal}`),
      ...categorySignals.map((signal) => `catégorie · ${signal}`),
      `score : ${parts.join(' · ')} = ${score.total.toFixed(1)}`,
      `clé de regroupement : ${dedupKey}`,
    ],
  };
}
