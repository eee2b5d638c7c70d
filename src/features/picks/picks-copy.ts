/*
 * Turns picks data into the short French texts that cards, lists and messages show. The functions
 * keep no state, and those that depend on time take now as an argument, so that a caller can use
 * one clock for everything it draws.
 */
import { counted, DAY_MS, ordinal, plural } from '@/core/base';
import {
  buildRoomUrl,
  formatRoomCode,
  lockLine,
  type PickKind,
  type PicksBoard,
  type PicksMatch,
  type PicksPlayer,
  type PicksRound,
  type RankedPlayer,
} from '@/core/picks';

const KIND_LABELS: Record<PickKind, string> = {
  exact: 'Score exact',
  'result-difference': 'Bon résultat et bon écart',
  result: 'Bon résultat',
  partial: 'Total bien vu',
  miss: 'Raté',
};

export function scoreText(home: number, away: number): string {
  return `${home} – ${away}`;
}

/**
 * Here home and away are team names, whereas scoreText takes goals.
 */
export function matchNames({ home, away }: PicksMatch): string {
  return `${home} – ${away}`;
}

/**
 * The order of the cases matters. A void match is reported as such whatever its score, and a final
 * one whose score is missing falls through to the last line. There, either the locked flag or the
 * clock is enough to close the picks.
 */
export function matchStatusLine({ state, score, locked, startsAt }: PicksMatch, now: number): string {
  if (state === 'void') return 'Match annulé ou reporté · aucun point';
  if (state === 'final' && score) return `Terminé · ${scoreText(score.home, score.away)}`;
  return locked || now >= startsAt ? 'Pronostics fermés · résultat à venir' : lockLine(startsAt, now);
}

export function expiryLine(expiresAt: number, now: number): string {
  if (expiresAt <= now) return 'Salon expiré';
  // Rounded down: 2 days and 23 hours left read as 2 days, and less than a full day as a few
  // hours.
  const days = Math.floor((expiresAt - now) / DAY_MS);
  return `Salon valable encore ${days === 0 ? 'quelques heures' : counted(days, 'jour')}`;
}

export function myPlayer({ players, me }: PicksBoard): PicksPlayer | undefined {
  return players.find(({ ref }) => ref === me.ref);
}

/**
 * A missing board, or a player absent from it, counts as a streak of 0. A single day isn't worth a
 * line, so the text starts at 2.
 */
export function streakLine(board: PicksBoard | undefined): string | null {
  const streak = (board && myPlayer(board)?.streak) ?? 0;
  return streak > 1 ? `🔥 ${counted(streak, 'jour')} d’affilée` : null;
}

export function rankLabel({ rank, nickname, points }: RankedPlayer): string {
  return `${ordinal(rank)}, ${nickname}, ${plural(points, 'point')}`;
}

/**
 * Before the first scored match one phrase replaces both counts, rather than showing zeros.
 */
export function recordLine({ scored, exact, streak }: PicksPlayer): string {
  const played =
    scored === 0
      ? ['Pas encore de match joué']
      : [counted(exact, 'score exact', 'scores exacts'), counted(scored, 'match')];
  return [...played, ...(streak > 1 ? [`🔥 ${counted(streak, 'jour')}`] : [])].join(' · ');
}

export function winLine({ match, best }: PicksRound): string {
  const score = match.score ? ` (${scoreText(match.score.home, match.score.away)})` : '';
  return `${matchNames(match)}${score} · ${best} pts, le meilleur pronostic du salon.`;
}

export function inviteMessage(code: string, link = buildRoomUrl(code)): string {
  return `Viens pronostiquer avec moi sur Ivro ! Salon ${formatRoomCode(code)} (jeu gratuit, rien en jeu) : ${link}`;
}

/**
 * A null kind gives an empty string, so callers can put the result straight into a label.
 */
export function kindLabel(kind: PickKind | null): string {
  return kind ? KIND_LABELS[kind] : '';
}

export function pointsLabel(points: number): string {
  return points > 0 ? `+${counted(points, 'pt')}` : '0 pt';
}
