/*
 * Describes the moods as sets of genres and tells whether a film suits one. Names are folded both
 * when the table is built and when a film is checked, so the two sides compare alike.
 */
import { fold } from '@/core/base';

export type TonightMoodId = 'light' | 'tense' | 'family' | 'emotion';

/** A film suits a mood with at least one genre of `any` and none of `never`. Both hold folded names. */
export type TonightMood = {
  id: TonightMoodId;
  label: string;
  any: ReadonlySet<string>;
  never: ReadonlySet<string>;
};

export const TONIGHT_MOODS: readonly TonightMood[] = [
  mood('light', 'Léger', ['Comédie', 'Animation', 'Romance', 'Musique'], ['Horreur']),
  mood('tense', 'Tendu', ['Thriller', 'Policier', 'Horreur', 'Action', 'Guerre']),
  mood(
    'family',
    'Famille',
    ['Famille', 'Jeunesse', 'Animation', 'Aventure', 'Fantastique'],
    ['Horreur', 'Thriller', 'Guerre'],
  ),
  mood('emotion', 'Émotion', ['Drame', 'Romance', 'Histoire', 'Musique']),
];

export function suitsMood(genres: readonly string[], { any, never }: TonightMood): boolean {
  const folded = genres.map(fold);
  // One refused genre outweighs all the others: Comédie with Horreur is not "light", though it is
  // "tense". A film without genres suits no mood.
  return folded.some((genre) => any.has(genre)) && !folded.some((genre) => never.has(genre));
}

function mood(id: TonightMoodId, label: string, any: string[], never: string[] = []): TonightMood {
  return { id, label, any: new Set(any.map(fold)), never: new Set(never.map(fold)) };
}
