import { type LiveMatch, MINUTE_MS, type Sport } from '@/core/base';
import { parseMatchup } from '@/core/clubs';
import type { Program } from '@/core/store';
import { isSameSide, matchSideIdentity, sideIdentity } from './side-identity';

/** How long before kick-off a match's programme may start. */
export const PRE_SHOW_MS = 75 * MINUTE_MS;
/** And how long after. */
export const LATE_START_MS = 30 * MINUTE_MS;

/** A match as the guide knows it: a sport event, a replay, or the reading of one title. */
export type LinkableEvent = {
  home: string;
  away: string;
  start: number;
  sport: Sport | null;
  homeKey?: string;
  awayKey?: string;
};

/** The scoreboard's match that is the same game; null also when several could be. */
export function findLiveMatch(event: LinkableEvent, matches: readonly LiveMatch[]): LiveMatch | null {
  const fitting = matches.filter((match) => fits(event, match));
  const [first = null] = fitting;
  return fitting.every(({ id }) => id === first?.id) ? first : null;
}

export function linkProgramme(
  { title, category, start }: Pick<Program, 'title' | 'category' | 'start'>,
  matches: readonly LiveMatch[],
): LiveMatch | null {
  const matchup = parseMatchup(title, category);
  if (!matchup) return null;
  const { home, away, sport } = matchup;
  const event = { home: home.label, away: away.label, start, sport, homeKey: home.key, awayKey: away.key };
  return findLiveMatch(event, matches);
}

/** The replay of a match, once it is finished. */
export function linkReplayMatch<Replay extends LinkableEvent>(
  match: LiveMatch,
  replays: readonly Replay[],
): Replay | null {
  if (match.status !== 'finished') return null;
  return replays.find((replay) => fits(replay, match)) ?? null;
}

export function startsAroundKickOff(start: number, { startsAt }: LiveMatch): boolean {
  return start >= startsAt - PRE_SHOW_MS && start <= startsAt + LATE_START_MS;
}

/** Guides don't always write the home side first. */
function fits(event: LinkableEvent, match: LiveMatch): boolean {
  const { sport } = match;
  if ((event.sport && event.sport !== sport) || !startsAroundKickOff(event.start, match)) return false;
  const first = sideIdentity([event.home], sport, event.homeKey);
  const second = sideIdentity([event.away], sport, event.awayKey);
  const home = matchSideIdentity(match.home, sport);
  const away = matchSideIdentity(match.away, sport);
  return (
    (isSameSide(first, home) && isSameSide(second, away)) ||
    (isSameSide(first, away) && isSameSide(second, home))
  );
}
