export const MAX_PICK_SCORE = 199;
const MAX_SETS = 3;
const MIN_SETS = 2;

// The cloud service scores the picks; these tables only tell the players how.
export const POINTS = { exact: 5, result: 2, difference: 1 } as const;
export const MARGIN_POINTS = { winner: 2, margin: 2, total: 1 } as const;
export const SETS_POINTS = { winner: 2, sets: 3 } as const;

/** `sport` is ESPN's word for it. In tennis, the score is in sets. */
export function isPickFor(sport: string, home: number, away: number): boolean {
  if (![home, away].every((score) => Number.isInteger(score) && score >= 0 && score <= MAX_PICK_SCORE))
    return false;
  if (sport !== 'tennis') return true;
  const winnerSets = Math.max(home, away);
  return home !== away && winnerSets >= MIN_SETS && winnerSets <= MAX_SETS;
}
