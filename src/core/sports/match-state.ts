import type { LiveMatch, MatchStatus, Side } from '@/core/base';

export const SIDES: readonly Side[] = ['home', 'away'];

/** The notes of a match that is only "postponed" until it starts, or goes on, later the same day. */
export const DELAYED_NOTE = 'Retardé';
export const SUSPENDED_NOTE = 'Suspendu';

/** Announced, delayed or suspended: it may start, or go on, any time from its kick-off on. */
export function isAwaited(match: LiveMatch): boolean {
  return match.status === 'upcoming' || match.note === DELAYED_NOTE || isSuspended(match);
}

export function isSuspended({ note }: LiveMatch): boolean {
  return note === SUSPENDED_NOTE;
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
