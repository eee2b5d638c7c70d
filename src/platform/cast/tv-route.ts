import type { CastBlock, CastRoute } from '@/core/playback';

export type TvRoute =
  { kind: 'here'; blocked: CastBlock | null } | { kind: 'cast'; device: string | null } | { kind: 'airplay' };

type AirplayInputs = { player: string | null; canSwitchPlayer: boolean; casting: boolean };

export function tvRoute({ casting, device, blocked }: CastRoute, airplay: boolean): TvRoute {
  if (casting) return { kind: 'cast', device };
  return airplay ? { kind: 'airplay' } : { kind: 'here', blocked };
}

/** What the player shows in place of a picture that plays elsewhere. */
export function tvCardCopy(route: TvRoute): { heading: string; hint: string } | null {
  switch (route.kind) {
    case 'here':
      return null;
    case 'cast':
      return {
        heading: `Lecture sur ${route.device?.trim() || 'Chromecast'}`,
        hint: 'Les commandes pilotent la télé.',
      };
    case 'airplay':
      return {
        heading: 'Lecture via AirPlay',
        hint: 'Pour revoir l’image ici, choisissez cet appareil dans AirPlay.',
      };
    default:
      throw new Error(`Unknown TV route ${JSON.stringify(route satisfies never)}`);
  }
}

/** Only Apple's own player can use AirPlay: from another one, the offer is to switch to it. */
export function airplayOffer({
  player,
  canSwitchPlayer,
  casting,
}: AirplayInputs): 'picker' | 'apple-player' | null {
  if (player === null || casting) return null;
  if (player === 'avplayer') return 'picker';
  return canSwitchPlayer ? 'apple-player' : null;
}
