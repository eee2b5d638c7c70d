import { compactKey } from '@/core/base';
import { feedCountry, withoutVariantSuffix } from '@/core/catalogue';

const EXTENSION = /\.[a-z]{2,3}$/i;
const COUNTRY_EXTENSION = /\.([a-z]{2})$/i;

/** "TF1.fr@HD" and "tf1" are the same loose id. */
export function looseId(id: string): string {
  return compactKey(withoutVariantSuffix(id).replace(EXTENSION, ''));
}

export function countryOfId(id: string): string | null {
  const feed = feedCountry(id)?.country;
  if (feed) return feed;
  const country = COUNTRY_EXTENSION.exec(withoutVariantSuffix(id))?.[1]?.toUpperCase() ?? null;
  // The one internet ending that isn't the country's code.
  return country === 'UK' ? 'GB' : country;
}
