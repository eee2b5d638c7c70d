import { collapseSpaces, isRecord } from '@/core/base';
import { bytesToHex } from '@/core/device';

export const PICKS_IDENTITY_KEY = 'picks.identity';
export const MAX_NICKNAME_CHARS = 20;

const PLAYER_ID_BYTES = 16;
const PLAYER_ID = /^[0-9a-f]{32}$/;
const INVISIBLE = /[\p{Cc}\p{Cf}\p{Zl}\p{Zp}]/gu;

export type PicksIdentity = {
  /** The only proof of who the player is: never show it, never log it. */
  playerId: string;
  /** The last one that the cloud service accepted. */
  nickname: string | null;
};

export function newPlayerId(): string {
  return bytesToHex(crypto.getRandomValues(new Uint8Array(PLAYER_ID_BYTES)));
}

export function isPlayerId(value: unknown): value is string {
  return typeof value === 'string' && PLAYER_ID.test(value);
}

export function readIdentity(stored: unknown): PicksIdentity | null {
  if (!isRecord(stored) || !isPlayerId(stored.playerId)) return null;
  return {
    playerId: stored.playerId,
    nickname: typeof stored.nickname === 'string' ? stored.nickname : null,
  };
}

/** null when nothing visible is left. */
export function cleanNickname(typed: string): string | null {
  const visible = collapseSpaces(typed.replace(INVISIBLE, ''));
  return [...visible].slice(0, MAX_NICKNAME_CHARS).join('').trim() || null;
}
