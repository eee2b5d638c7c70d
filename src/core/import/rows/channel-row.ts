import { stableId } from '@/core/base';
import { buildSearchText, electChannel } from '@/core/catalogue';
import type { ChannelRow, ChannelVariant } from '@/core/store';
import { channelCountries } from './channel-countries';
import { channelLanguage } from './variant-language';

const MAX_ALT_NAMES = 4;

export function channelRowFrom(canonicalKey: string, variants: readonly ChannelVariant[]): ChannelRow | null {
  const elected = electChannel(canonicalKey, variants);
  if (!elected) return null;
  const { displayName: name, category } = elected;
  const otherNames = new Set(variants.map((variant) => variant.displayName));
  otherNames.delete(name);
  return {
    id: stableId('ch', canonicalKey),
    canonicalKey,
    name,
    logoUrl: elected.logoUrl,
    category,
    language: channelLanguage(variants),
    countries: channelCountries(variants),
    number: elected.number,
    tvgIds: elected.tvgIds,
    variantCount: elected.variantCount,
    popularity: elected.popularity,
    adult: elected.adult,
    searchText: buildSearchText({ name, category, altNames: [...otherNames].slice(0, MAX_ALT_NAMES) }),
  };
}
