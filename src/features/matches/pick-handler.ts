import type { LiveMatch } from '@/core/base';
import { isPickable } from '@/core/picks';
import { navigate } from '@/state';

function pickPath(matchId: string): string {
  return `/pronostics?match=${encodeURIComponent(matchId)}`;
}

/** A card's "Pronostiquer" action, for as long as the match can be predicted. */
export function pickHandler(match: LiveMatch, now: number): (() => void) | undefined {
  return isPickable(match, now) ? () => navigate(pickPath(match.id)) : undefined;
}
