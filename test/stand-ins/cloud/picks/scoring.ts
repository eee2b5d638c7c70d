/*
 * Scores match predictions and sums them into a player's record. `matchOf` reads a game at a given
 * `now` and only gives a score once its phase is finished; `verdictOf` turns that score into
 * points on a scale chosen by sport. `recordOf` folds the verdicts into totals, runs and badges,
 * while `streakOf` looks at when the predictions were made and not at how they turned out.
 */
import { parisDay } from '@test/stand-ins/paris-time';
import { type Game, matchIdOf, momentOf } from '@test/stand-ins/scores';
import type { BySide } from '@/core/base';
import { type MatchPick, ORACLE_RUN, type PickKind, type PicksMatch, SNIPER_EXACT } from '@/core/picks';

export type Prediction = MatchPick & { game: Game; madeAt: number };

type Verdict = { points: number; kind: PickKind };

const MARGIN_BAND = 5;
const TOTAL_BAND = 10;

export function matchOf(game: Game, now: number): PicksMatch {
  const { phase, score } = momentOf(game, now);
  const isFinal = phase === 'finished';
  return {
    id: matchIdOf(game),
    home: game.home.shortName,
    away: game.away.shortName,
    startsAt: game.kickOff,
    state: game.isPostponed ? 'void' : isFinal ? 'final' : 'open',
    locked: phase !== 'upcoming',
    score: isFinal ? score : null,
  };
}

/** null until the match is over. */
export function verdictOf(prediction: Prediction, now: number): Verdict | null {
  const { score } = matchOf(prediction.game, now);
  if (!score) return null;
  const judge = prediction.game.competition.espnSport === 'basketball' ? byMargin : byScore;
  const { points, kind } = judge(prediction, score);
  // The joker doubles whatever the scale gave: an exact pick goes from 5 to 10, and a miss stays
  // at 0.
  return { points: prediction.joker ? 2 * points : points, kind };
}

/** A player's figures, from their predictions in order of kick-off. */
export function recordOf(predictions: readonly Prediction[], now: number) {
  let [points, exact, scored, run, bestRun] = [0, 0, 0, 0, 0];
  // `?? []` makes `flatMap` drop predictions without a verdict, so a match still to be decided
  // neither counts as scored nor ends a run.
  for (const verdict of predictions.flatMap((prediction) => verdictOf(prediction, now) ?? [])) {
    points += verdict.points;
    scored += 1;
    if (verdict.kind === 'exact') exact += 1;
    // A partial earns its point but still ends the run, since the winner was wrong.
    run = verdict.kind === 'miss' || verdict.kind === 'partial' ? 0 : run + 1;
    bestRun = Math.max(bestRun, run);
  }
  // Badges look at the best run, not the current one, so a later miss doesn't take the oracle
  // badge away.
  const badges = [exact >= SNIPER_EXACT && 'sniper', bestRun >= ORACLE_RUN && 'oracle'].filter(Boolean);
  return {
    points,
    exact,
    scored,
    picks: predictions.length,
    badges,
    streak: streakOf(predictions, now),
    run,
  };
}

function byScore(pick: BySide<number>, score: BySide<number>): Verdict {
  if (isExact(pick, score)) return { points: 5, kind: 'exact' };
  // Equal leads also mean the same winner: 2-1 against 3-2 is a lead of 1 both times, so 3 points.
  // Two draws both have a lead of 0, so a draw called with other goals gets 3 and never 2.
  if (leadOf(pick) === leadOf(score)) return { points: 3, kind: 'result-difference' };
  return hasSameOutcome(pick, score) ? { points: 2, kind: 'result' } : { points: 0, kind: 'miss' };
}

function byMargin(pick: BySide<number>, score: BySide<number>): Verdict {
  if (isExact(pick, score)) return { points: 5, kind: 'exact' };
  // The bonus is 1 or 0, for the total alone. A pick of 100-95 against 110-90 is 195 to 200, so 1;
  // the leads of 5 and 20 are 15 apart, so the pick ends with 2 + 1 = 3.
  const total = Number(Math.abs(pick.home + pick.away - score.home - score.away) <= TOTAL_BAND);
  if (!hasSameOutcome(pick, score)) return { points: total, kind: total ? 'partial' : 'miss' };
  return Math.abs(leadOf(pick) - leadOf(score)) <= MARGIN_BAND
    ? { points: 4 + total, kind: 'result-difference' }
    : { points: 2 + total, kind: 'result' };
}

/** The days in a row with a prediction, up to today or yesterday. */
function streakOf(predictions: readonly Prediction[], now: number): number {
  const days = new Set(predictions.map(({ madeAt }) => parisDay(madeAt)));
  // Without a prediction today, counting starts from yesterday, so a streak lasts until the day is
  // over. With days 10, 12 and 13 and today 14, `last` is 13 and the streak 2. This needs day
  // numbers that go up by one a day.
  const last = days.has(parisDay(now)) ? parisDay(now) : parisDay(now) - 1;
  let streak = 0;
  while (days.has(last - streak)) streak += 1;
  return streak;
}

function isExact(pick: BySide<number>, score: BySide<number>): boolean {
  return pick.home === score.home && pick.away === score.away;
}

function hasSameOutcome(pick: BySide<number>, score: BySide<number>): boolean {
  // The sign is 1 for a home win, 0 for a draw and -1 for an away win.
  return Math.sign(leadOf(pick)) === Math.sign(leadOf(score));
}

function leadOf({ home, away }: BySide<number>): number {
  return home - away;
}
