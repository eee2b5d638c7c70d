/** "football" is association football. */
export type Sport =
  'football' | 'rugby' | 'basket' | 'hockey' | 'american-football' | 'tennis' | 'handball' | 'volley';

/** "postponed" stands for every match that won't be played as planned; the match's note says why. */
export type MatchStatus = 'upcoming' | 'live' | 'halftime' | 'finished' | 'postponed';

export type Side = 'home' | 'away';

export type BySide<T> = { home: T; away: T };

/** A team, or a player in tennis. */
export type MatchSide = {
  name: string;
  shortName: string;
  abbreviation?: string;
  /** An https address. */
  crest?: string;
  /** "#rrggbb", in lower case. */
  color?: string;
  altColor?: string;
  /** Absent until the match starts. In tennis, the sets won. */
  score?: number;
};

export type PeriodScore = BySide<number> & { tiebreak?: Partial<BySide<number>> };

export type FormResult = 'W' | 'D' | 'L';

/** Decimal odds, at full precision. */
export type Odds = { homeWin: number; draw?: number; awayWin: number; source: string; updatedAt: number };

/** A match as a scoreboard gives it. An optional field is absent rather than empty. */
export type LiveMatch = {
  /** "espn:soccer/fra.1:123" */
  id: string;
  sport: Sport;
  league: string;
  leagueLabel: string;
  status: MatchStatus;
  /** Only while live, like `period`. */
  clock?: string;
  period?: string;
  note?: string;
  startsAt: number;
  venue?: string;
  home: MatchSide;
  away: MatchSide;
  periods?: PeriodScore[];
  odds?: Odds;
  form?: BySide<FormResult[]>;
  redCards?: BySide<number>;
};
