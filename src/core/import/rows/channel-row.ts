import { itemIdOf } from '@/core/base';
import { buildSearchText, electChannel, lookupCountry, mostCommon, primaryLanguage } from '@/core/catalogue';
import { countryOfId } from '@/core/import/guide/guide-ids';
import type { ChannelRow, ChannelVariant } from '@/core/store';
import { channelLanguage } from './variant-language';

const MAX_ALT_NAMES = 4;

export function channelRowFrom(canonicalKey: string, variants: readonly ChannelVariant[]): ChannelRow | null {
  const elected = electChannel(canonicalKey, variants);
  if (!elected) return null;
  const { displayName: name, category } = elected;
  const language = channelLanguage(variants);
  const otherNames = new Set(variants.map((variant) => variant.displayName));
  otherNames.delete(name);
  return {
    id: itemIdOf(canonicalKey),
    canonicalKey,
    name,
    logoUrl: elected.logoUrl,
    category,
    language,
    country: channelCountry(variants, language),
    number: elected.number,
    tvgIds: elected.tvgIds,
    variantCount: elected.variantCount,
    popularity: elected.popularity,
    adult: elected.adult,
    searchText: buildSearchText({ name, category, altNames: [...otherNames].slice(0, MAX_ALT_NAMES) }),
  };
}

/** "BE| TF1" and "CH| TF1" are versions of the French channel whose guide id, "TF1.fr", they bear. */
function channelCountry(variants: readonly ChannelVariant[], language: string): string | null {
  const named = new Set(variants.map((variant) => variant.country));
  const countries = variants.map((variant) => {
    const idCountry = variant.tvgId && countryOfId(variant.tvgId);
    return idCountry && named.has(idCountry) ? idCountry : variant.country;
  });
  // France first, so that it wins where as many versions are from elsewhere.
  const country = mostCommon(countries.sort((a, b) => Number(b === 'FR') - Number(a === 'FR')));
  // French lists often tell the country of foreign versions only: "BE| TF1" doesn't make "TF1" Belgian.
  const mayBeFrench = language === 'fr' || language === 'und';
  const isForeign = country && primaryLanguage(lookupCountry(country)) !== 'fr';
  return mayBeFrench && isForeign && countries.includes(null) ? null : country;
}
