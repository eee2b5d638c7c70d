import type { CountryInfo } from '@/core/catalogue/tables/countries';
import { lookupCountry } from './countries';

const VARIANT_SUFFIX = /@[\w-]+$/;

/** "TF1.fr@SD" is a variant of "TF1.fr". */
export function withoutVariantSuffix(guideId: string): string {
  return guideId.includes('@') ? guideId.replace(VARIANT_SUFFIX, '') : guideId;
}

/** "BlueBloods.de@FR" is the French feed of a German channel, while "@SD" only names a quality. */
export function feedCountry(guideId: string): CountryInfo | null {
  const at = guideId.lastIndexOf('@');
  return at < 0 ? null : lookupCountry(guideId.slice(at + 1));
}
