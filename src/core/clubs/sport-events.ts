import { compareFrench, forEachSliced, groupBy, MINUTE_MS, type Sport, type TimeSlicer } from '@/core/base';
import { mostCommon } from '@/core/catalogue';
import type { Listing } from '@/core/store';
import { type Matchup, parseMatchup } from './parse-matchup';
import type { TeamRef } from './teams';

/** How long after an event's first programme another channel may start the same match. */
export const EVENT_START_TOLERANCE_MS = 20 * MINUTE_MS;

/** One match, over all the channels that show it. */
export type SportEvent<Member extends Listing = Listing> = {
  /** The home key, "|", the away key, "@" and the start. */
  key: string;
  title: string;
  home: string;
  away: string;
  homeKey: string;
  awayKey: string;
  competition: string | null;
  sport: Sport | null;
  /** The median of the members' starts, as `end` is of their ends. */
  start: number;
  end: number;
  /** The caller's own records, in the caller's order, at most one a channel. */
  members: Member[];
};

export type EventTiming =
  { phase: 'upcoming'; startsInMin: number } | { phase: 'live'; elapsedMin: number } | { phase: 'over' };

type Candidate<Member> = { programme: Member; matchup: Matchup; position: number };

type Cluster<Member> = { first: Candidate<Member>; byChannel: Map<string, Candidate<Member>> };

/** A match that is shown again later gives one event: the showing on most guide channels. */
export function clusterSportEvents<Member extends Listing>(
  programmes: readonly Member[],
): SportEvent<Member>[] {
  const candidates: Candidate<Member>[] = [];
  programmes.forEach((programme, position) => {
    const matchup = parseMatchup(programme.title, programme.category);
    if (matchup && programme.end > programme.start) candidates.push({ programme, matchup, position });
  });
  candidates.sort((a, b) => a.programme.start - b.programme.start);

  const pairs = groupBy(candidates, ({ matchup }) => `${matchup.home.key}|${matchup.away.key}`);
  return [...pairs.values()]
    .flatMap((pair) => bestOfEachSport(clustersOf(pair).filter(isCredible).map(toEvent)))
    .sort(
      (a, b) => a.start - b.start || b.members.length - a.members.length || compareFrench(a.title, b.title),
    );
}

/** The same for a whole guide window, yielding to the event loop while the titles are parsed. */
export async function findSportEvents<Member extends Listing>(
  programmes: readonly Member[],
  slicer: TimeSlicer,
): Promise<SportEvent<Member>[]> {
  const matches: Member[] = [];
  await forEachSliced(programmes, slicer, (programme) => {
    if (parseMatchup(programme.title, programme.category)) matches.push(programme);
  });
  return clusterSportEvents(matches);
}

/** How widely a match is shown. A list may have one channel six times, which its guide has once. */
export function guideChannelCount({ members }: Pick<SportEvent, 'members'>): number {
  return new Set(members.map(({ epgChannelId, channelId }) => epgChannelId ?? channelId)).size;
}

export function eventTiming({ start, end }: Pick<SportEvent, 'start' | 'end'>, now: number): EventTiming {
  if (now >= end) return { phase: 'over' };
  return now < start
    ? { phase: 'upcoming', startsInMin: Math.ceil((start - now) / MINUTE_MS) }
    : { phase: 'live', elapsedMin: Math.floor((now - start) / MINUTE_MS) };
}

/** The candidates are of one pair of sides, in the order of their start. */
function clustersOf<Member extends Listing>(candidates: readonly Candidate<Member>[]): Cluster<Member>[] {
  const clusters: Cluster<Member>[] = [];
  for (const candidate of candidates) {
    const { channelId } = candidate.programme;
    const cluster = clusters.find((open) => takes(open, candidate));
    if (!cluster) clusters.push({ first: candidate, byChannel: new Map([[channelId, candidate]]) });
    else if (!cluster.byChannel.has(channelId)) cluster.byChannel.set(channelId, candidate);
  }
  return clusters;
}

function takes({ first, byChannel }: Cluster<Listing>, { programme, matchup }: Candidate<Listing>): boolean {
  if (programme.start - first.programme.start > EVENT_START_TOLERANCE_MS) return false;
  if (first.matchup.sport && matchup.sport && first.matchup.sport !== matchup.sport) return false;
  for (const member of byChannel.values()) {
    if (programme.start < member.programme.end) return true;
  }
  return false;
}

/** A weak reading needs a second channel to confirm it. */
function isCredible({ first, byChannel }: Cluster<Listing>): boolean {
  return byChannel.size > 1 || first.matchup.strength === 'strong';
}

function toEvent<Member extends Listing>({ first, byChannel }: Cluster<Member>): SportEvent<Member> {
  const candidates = [...byChannel.values()].sort((a, b) => a.position - b.position);
  const members = candidates.map(({ programme }) => programme);
  const matchups = candidates.map(({ matchup }) => matchup);
  const home = labelOf(matchups.map((matchup) => matchup.home));
  const away = labelOf(matchups.map((matchup) => matchup.away));
  const homeKey = first.matchup.home.key;
  const awayKey = first.matchup.away.key;
  const start = lowerMedian(members.map((member) => member.start));
  return {
    key: `${homeKey}|${awayKey}@${start}`,
    title: `${home} – ${away}`,
    home,
    away,
    homeKey,
    awayKey,
    competition: commonestText(matchups.flatMap(({ competition }) => competition ?? [])),
    sport: matchups.find(({ sport }) => sport !== null)?.sport ?? null,
    start,
    end: lowerMedian(members.map((member) => member.end)),
    members,
  };
}

function bestOfEachSport<Event extends SportEvent>(events: Event[]): Event[] {
  events.sort((a, b) => guideChannelCount(b) - guideChannelCount(a) || a.start - b.start);
  return [...groupBy(events, ({ sport }) => sport).values()].flatMap((showings) => showings.slice(0, 1));
}

function labelOf(sides: readonly TeamRef[]): string {
  return sides.find(({ known }) => known)?.label ?? commonestText(sides.map(({ label }) => label)) ?? '';
}

/** Of equally common texts, the shorter. */
function commonestText(texts: string[]): string | null {
  return mostCommon(texts.sort((a, b) => a.length - b.length));
}

function lowerMedian(times: number[]): number {
  return times.sort((a, b) => a - b)[Math.floor((times.length - 1) / 2)] ?? 0;
}
