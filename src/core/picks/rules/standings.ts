/*
 * Derives the ranking, the user's latest result and the win to celebrate from a board whose points
 * are already given. Finished matches are taken from the latest kick-off backwards: the
 * celebration looks at the first alone, while the shared result goes further back until it finds a
 * scored pick of the user.
 */
import { compareFrench, ordinal } from '@/core/base';
import type { BoardEntry, PicksBoard, PicksMatch, PicksPlayer } from '@/core/picks/wire/records';

export type RankedPlayer = PicksPlayer & { rank: number };

/** A room's last settled match, and who did best on it. */
export type PicksRound = { match: PicksMatch; winners: string[]; best: number };

export type PicksResult = { match: PicksMatch; entry: BoardEntry; rank: number };

type RoundEntry = Pick<BoardEntry, 'ref' | 'points'>;

const MEDALS = ['🥇', '🥈', '🥉'];

/** Players level on points share a rank, and the next rank is skipped. */
export function rankBoard(players: readonly PicksPlayer[]): RankedPlayer[] {
  // A rank is one more than the number of players with strictly more points: 12, 12, 9 gives 1, 1,
  // 3. Exact scores and names settle the order within a rank, not the rank.
  return players
    .map((player) => ({ ...player, rank: 1 + players.filter(({ points }) => points > player.points).length }))
    .sort((a, b) => b.points - a.points || b.exact - a.exact || compareFrench(a.nickname, b.nickname));
}

export function medalOf(rank: number): string | null {
  return MEDALS[rank - 1] ?? null;
}

/** Nobody wins a round in which nobody scored. */
function roundWinners(entries: readonly RoundEntry[]): string[] {
  const best = bestOf(entries);
  // Without the check for 0, everyone who scored 0 would win such a round.
  return best === 0 ? [] : entries.filter(({ points }) => points === best).map(({ ref }) => ref);
}

/** The last round, when the user won it and hasn't been told yet. */
export function shouldCelebrate(board: PicksBoard, celebratedMatchId: string | null): PicksRound | null {
  const [match] = latestFinals(board);
  if (!match || match.id === celebratedMatchId) return null;
  const entries = board.entries.filter((entry) => entry.match === match.id);
  const winners = roundWinners(entries);
  return winners.includes(board.me.ref) ? { match, winners, best: bestOf(entries) } : null;
}

export function myLatestResult(board: PicksBoard): PicksResult | null {
  const scored = board.entries.filter(({ ref, points }) => ref === board.me.ref && points !== null);
  for (const match of latestFinals(board)) {
    const entry = scored.find((candidate) => candidate.match === match.id);
    // A match that the user didn't pick, or that has no score, gives way to the one before it.
    if (!entry || !match.score) continue;
    const me = rankBoard(board.players).find(({ ref }) => ref === board.me.ref);
    return { match, entry, rank: me?.rank ?? 1 };
  }
  return null;
}

export function resultShareText({ match, entry, rank }: PicksResult, link?: string): string {
  const score = match.score ? `${match.score.home}-${match.score.away}` : '?';
  const points = entry.points ?? 0;
  const verdict = (points > 0 ? `✅ +${points}` : '❌ 0') + (entry.joker ? ' 🃏' : '');
  const place = ordinal(rank);
  const text = `${match.home} ${score} ${match.away} · mon pronostic ${entry.home}-${entry.away} ${verdict} · ${place} du salon`;
  return link ? `${text}\n${link}` : text;
}

function latestFinals({ matches }: PicksBoard): PicksMatch[] {
  // The filter makes a new array, so the sort leaves the board's own order alone.
  return matches.filter(({ state }) => state === 'final').sort((a, b) => b.startsAt - a.startsAt);
}

function bestOf(entries: readonly RoundEntry[]): number {
  // The leading 0 gives an empty list a best of 0 instead of -Infinity.
  return Math.max(0, ...entries.map(({ points }) => points ?? 0));
}
