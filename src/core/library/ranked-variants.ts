/*
 * Orders the variants of a channel for playback and, on request, explains how each was classified.
 * Stored variants gain a success rate and a startup time, and the ranking weighs them with the
 * user's preferences, the capabilities and the override. The explanation is added after ranking
 * and has no effect on the order.
 */
import {
  type EntryExplanation,
  explain,
  normalizeEntry,
  rankVariants,
  rawEntryOf,
  type VariantHistory,
  type VariantScore,
} from '@/core/catalogue';
import type { Variant } from '@/core/store';
import type { LibraryContext } from './library-deps';

export type RankedVariant = {
  variant: Variant & VariantHistory;
  score: VariantScore;
  /** The variant the user chose for this channel. */
  overridden: boolean;
};

export type ExplainedVariant = RankedVariant & { explanation: EntryExplanation };

/** The first to play comes first. */
export async function rankedVariants(
  { store, capabilities }: LibraryContext,
  channelId: string,
): Promise<RankedVariant[]> {
  const [variants, { preferredLanguages, audioVersionOrder }, override] = await Promise.all([
    store.library.variantsOfChannel(channelId),
    store.kv.preferences(),
    store.variants.override(channelId),
  ]);
  const context = { preferredLanguages, audioOrder: audioVersionOrder, capabilities: capabilities() };
  return rankVariants(variants.map(withHistory), context, override).map(({ variant, score }) => ({
    variant,
    score,
    overridden: variant.id === override,
  }));
}

/** Each variant is classified again. */
export async function explainChannel(
  context: LibraryContext,
  channelId: string,
): Promise<ExplainedVariant[]> {
  return (await rankedVariants(context, channelId)).map((ranked) => ({
    ...ranked,
    explanation: explain(normalizeEntry(rawEntryOf(ranked.variant))),
  }));
}

/**
 * Never tried gives null rather than 0 / 0, which would be NaN, and keeps an untried variant apart
 * from one that failed each time. Three successes in four attempts give 0.75.
 */
function withHistory(variant: Variant): Variant & VariantHistory {
  const { attempts, successes, lastStartupMs } = variant;
  return { ...variant, reliability: attempts > 0 ? successes / attempts : null, startupMs: lastStartupMs };
}
