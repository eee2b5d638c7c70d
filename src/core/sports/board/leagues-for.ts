import { fold, type Sport } from '@/core/base';
import { BOARD_LEAGUES, type League, leaguesOf } from '@/core/sports/leagues';

/** The leagues worth reading to find one match: the main ones of its sport, and those it may name. */
export function leaguesFor(sport: Sport | null, competition: string | null): readonly League[] {
  if (!sport) return BOARD_LEAGUES;
  const leagues = leaguesOf(sport);
  if (!leagues.some(({ board }) => board)) return leagues;
  const named = fold(competition ?? '');
  return leagues.filter(({ board, label }) => board || isNamed(fold(label), named));
}

/** Titles also write "Liga portugaise" and "Matchs amicaux", and their competition has lost its leading "Match". */
function isNamed(label: string, named: string): boolean {
  return named.includes(label.replace(/^match |al$/g, ''));
}
