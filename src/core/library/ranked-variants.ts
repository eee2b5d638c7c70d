import { rankVariants, type VariantHistory, type VariantScore } from '@/core/catalogue';
import type { Variant } from '@/core/store';
import type { LibraryContext } from './library-deps';

export type RankedVariant = {
  variant: Variant & VariantHistory;
  score: VariantScore;
  /** The variant the user chose for this channel. */
  overridden: boolean;
};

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

function withHistory(variant: Variant): Variant & VariantHistory {
  const { attempts, successes, lastStartupMs } = variant;
  return { ...variant, reliability: attempts > 0 ? successes / attempts : null, startupMs: lastStartupMs };
}
