/**
 * Lists the badges with their French captions, which quote the two thresholds.
 */
export const SNIPER_EXACT = 3;
export const ORACLE_RUN = 5;

export type PickBadge = { id: string; emoji: string; label: string; how: string };

export const PICK_BADGES: readonly PickBadge[] = [
  { id: 'sniper', emoji: '🎯', label: 'Sniper', how: `${SNIPER_EXACT} scores exacts` },
  { id: 'oracle', emoji: '🔮', label: 'Oracle', how: `${ORACLE_RUN} bons résultats d’affilée` },
];

export function knownPickBadges(ids: readonly string[]): PickBadge[] {
  // Filtering the list, not the ids, ignores unknown or repeated ids.
  return PICK_BADGES.filter(({ id }) => ids.includes(id));
}
