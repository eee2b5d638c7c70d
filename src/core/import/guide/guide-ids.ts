import { compactKey } from '@/core/base';

const VARIANT_SUFFIX = /@[\w-]+$/;
const EXTENSION = /\.[a-z]{2,3}$/i;
const COUNTRY_EXTENSION = /\.([a-z]{2})$/i;

/** "TF1.fr@HD" and "tf1" are the same loose id. */
export function looseId(id: string): string {
  return compactKey(id.replace(VARIANT_SUFFIX, '').replace(EXTENSION, ''));
}

export function countryOfId(id: string): string | null {
  return COUNTRY_EXTENSION.exec(id.replace(VARIANT_SUFFIX, ''))?.[1]?.toUpperCase() ?? null;
}
