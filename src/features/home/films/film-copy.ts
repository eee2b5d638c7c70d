/*
 * Builds the French wording for films in progress and for the choice of a film for tonight. The
 * functions are pure: null stands for an unknown or unset value and picks a wording of its own.
 */
import { dottedLine } from '@/core/base';
import type { ContinueWatchingItem, TonightNote } from '@/core/vod';
import { quoted } from '@/ui';

export function continueDetail(item: ContinueWatchingItem): string {
  const { leftMin } = item.resume;
  // Compared with null so that 0 still reads "0 min restantes"; a plain truth test would drop it.
  const left = leftMin === null ? null : `${leftMin} min restantes`;
  if (item.kind === 'movie') return left ?? 'En cours';
  return dottedLine(`S${item.season}`, `Épisode ${item.episode}`, left);
}

export function filmTonightHeading(minutes: number | null): { title: string; why: string } {
  return minutes === null
    ? { title: 'Un film ce soir', why: 'd’après vos goûts' }
    : { title: `J’ai ${minutes} minutes`, why: 'des films qui tiennent dans votre soirée' };
}

/**
 * Null means there is nothing to say: films were found and no note came with them. There is no
 * default case, so under strict null checks a new kind of note fails to compile until it has its
 * copy.
 */
export function filmTonightCopy(note: TonightNote | null, isEmpty: boolean): string | null {
  switch (note) {
    case 'few-known-durations':
      return isEmpty
        ? `Peu de films dont la durée est connue : essayez ${quoted('Tout')}.`
        : 'Peu de films dont la durée est connue.';
    case 'few-matches':
      return isEmpty
        ? 'Aucun film pour ce créneau. Essayez un autre moment ou une autre humeur.'
        : 'Peu de films pour ce créneau.';
    case null:
      return isEmpty ? 'Aucun film à proposer pour l’instant.' : null;
  }
}
