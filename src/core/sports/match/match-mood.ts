/*
 * Picks one mood at most for a match, from its score, cards, shots and clock. The rules are tried
 * in order and the first that holds wins, so moving one changes the result.
 */
import { espnSportOf } from '@/core/sports/match-id';
import { hasStarted } from '@/core/sports/match-state';
import type { MatchDetail } from './match-detail';

export type MatchMood = {
  icon: 'flame' | 'alert' | 'star' | 'lock' | 'swords' | 'rocket';
  label: string;
  why: string;
};

// The moods count goals: the points of any other sport would read "198 buts".
const GOAL_SPORTS = new Set(['soccer', 'hockey']);
const LATE_MINUTE = 70;

export function matchMood(detail: MatchDetail): MatchMood | null {
  if (!hasStarted(detail.phase) || !GOAL_SPORTS.has(espnSportOf(detail.id))) return null;
  const home = detail.home.score ?? 0;
  const away = detail.away.score ?? 0;
  const goals = home + away;
  const gap = Math.abs(home - away);
  // A red weighs as two yellows: four yellows and one red give 4 + 2 = 6, enough for the cards
  // mood.
  const cards = totalOf(detail, 'yellowCards') + 2 * totalOf(detail, 'redCards');
  const shots = totalOf(detail, 'totalShots');
  // parseInt keeps the leading digits, so "70'" gives 70. Without a clock it gives NaN, which is
  // not late.
  const isLate = detail.phase === 'finished' || Number.parseInt(detail.clock ?? '', 10) >= LATE_MINUTE;

  if (goals >= 5) return { icon: 'flame', label: 'Match fou', why: `${goals} buts, ça n’arrête pas` };
  if (gap >= 3) return { icon: 'alert', label: 'Une démonstration', why: `${gap} buts d’écart` };
  if (cards >= 6) return { icon: 'flame', label: 'Ça chauffe', why: 'Beaucoup de cartons' };
  if (goals === 0 && isLate) {
    return shots >= 20
      ? { icon: 'star', label: 'Gardiens en feu', why: `${shots} tirs et toujours 0-0` }
      : { icon: 'lock', label: 'Verrouillé', why: 'Aucun but, deux défenses sérieuses' };
  }
  // Two goals at least: 1-1 and 2-1 qualify, 1-0 doesn't.
  if (gap <= 1 && goals >= 2 && isLate) {
    const why = gap === 0 ? 'À égalité jusqu’au bout' : 'Un seul but d’écart jusqu’au bout';
    return { icon: 'swords', label: 'Duel serré', why };
  }
  return shots >= 24 ? { icon: 'rocket', label: 'Ça tire de partout', why: `${shots} tirs` } : null;
}

/**
 * A missing statistic counts as 0, so a late 0-0 without shot figures reads as locked.
 */
function totalOf({ stats }: MatchDetail, key: string): number {
  const stat = stats.find((candidate) => candidate.key === key);
  return stat ? stat.home + stat.away : 0;
}
