import type { Region } from '@/core/base';
import { regionName } from '@/core/cloud';
import type { HealthNotice } from '@/core/library';

export type BannerAdvice = { hint: string | null; action: 'stop-playback' | null };

/** `isHolding`: Ivro's own player streams from the notice's source. */
export function bannerAdvice(kind: HealthNotice['kind'], isHolding: boolean): BannerAdvice {
  if (kind !== 'connections') return { hint: null, action: null };
  if (isHolding) return { hint: 'C’est la lecture en cours dans Ivro.', action: 'stop-playback' };
  return {
    hint: 'Une autre application ou un autre appareil regarde avec ce compte. Arrêtez-la pour regarder ici.',
    action: null,
  };
}

export function tripQuestion(region: Region): string {
  return `Vous semblez être en ${regionName(region)}. Changer de région ?`;
}
