import type { BySide, MatchStatus, Side } from '@/core/base';

export const MATCH_EVENT_KINDS = [
  'goal',
  'penalty-goal',
  'own-goal',
  'penalty-missed',
  'yellow',
  'second-yellow',
  'red',
  'sub',
  'var',
  'score',
] as const;

export type MatchEventKind = (typeof MATCH_EVENT_KINDS)[number];

export type MatchTeam = {
  name: string;
  shortName: string;
  abbreviation: string | null;
  logo: string | null;
  color: string | null;
  score: number | null;
  winner: boolean;
};

export type MatchEvent = {
  id: string;
  kind: MatchEventKind;
  side: Side | null;
  minute: string | null;
  period: number | null;
  at: number;
  player: string | null;
  assist: string | null;
  /** Who leaves the pitch in a substitution. */
  playerOut: string | null;
  score: BySide<number> | null;
  text: string | null;
};

export type MatchStat = BySide<number> & {
  key: string;
  label: string;
  homeText: string | null;
  awayText: string | null;
};

export type LineupPlayer = {
  name: string;
  jersey: string | null;
  position: string | null;
  /** Was substituted. */
  off: boolean;
  /** Came on from the bench. */
  on: boolean;
};

export type Lineup = { formation: string | null; starters: LineupPlayer[]; bench: LineupPlayer[] };

/** A match as the cloud service reports it, for the match page. */
export type MatchDetail = BySide<MatchTeam> & {
  id: string;
  generatedAt: number;
  phase: MatchStatus;
  clock: string | null;
  period: number | null;
  league: string | null;
  startsAt: number | null;
  stats: MatchStat[];
  events: MatchEvent[];
  lineups: BySide<Lineup> | null;
  venue: string | null;
  attendance: number | null;
  referee: string | null;
};

export type MatchDetailResult = {
  detail: MatchDetail;
  /** The detail comes from an earlier read: the latest one failed, or was not made. */
  stale: boolean;
  fetchedAt: number;
};
