/*
 * Orders the variants of a channel by a sum of points, so that a strong point can make up for a
 * weak one. Scoring turns each property into its own term, using the user's preferences and the
 * limits of the device, and adds them up. Ranking sorts by that total once the user's own choice
 * has been put in front. The terms are returned with the total, so a caller can see what made a
 * variant win.
 */
import { type AudioVersion, compareFrench, type DeviceCapabilities, type Quality } from '@/core/base';
import { QUALITY_RANK } from '@/core/catalogue/tables/name-tokens';
import type { Variant } from '@/core/store';

/** How a variant has played so far; both are null when it was never tried. */
export type VariantHistory = { reliability: number | null; startupMs: number | null };

export type RankableVariant = VariantHistory &
  Pick<
    Variant,
    | 'id'
    | 'language'
    | 'languageConfidence'
    | 'audioVersion'
    | 'quality'
    | 'codec'
    | 'sourcePriority'
    | 'backup'
  >;

export type RankingContext = {
  preferredLanguages: readonly string[];
  audioOrder: readonly AudioVersion[];
  capabilities: DeviceCapabilities;
};

export type VariantScore = {
  language: number;
  audio: number;
  quality: number;
  reliability: number;
  source: number;
  codec: number;
  latency: number;
  backup: number;
  total: number;
};

export type ScoredVariant<V extends RankableVariant = Variant & VariantHistory> = {
  variant: V;
  score: VariantScore;
};

const QUALITY_POINTS: Record<Quality, number> = { SD: 3, HD: 8, FHD: 12, '4K': 16 };
const UNKNOWN_QUALITY_POINTS = 6;
/**
 * Less than the step from SD to 4K: a 4K stream on an FHD device keeps 16 - 6 = 10 points, still
 * above HD.
 */
const BEYOND_DEVICE_PENALTY = 6;
const RELIABILITY_POINTS = 20;
/**
 * Half the points, so that an untried variant stands between one that always works and one that
 * always fails.
 */
const UNTRIED_RELIABILITY = 0.5;
const STARTUP_MS_PER_POINT = 500;
const MAX_LATENCY_PENALTY = 10;
const BACKUP_PENALTY = 5;

/** The variants of a channel in the order to try them; the one the user chose comes first. */
export function rankVariants<V extends RankableVariant>(
  variants: readonly V[],
  context: RankingContext,
  overrideId?: string | null,
): ScoredVariant<V>[] {
  // Compared before the total, so the choice wins whatever its score. Without an override no id
  // matches, and the total decides.
  const chosen = ({ variant }: ScoredVariant<V>) => (variant.id === overrideId ? 1 : 0);
  return variants
    .map((variant) => ({ variant, score: scoreVariant(variant, context) }))
    .sort(
      (a, b) =>
        chosen(b) - chosen(a) || b.score.total - a.score.total || compareFrench(a.variant.id, b.variant.id),
    );
}

export function scoreVariant(variant: RankableVariant, context: RankingContext): VariantScore {
  const { audioVersion, startupMs } = variant;
  const terms = {
    language: languagePoints(variant, context.preferredLanguages),
    audio: positionPoints(audioVersion ? context.audioOrder.indexOf(audioVersion) : -1),
    quality: qualityPoints(variant.quality, context.capabilities),
    reliability: (variant.reliability ?? UNTRIED_RELIABILITY) * RELIABILITY_POINTS,
    source: positionPoints(variant.sourcePriority),
    codec: codecPoints(variant.codec, context.capabilities),
    latency: startupMs ? -Math.min(MAX_LATENCY_PENALTY, startupMs / STARTUP_MS_PER_POINT) : 0,
    backup: variant.backup ? -BACKUP_PENALTY : 0,
  };
  // Each entry of the terms is summed, so a new one counts without a change here; penalties must
  // therefore already be negative.
  const total = Object.values(terms).reduce((sum, term) => sum + term);
  // Totals that differ by less than a hundredth can become equal here, which leaves the order to
  // the id.
  return { ...terms, total: Math.round(total * 100) / 100 };
}

function languagePoints(
  { language, languageConfidence }: RankableVariant,
  preferred: readonly string[],
): number {
  const position = preferred.indexOf(language);
  // Confidence scales the points between half and full: the second language at 0.5 gets 22 × 0.75
  // = 16.5.
  return position < 0 ? 0 : (30 - 8 * position) * (0.5 + languageConfidence / 2);
}

function positionPoints(position: number): number {
  // First place gives 10, third 6, and the sixth or later 0. A negative position means not listed.
  return position < 0 ? 0 : Math.max(0, 10 - 2 * position);
}

function qualityPoints(quality: Quality | null, { maxQuality }: DeviceCapabilities): number {
  const points = quality ? QUALITY_POINTS[quality] : UNKNOWN_QUALITY_POINTS;
  const fitsDevice = QUALITY_RANK[quality ?? 'HD'] <= QUALITY_RANK[maxQuality];
  return fitsDevice ? points : points - BEYOND_DEVICE_PENALTY;
}

function codecPoints(codec: RankableVariant['codec'], { hevc }: DeviceCapabilities): number {
  switch (codec) {
    case 'HEVC':
      // This test must come first, because the text 'unknown' is truthy and would pass for
      // support.
      if (hevc === 'unknown') return -8;
      return hevc ? 0 : -25;
    case 'H264':
      return 2;
    case 'MPEG2':
      return -10;
    default:
      return 0;
  }
}
