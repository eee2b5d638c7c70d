/*
 * Words the state of a match for the top of its page, for the line about its facts, for the age of
 * the data and for stadium mode. These are pure functions: the current time is passed in as `now`,
 * so the same input gives the same text.
 */
import { type BySide, dottedLine, type LiveMatch } from '@/core/base';
import {
  type EveningStatus,
  hasStarted,
  isRunning,
  type MatchDetail,
  type MatchDetailResult,
  phaseLabel,
  scoreOf,
} from '@/core/sports';
import { statusView, versus } from '@/features/matches';
import { hhmm } from '@/ui';

/**
 * `centre` holds the two scores once the match has started, and before that a kick-off time or
 * "vs".
 */
export type HeroView = { status: string; centre: BySide<number> | string; label: string };

const JUST_NOW_S = 5;

export function heroView(match: LiveMatch, detail: MatchDetail, now: number): HeroView {
  // Without a start time, the match's `startsAt` is only the time of the response.
  const hasKickOff = detail.phase === 'upcoming' && detail.startsAt !== null;
  // A postponed match takes the second branch even with a start time, and then shows "vs" rather
  // than an hour.
  const status = hasKickOff ? statusView(match, now).primary : phaseLabel(detail);
  if (!hasStarted(detail.phase)) {
    return { status, centre: hasKickOff ? hhmm(match.startsAt) : 'vs', label: `${versus(match)}. ${status}` };
  }
  const score = { home: scoreOf(match, 'home'), away: scoreOf(match, 'away') };
  const label = `${match.home.shortName} ${score.home}, ${match.away.shortName} ${score.away}. ${status}`;
  return { status, centre: score, label };
}

export function factsLine({ venue, attendance, referee }: MatchDetail): string {
  return dottedLine(
    venue,
    attendance ? `${attendance} spectateurs` : null,
    referee && `Arbitre : ${referee}`,
  );
}

/** Null when the age of the data doesn't matter. */
export function freshnessLine({ detail, stale, fetchedAt }: MatchDetailResult, now: number): string | null {
  // Age matters while the match is running, half-time included, or when the copy is stale, even
  // for a finished match.
  if (!stale && !isRunning(detail.phase)) return null;
  return `${stale ? 'Connexion perdue · ' : ''}mis à jour ${updatedLabel(fetchedAt, now)}`;
}

function updatedLabel(fetchedAt: number, now: number): string {
  // Rounding comes before the comparisons: 4.4 s is "à l’instant", 59.5 s already counts as 1 min,
  // and 90 s as 2 min.
  const seconds = Math.round((now - fetchedAt) / 1000);
  if (seconds < JUST_NOW_S) return 'à l’instant';
  return seconds < 60 ? `il y a ${seconds} s` : `il y a ${Math.round(seconds / 60)} min`;
}

export function stadiumStatus(detail: MatchDetail): EveningStatus {
  // The phase is checked before the clock, since a finished match may still carry its last clock
  // value.
  if (!isRunning(detail.phase)) return { text: phaseLabel(detail), live: false };
  return { text: detail.clock ? `En direct · ${detail.clock}` : 'En direct', live: true };
}
