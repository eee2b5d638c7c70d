import { dayOf, groupBy, type LiveMatch, weekdayAndDate } from '@/core/base';
import { type PicksBoard, parisDay } from '@/core/picks';
import { matchNames } from '@/features/picks/picks-copy';

type Dated = Pick<LiveMatch, 'id' | 'startsAt'>;

export type MatchDayGroup<Match> = { title: string; matches: Match[] };

function dayTitle(startsAt: number, now: number): string {
  const distance = dayOf(startsAt) - dayOf(now);
  if (distance <= 1) return distance === 1 ? 'Demain' : 'Aujourd’hui';
  return weekdayAndDate(startsAt);
}

/** The match that the user came for is first; then one group per day. */
export function groupMatchesByDay<Match extends Dated>(
  matches: readonly Match[],
  now: number,
  focusId: string | null = null,
): MatchDayGroup<Match>[] {
  const sorted = [...matches].sort((a, b) => a.startsAt - b.startsAt);
  const focused = sorted.find(({ id }) => id === focusId);
  const days = groupBy(
    sorted.filter((match) => match !== focused),
    ({ startsAt }) => dayTitle(startsAt, now),
  );
  const groups = [...days].map(([title, ofDay]) => ({ title, matches: ofDay }));
  return focused ? [{ title: 'Le match choisi', matches: [focused] }, ...groups] : groups;
}

/** The match that would lose the user's joker to this one. The service counts days in Paris. */
export function jokerElsewhereOf({ entries, matches, me }: PicksBoard, match: Dated): string | null {
  const holder = entries
    .filter((entry) => entry.joker && entry.ref === me.ref && entry.match !== match.id)
    .map((entry) => matches.find(({ id }) => id === entry.match))
    .find((other) => other && parisDay(other.startsAt) === parisDay(match.startsAt));
  return holder ? matchNames(holder) : null;
}
