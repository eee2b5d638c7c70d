import type { LiveMatch, MatchStatus, Side } from '@/core/base';

export const SIDES: readonly Side[] = ['home', 'away'];

export function isRunning(status: MatchStatus): boolean {
  return status === 'live' || status === 'halftime';
}

export function hasStarted(status: MatchStatus): boolean {
  return isRunning(status) || status === 'finished';
}

export function scoreOf(match: LiveMatch, side: Side): number {
  return match[side].score ?? 0;
}
