/*
 * Words the banners of the home page: the advice under a health notice and the question about a
 * change of region.
 */
import type { Region } from '@/core/base';
import { regionName } from '@/core/cloud';
import type { HealthNotice } from '@/core/library';

/** Before the countries that don't take "en". */
const PREPOSITIONS = new Map([
  ...['BR', 'CM', 'GH', 'KE', 'LU', 'MA', 'MX', 'NG', 'PT', 'GB', 'SN'].map((code) => [code, 'au'] as const),
  ...['NL', 'US'].map((code) => [code, 'aux'] as const),
]);

export type BannerAdvice = { hint: string | null; action: 'stop-playback' | null };

/** `isHolding`: Ivro's own player streams from the notice's source. */
export function bannerAdvice(kind: HealthNotice['kind'], isHolding: boolean): BannerAdvice {
  // Only a notice about connections gets a hint; the others stand on their text alone.
  if (kind !== 'connections') return { hint: null, action: null };
  if (isHolding) return { hint: 'C’est la lecture en cours dans Ivro.', action: 'stop-playback' };
  return {
    hint: 'Une autre application ou un autre appareil regarde avec ce compte. Arrêtez-la pour regarder ici.',
    action: null,
  };
}

export function tripQuestion(region: Region): string {
  // The map is keyed by country code: "PT" gives "au", "US" gives "aux", and a code it doesn't
  // hold, such as "FR", gives "en".
  return `Vous semblez être ${PREPOSITIONS.get(region.country) ?? 'en'} ${regionName(region)}. Changer de région ?`;
}
