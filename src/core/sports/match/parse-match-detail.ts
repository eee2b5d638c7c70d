/*
 * Turns an unknown JSON value into a MatchDetail, field by field, without throwing on a wrong
 * type. A reader for each part returns null when that part lacks what identifies it, and the
 * caller decides the cost: a team costs the whole detail, an event, statistic or player only
 * itself. Optional fields fall back on null or a default.
 */
import { type BySide, finiteOf, isRecord, type MatchStatus, oneOf } from '@/core/base';
import { type Fields, httpsUrl, list, rec } from '@/core/sports/espn/json-readers';
import {
  type Lineup,
  type LineupPlayer,
  MATCH_EVENT_KINDS,
  type MatchDetail,
  type MatchEvent,
  type MatchStat,
  type MatchTeam,
} from './match-detail';

const PHASES: readonly MatchStatus[] = ['upcoming', 'live', 'halftime', 'finished', 'postponed'];
const MAX_STATS = 14;
const MAX_EVENTS = 150;
const MAX_PLAYERS = 40;
/**
 * Six digits after the "#" are required, so "aabbcc" and short forms are refused.
 */
const COLOR = /^#[0-9a-f]{6}$/i;

/** Bounds every text and list of the service's response; null when it lacks its phase, a team or its date. */
export function parseMatchDetail(answer: unknown, id: string): MatchDetail | null {
  if (!isRecord(answer)) return null;
  const phase = oneOf(text(answer.phase, 12), PHASES);
  // A missing team is read as an empty one, which then fails for want of a name.
  const home = teamOf(rec(answer.home) ?? {});
  const away = teamOf(rec(answer.away) ?? {});
  const generatedAt = finiteOf(answer.generatedAt);
  // The date is compared with null because 0 is a valid number. The other three are never falsy
  // when valid.
  if (!phase || !home || !away || generatedAt === null) return null;
  // An attendance of 0 or less is treated as unknown and becomes null below.
  const attendance = finiteOf(answer.attendance) ?? 0;
  return {
    id,
    generatedAt,
    phase,
    clock: text(answer.clock, 12),
    period: finiteOf(answer.period),
    league: text(answer.league, 60),
    startsAt: finiteOf(answer.startsAt),
    home,
    away,
    stats: firstOf(answer.stats, MAX_STATS, statOf),
    events: firstOf(answer.events, MAX_EVENTS, eventOf),
    lineups: lineupsOf(rec(answer.lineups) ?? {}),
    venue: text(answer.venue, 120),
    attendance: attendance > 0 ? attendance : null,
    referee: text(answer.referee, 80),
  };
}

/** A number for each side, or null. */
export function parseScore(value: unknown): BySide<number> | null {
  const home = finiteOf(rec(value)?.home);
  const away = finiteOf(rec(value)?.away);
  // The test is against null, so 0-0 is a score, while one side alone is not.
  return home === null || away === null ? null : { home, away };
}

function teamOf(team: Fields): MatchTeam | null {
  const name = text(team.name, 80);
  if (!name) return null;
  // The cut at 7 characters drops an alpha channel: "#AABBCCDD" becomes "#AABBCC", then "#aabbcc".
  const color = text(team.color, 7);
  return {
    name,
    shortName: text(team.shortName, 60) ?? name,
    abbreviation: text(team.abbreviation, 6),
    logo: httpsUrl(text(team.logo, 300)) ?? null,
    color: color && COLOR.test(color) ? color.toLowerCase() : null,
    score: finiteOf(team.score),
    winner: team.winner === true,
  };
}

function eventOf(event: Fields): MatchEvent | null {
  const id = text(event.id, 60);
  const kind = oneOf(text(event.kind, 20), MATCH_EVENT_KINDS);
  // The id and a known kind are required. A kind that is not in MATCH_EVENT_KINDS drops the event,
  // so the page never meets one it can't title.
  if (!id || !kind) return null;
  return {
    id,
    kind,
    side: event.side === 'home' || event.side === 'away' ? event.side : null,
    minute: text(event.minute, 12),
    period: finiteOf(event.period),
    at: finiteOf(event.at) ?? 0,
    player: text(event.player, 80),
    assist: text(event.assist, 80),
    playerOut: text(event.playerOut, 80),
    score: parseScore(event.score),
    text: text(event.text, 200),
  };
}

function statOf(stat: Fields): MatchStat | null {
  const key = text(stat.key, 40);
  // A statistic carries `home` and `away` at its top level, so it can be read as a score.
  const values = parseScore(stat);
  if (!key || !values) return null;
  return {
    key,
    label: text(stat.label, 40) ?? key,
    ...values,
    homeText: text(stat.homeText, 20),
    awayText: text(stat.awayText, 20),
  };
}

function lineupsOf(lineups: Fields): BySide<Lineup> | null {
  const home = lineupOf(rec(lineups.home) ?? {});
  const away = lineupOf(rec(lineups.away) ?? {});
  // One line-up alone is dropped, as the type promises both sides or null.
  return home && away && { home, away };
}

function lineupOf(lineup: Fields): Lineup | null {
  const starters = firstOf(lineup.starters, MAX_PLAYERS, playerOf);
  // A bench without starters does not make a line-up.
  if (starters.length === 0) return null;
  return {
    formation: text(lineup.formation, 12),
    starters,
    bench: firstOf(lineup.bench, MAX_PLAYERS, playerOf),
  };
}

function playerOf(player: Fields): LineupPlayer | null {
  const name = text(player.name, 80);
  if (!name) return null;
  return {
    name,
    jersey: text(player.jersey, 4),
    position: text(player.position, 8),
    off: player.off === true,
    on: player.on === true,
  };
}

/**
 * The cut comes before the reading, so unreadable entries use up places: with a limit of 14 and
 * two bad entries among the first 14, 12 remain. It also bounds the work on a huge list. An entry
 * read as null becomes an empty array, which flatMap removes.
 */
function firstOf<T>(value: unknown, max: number, read: (fields: Fields) => T | null): T[] {
  return list(value)
    .slice(0, max)
    .filter(isRecord)
    .flatMap((fields) => read(fields) ?? []);
}

/**
 * A number is not converted, and a text that is empty once trimmed gives null, so callers can use
 * `??` for their defaults.
 */
function text(value: unknown, maxLength: number): string | null {
  return (typeof value === 'string' && value.trim().slice(0, maxLength)) || null;
}
