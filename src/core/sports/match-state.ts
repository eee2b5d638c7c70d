import type { LiveMatch, MatchStatus, Side } from '@/core/base';

export const SIDES: readonly Side[] = ['home', 'away'];

/** The note of a match that is only "postponed" until it starts, later the same day. */
export const DELAYED_NOTE = 'Retardé';

/** Announced or delayed: it may start any time from its kick-off on. */
export function isAwaited({ status, note }: LiveMatch): boolean {
  return status === 'upcoming' || note === DELAYED_NOTE;
}

export function isRunning(status: MatchStatus): boolean {
  return status === 'live' || status === 'halftime';
}

export function hasStarted(status: MatchStatus): boolean {
  return isRunning(status) || status === 'finished';
}

export function scoreOf(match: LiveMatch, side: Side): number {
  return match[side].score ?? 0;
}
