/*
 * Chooses the one match to build the evening around. Each match is given a phase from its status
 * and start time, then checked for followed sides; those that pass both are sorted by importance,
 * the first is returned and the others are only counted. No state is kept, so the caller has to
 * plan again with a new now to move the countdown or drop an old match.
 */
import { HOUR_MS, type LiveMatch, MINUTE_MS, type Side } from '@/core/base';
import type { Interest } from '@/core/store';
import { type FollowedSides, followedSides } from './followed-sides';

const EVENING_AHEAD_MS = 6 * HOUR_MS;
const EVENING_FINISHED_KEEP_MS = 3 * HOUR_MS;
/**
 * How long a match still marked upcoming may stay past its announced start; its countdown is held
 * at 0 meanwhile.
 */
const MAX_LATENESS_MS = 20 * MINUTE_MS;

type EveningPhase = 'live' | 'halftime' | 'before' | 'finished';

export type MatchEvening = {
  match: LiveMatch;
  phase: EveningPhase;
  sides: FollowedSides;
  followed: Side | 'both';
  /** null once the match has started. */
  startsInMs: number | null;
  /** How many other matches of followed teams are on, or about to be. */
  others: number;
};

export type EveningInputs = {
  enabled?: boolean;
  interests: readonly Interest[];
  matches: readonly LiveMatch[];
  now: number;
  aheadMs?: number;
};

type Candidate = Pick<MatchEvening, 'match' | 'phase' | 'sides' | 'followed'>;

/**
 * Live and half-time share a rank, so a match does not lose its place during the break.
 */
const PHASE_ORDER: Record<EveningPhase, number> = { live: 0, halftime: 0, before: 1, finished: 2 };

/** The one match of a followed team that matters most now. */
export function planMatchEvening({
  enabled = true,
  interests,
  matches,
  now,
  aheadMs = EVENING_AHEAD_MS,
}: EveningInputs): MatchEvening | null {
  if (!enabled) return null;
  const candidates = matches.flatMap((match): Candidate[] => {
    const phase = phaseOf(match, now, aheadMs);
    if (!phase) return [];
    const sides = followedSides(match, interests);
    const followed = followedOf(sides);
    return followed ? [{ match, phase, sides, followed }] : [];
  });
  // flatMap has built a new array, so sorting in place leaves the caller's matches as they were.
  const [first, ...rest] = candidates.sort(byImportance);
  if (!first) return null;
  return {
    ...first,
    startsInMs: first.phase === 'before' ? Math.max(0, first.match.startsAt - now) : null,
    others: rest.filter(({ phase }) => phase !== 'finished').length,
  };
}

/**
 * Limits are inclusive and count from the kick-off, not the final whistle: a finished match that
 * began exactly 3 hours ago is still kept.
 */
function phaseOf({ status, startsAt }: LiveMatch, now: number, aheadMs: number): EveningPhase | null {
  switch (status) {
    case 'live':
    case 'halftime':
      return status;
    case 'finished':
      return now - startsAt <= EVENING_FINISHED_KEEP_MS ? 'finished' : null;
    case 'upcoming':
      return now - startsAt <= MAX_LATENESS_MS && startsAt - now <= aheadMs ? 'before' : null;
    case 'postponed':
      return null;
  }
}

function followedOf({ home, away }: FollowedSides): Candidate['followed'] | null {
  if (home) return away ? 'both' : 'home';
  return away ? 'away' : null;
}

function byImportance(a: Candidate, b: Candidate): number {
  // Finished matches are ranked latest first, before the two-followed-teams rule can apply.
  if (a.phase === 'finished' && b.phase === 'finished') return b.match.startsAt - a.match.startsAt;
  // A difference of 0 falls through to the next criterion. The id settles full ties, so the choice
  // does not depend on the order of the input.
  return (
    PHASE_ORDER[a.phase] - PHASE_ORDER[b.phase] ||
    Number(b.followed === 'both') - Number(a.followed === 'both') ||
    a.match.startsAt - b.match.startsAt ||
    Number(a.match.id > b.match.id) - Number(a.match.id < b.match.id)
  );
}
