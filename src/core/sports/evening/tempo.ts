import { clamp, type LiveMatch, type Sport } from '@/core/base';
import { scoreOf } from '@/core/sports/match-state';

const CALM_TEMPO_MS = 1600;
const TEMPO_RANGE_MS = 900;
const PROGRESS_WEIGHT = 0.55;
const CLOSENESS_WEIGHT = 0.45;
const HALFWAY = 0.5;

/** The lead from which a match is no longer close at all. */
const SAFE_LEADS: Partial<Record<Sport, number>> = {
  basket: 15,
  'american-football': 14,
  rugby: 14,
  handball: 6,
};
const DEFAULT_SAFE_LEAD = 3;

/** The sports whose clock counts up, and their length in minutes. */
const MATCH_MINUTES: Partial<Record<Sport, number>> = { football: 90, rugby: 80, handball: 60 };

/** The sports whose clock counts each period down. */
const PERIODS: Partial<Record<Sport, { count: number; minutes: number }>> = {
  hockey: { count: 3, minutes: 20 },
  basket: { count: 4, minutes: 12 },
  'american-football': { count: 4, minutes: 15 },
};

/** The period of the stadium's heartbeat: the later and the closer the match, the shorter. */
export function tempoMs(match: LiveMatch): number {
  if (match.status !== 'live') return CALM_TEMPO_MS;
  const safeLead = SAFE_LEADS[match.sport] ?? DEFAULT_SAFE_LEAD;
  const lead = Math.abs(scoreOf(match, 'home') - scoreOf(match, 'away'));
  const closeness = 1 - Math.min(lead, safeLead) / safeLead;
  const intensity = PROGRESS_WEIGHT * clamp(progressOf(match), 0, 1) + CLOSENESS_WEIGHT * closeness;
  return Math.round(CALM_TEMPO_MS - TEMPO_RANGE_MS * intensity);
}

function progressOf({ sport, clock = '', period = '' }: LiveMatch): number {
  const matchMinutes = MATCH_MINUTES[sport];
  if (matchMinutes) {
    const minute = Number.parseInt(clock, 10);
    return Number.isNaN(minute) ? HALFWAY : minute / matchMinutes;
  }
  const periods = PERIODS[sport];
  const current = Number(/\d+/.exec(period)?.[0] ?? 0);
  if (!periods || current < 1) return HALFWAY;
  const [, minutes, seconds] = /^(\d+):(\d\d)$/.exec(clock) ?? [];
  const played = minutes ? 1 - (Number(minutes) + Number(seconds) / 60) / periods.minutes : HALFWAY;
  return (current - 1 + clamp(played, 0, 1)) / periods.count;
}
