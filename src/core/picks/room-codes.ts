/** Without the signs that are mistaken for one another: 0, 1, I, L, O and U. */
export const ROOM_CODE_ALPHABET = '23456789ABCDEFGHJKMNPQRSTVWXYZ';
export const ROOM_CODE_LENGTH = 6;

const ROOM_CODE = new RegExp(`^[${ROOM_CODE_ALPHABET}]{${ROOM_CODE_LENGTH}}$`);
const ROOM_URL_PREFIX = 'ivro://pronostics?salon=';
const INVITE_URL = /^https:\/\/[^\s/?#]+\/j\/([^\s/?#]+)\/?$/;

export function normalizeRoomCode(typed: string): string | null {
  const code = typed.replace(/[\s-]/g, '').toUpperCase();
  return ROOM_CODE.test(code) ? code : null;
}

/** "ABC-234" */
export function formatRoomCode(code: string): string {
  return `${code.slice(0, 3)}-${code.slice(3)}`;
}

export function buildRoomUrl(code: string): string {
  return ROOM_URL_PREFIX + code;
}

/** Unlike the room link, this one also opens where Ivro isn't installed. */
export function buildInviteUrl(baseUrl: string, code: string): string {
  return `${baseUrl.replace(/\/+$/, '')}/j/${code}`;
}

export function parseRoomUrl(text: string): string | null {
  return text.startsWith(ROOM_URL_PREFIX) ? normalizeRoomCode(text.slice(ROOM_URL_PREFIX.length)) : null;
}

export function parseInviteUrl(text: string): string | null {
  return normalizeRoomCode(INVITE_URL.exec(text.trim())?.[1] ?? '');
}
