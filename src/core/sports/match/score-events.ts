import type { LiveMatch, Side, Sport } from '@/core/base';
import { hasStarted, isAwaited, isRunning, isSuspended, SIDES, scoreOf } from '@/core/sports/match-state';

export type ScoreEvent = {
  /** The same from one poll to the next. */
  key: string;
  kind: 'goal' | 'red-card' | 'final';
  matchId: string;
  /** The snapshot in which the event shows. */
  match: LiveMatch;
  /** null at the final whistle, and when both sides scored between two snapshots. */
  side: Side | null;
  at: number;
};

type Change = Pick<ScoreEvent, 'kind' | 'side'> & { suffix: string };

const GOAL_SPORTS = new Set<Sport>(['football', 'hockey']);

/** What happened between two snapshots of a match. A match seen for the first time has no events. */
export function scoreEvents(
  previous: LiveMatch | null | undefined,
  current: LiveMatch,
  at: number,
): ScoreEvent[] {
  if (previous?.id !== current.id) return [];
  // A suspended match is read without its score, which is no news when it resumes.
  if (isSuspended(previous) || !(hasStarted(previous.status) || isAwaited(previous))) return [];
  // Whoever opens the app after the match has missed it all: a goal would seem to fall now.
  if (current.status === 'finished' && !isRunning(previous.status)) return [];
  return [
    ...goals(previous, current),
    ...redCards(previous, current),
    ...finalWhistle(previous, current),
  ].map(({ kind, side, suffix }) => ({
    key: `${current.id}:${suffix}`,
    kind,
    matchId: current.id,
    match: current,
    side,
    at,
  }));
}

export function scoreEventCopy(
  { kind, match, side }: ScoreEvent,
  { hideScores }: { hideScores: boolean },
): { title: string; body: string } {
  const { home, away, leagueLabel } = match;
  const hiddenLine = `${home.shortName} – ${away.shortName}`;
  const line = hideScores ? hiddenLine : `${home.shortName} ${scoreText(match)} ${away.shortName}`;
  const clock = match.clock ? ` · ${match.clock}` : '';
  switch (kind) {
    case 'goal':
      return { title: hideScores ? `But dans ${line}` : `But ! ${line}${clock}`, body: leagueLabel };
    case 'red-card':
      return {
        title: `Carton rouge · ${side ? match[side].shortName : hiddenLine}${clock}`,
        body: `${line} · ${leagueLabel}`,
      };
    case 'final':
      return { title: `Fin du match · ${line}`, body: leagueLabel };
  }
}

function goals(previous: LiveMatch, current: LiveMatch): Change[] {
  if (!GOAL_SPORTS.has(current.sport) || current.status === 'upcoming') return [];
  const [side, otherSide] = SIDES.filter((each) => scoreOf(current, each) > scoreOf(previous, each));
  return side ? [{ kind: 'goal', side: otherSide ? null : side, suffix: `goal:${scoreText(current)}` }] : [];
}

function redCards(previous: LiveMatch, current: LiveMatch): Change[] {
  if (current.sport !== 'football') return [];
  const count = (match: LiveMatch, side: Side) => match.redCards?.[side] ?? 0;
  return SIDES.filter((side) => count(current, side) > count(previous, side)).map((side) => ({
    kind: 'red-card',
    side,
    suffix: `red:${side}:${count(current, side)}`,
  }));
}

function finalWhistle(previous: LiveMatch, current: LiveMatch): Change[] {
  const hasEnded = isRunning(previous.status) && current.status === 'finished';
  return hasEnded ? [{ kind: 'final', side: null, suffix: 'final' }] : [];
}

function scoreText(match: LiveMatch): string {
  return `${scoreOf(match, 'home')}-${scoreOf(match, 'away')}`;
}
