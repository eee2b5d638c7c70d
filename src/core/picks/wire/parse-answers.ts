/*
 * Turns the service's JSON answers into typed records, checking each field on the way. Identifying
 * fields are required, and a record without one of them becomes null as a whole; counts and flags
 * fall back to a default. A board needs its room and its user, then reads its three lists with one
 * parser each.
 */
import { finiteOf, isRecord, oneOf, readEntries, textsOf } from '@/core/base';
import { parseScore } from '@/core/sports';
import {
  type BoardEntry,
  type JoinedRoom,
  PICK_KINDS,
  PICKS_MATCH_STATES,
  type PicksBoard,
  type PicksMatch,
  type PicksPlayer,
} from './records';

type Fields = Record<string, unknown>;

export function parseRoomJoined(answer: Fields): JoinedRoom | null {
  const code = text(answer.code);
  const expiresAt = finiteOf(answer.expiresAt);
  const nickname = text(answer.nickname);
  // The expiry is compared with null because 0 is a valid number, which a plain falsy test would
  // take for missing.
  if (!code || expiresAt === null || !nickname) return null;
  return { code, expiresAt, nickname, players: finiteOf(answer.players) ?? 1 };
}

export function parseBoard(answer: Fields): PicksBoard | null {
  const { room, me } = answer;
  if (!isRecord(room) || !isRecord(me)) return null;
  const code = text(room.code);
  const expiresAt = finiteOf(room.expiresAt);
  const ref = text(me.ref);
  const nickname = text(me.nickname);
  if (!code || expiresAt === null || !ref || !nickname) return null;
  // Read before the room is built, because the length of this list replaces a missing player
  // count.
  const players = readEntries(answer.players, parsePlayer);
  return {
    room: { code, expiresAt, players: finiteOf(room.players) ?? players.length, creator: text(room.creator) },
    me: { ref, nickname, creator: me.creator === true },
    players,
    matches: readEntries(answer.matches, parseMatch),
    entries: readEntries(answer.entries, parseEntry),
  };
}

export function parseMatch(match: unknown): PicksMatch | null {
  if (!isRecord(match)) return null;
  const id = text(match.id);
  const home = text(match.home);
  const away = text(match.away);
  const startsAt = finiteOf(match.startsAt);
  const state = oneOf(match.state, PICKS_MATCH_STATES);
  if (!id || !home || !away || startsAt === null || !state) return null;
  // Only a literal true locks the match: 1 or "true" reads as false.
  return { id, home, away, startsAt, state, locked: match.locked === true, score: parseScore(match.score) };
}

function parsePlayer(player: Fields): PicksPlayer | null {
  const ref = text(player.ref);
  const nickname = text(player.nickname);
  if (!ref || !nickname) return null;
  // A missing or unusable count becomes 0, so it never costs the room a player.
  const count = (field: string) => finiteOf(player[field]) ?? 0;
  return {
    ref,
    nickname,
    points: count('points'),
    exact: count('exact'),
    scored: count('scored'),
    picks: count('picks'),
    badges: textsOf(player.badges),
    streak: count('streak'),
    run: count('run'),
  };
}

function parseEntry(entry: Fields): BoardEntry | null {
  const match = text(entry.match);
  const ref = text(entry.ref);
  // The predicted score lies in the entry's own fields, so the whole entry is passed. Without a
  // score the entry is refused.
  const predicted = parseScore(entry);
  if (!match || !ref || !predicted) return null;
  // Points stay null when absent, unlike a player's counts, since 0 would mean a scored pick that
  // earned nothing.
  return {
    match,
    ref,
    ...predicted,
    joker: entry.joker === true,
    points: finiteOf(entry.points),
    kind: oneOf(entry.kind, PICK_KINDS),
  };
}

function text(value: unknown): string | null {
  // An empty string becomes null too, so one falsy test covers missing, mistyped and empty fields.
  return (typeof value === 'string' && value) || null;
}
