import type { BySide } from '@/core/base';

export const PICKS_MATCH_STATES = ['open', 'final', 'void'] as const;
export const PICK_KINDS = ['exact', 'result-difference', 'result', 'partial', 'miss'] as const;

export type PickKind = (typeof PICK_KINDS)[number];

/** A predicted score. The joker doubles its points. */
export type MatchPick = BySide<number> & { joker: boolean };

export type JoinedRoom = { code: string; expiresAt: number; nickname: string; players: number };

export type PicksMatch = BySide<string> & {
  id: string;
  startsAt: number;
  /** "void": cancelled or postponed, and worth no points. */
  state: (typeof PICKS_MATCH_STATES)[number];
  locked: boolean;
  score: BySide<number> | null;
};

export type PicksPlayer = {
  /** The player's public name in this room; never the player id. */
  ref: string;
  nickname: string;
  points: number;
  /** How many exact scores were found, how many picks were scored, how many were made. */
  exact: number;
  scored: number;
  picks: number;
  badges: string[];
  /** Days in a row. */
  streak: number;
  /** Good results in a row. */
  run: number;
};

export type BoardEntry = MatchPick & {
  match: string;
  ref: string;
  /** null until the match is scored. */
  points: number | null;
  kind: PickKind | null;
};

/** A room as the cloud service has scored it. */
export type PicksBoard = {
  room: { code: string; expiresAt: number; players: number; creator: string | null };
  me: { ref: string; nickname: string; creator: boolean };
  players: PicksPlayer[];
  matches: PicksMatch[];
  entries: BoardEntry[];
};
