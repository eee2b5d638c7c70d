/*
 * Works out how a match stands at any time from its kick-off, its end and its prepared plays,
 * keeping no state between calls. `momentOf` turns real time into minutes of play, and keeps the
 * plays up to that minute; the score is the sum of those.
 */
import { type BySide, type MatchStatus, MINUTE_MS, twoDigits } from '@/core/base';
import { type Play, scoreAfter } from './plays';
import type { Game } from './schedule';

/** A match as it stands at one time. */
export type Moment = {
  phase: MatchStatus;
  /** 0 before the start. */
  period: number;
  clock: string;
  /** From 0 to 1. */
  progress: number;
  plays: Play[];
  score: BySide<number>;
};

/** `pace` is the minutes of play in a real minute. What a half has left after them is added time. */
const FORMATS = {
  soccer: { periods: 2, periodMinutes: 45, breakMinutes: 16, pace: 1 },
  rugby: { periods: 2, periodMinutes: 40, breakMinutes: 18, pace: 1 },
  basketball: { periods: 4, periodMinutes: 12, breakMinutes: 15, pace: 0.4 },
};

export function momentOf(game: Game, now: number): Moment {
  const { espnSport, minutes } = game.competition;
  const { periods, periodMinutes, breakMinutes, pace } = FORMATS[espnSport];
  const halfMinutes = (periods * periodMinutes) / 2;
  const at = (phase: MatchStatus, played: number, period: number, clock = '') => {
    // A play later than the regular time, such as minute 91 in football, would never appear, even
    // once the match is over.
    const plays = game.plays.filter(({ minute }) => minute <= played);
    return { phase, period, clock, progress: played / (2 * halfMinutes), plays, score: scoreAfter(plays) };
  };
  // Comes first, since a postponed match still has a kick-off and an end.
  if (game.isPostponed) return at('postponed', 0, 0);
  if (now < game.kickOff) return at('upcoming', 0, 0);
  if (now >= game.end) return at('finished', 2 * halfMinutes, periods);

  const elapsed = (now - game.kickOff) / MINUTE_MS;
  // The break lies in the middle of the real duration. For 110 minutes of football, half-time runs
  // from minute 47 to 63, which leaves 2 minutes of added time in each half.
  const restart = (minutes + breakMinutes) / 2;
  if (elapsed >= restart - breakMinutes && elapsed < restart) return at('halftime', halfMinutes, periods / 2);
  const half = elapsed < restart ? 0 : 1;
  const inHalf = (elapsed - half * restart) * pace;
  const played = half * halfMinutes + Math.min(inHalf, halfMinutes);
  if (espnSport === 'basketball') {
    const secondsLeft = Math.floor((periodMinutes - (played % periodMinutes)) * 60);
    const clock = `${Math.floor(secondsLeft / 60)}:${twoDigits(secondsLeft % 60)}`;
    return at('live', played, Math.floor(played / periodMinutes) + 1, clock);
  }
  // After 46 real minutes the clock shows 45'+1'. After 63, the second half opens at 46', not 45'.
  const added = Math.ceil(inHalf - halfMinutes);
  const minute = Math.max(half * halfMinutes + 1, Math.floor(played));
  return at('live', played, half + 1, added > 0 ? `${minute}'+${added}'` : `${minute}'`);
}

export function periodOf({ competition }: Game, { minute }: Play): number {
  return Math.ceil(minute / FORMATS[competition.espnSport].periodMinutes);
}
