/*
 * Reads a stored list of rooms entry by entry and builds a new list for each change, the latest
 * room first. Nothing here writes to storage: callers pass a list in and keep what comes back.
 */
import { isRecord } from '@/core/base';
import { normalizeRoomCode } from './room-codes';

export const PICKS_ROOMS_KEY = 'picks.rooms';
const MAX_PICKS_ROOMS = 8;

/** A room that the user belongs to, and their nickname in it. */
export type PicksRoom = { code: string; nickname: string; expiresAt: number };

/** Every room of a stored list, the expired ones too. */
export function readRooms(stored: unknown): PicksRoom[] {
  if (!Array.isArray(stored)) return [];
  return stored.filter(isRecord).flatMap(({ code: written, nickname, expiresAt }) => {
    // A bad code gives null and drops this entry alone; "abc-234" is kept as "ABC234".
    const code = typeof written === 'string' && normalizeRoomCode(written);
    return code && typeof nickname === 'string' && typeof expiresAt === 'number'
      ? { code, nickname, expiresAt }
      : [];
  });
}

export function currentRooms(stored: unknown, now: number): PicksRoom[] {
  return readRooms(stored).filter(({ expiresAt }) => expiresAt > now);
}

export function withRoom(rooms: readonly PicksRoom[], { code, nickname, expiresAt }: PicksRoom): PicksRoom[] {
  // Removing the code first keeps it unique. A ninth room pushes out the last one.
  return [{ code, nickname, expiresAt }, ...withoutRoom(rooms, code)].slice(0, MAX_PICKS_ROOMS);
}

export function withoutRoom(rooms: readonly PicksRoom[], code: string): PicksRoom[] {
  return rooms.filter((room) => room.code !== code);
}
