import { MINUTE_MS, twoDigits } from '@/core/base';
import { isPairingCode } from '@/core/sync/space/pairing-code';

/** How long an offer stays valid. */
export const PAIRING_TTL_MS = 5 * MINUTE_MS;

const LINK_PREFIX = 'ivro://sync?code=';

export function buildPairingUrl(code: string): string {
  return LINK_PREFIX + code;
}

/** The link's code; null for any other text. */
export function parsePairingUrl(text: string): string | null {
  const code = text.slice(LINK_PREFIX.length);
  return text.startsWith(LINK_PREFIX) && isPairingCode(code) ? code : null;
}

/** null once the offer has expired. */
export function pairingCountdown(expiresAt: number, now: number): string | null {
  const seconds = Math.ceil((expiresAt - now) / 1000);
  return seconds > 0 ? `Valable ${Math.floor(seconds / 60)}:${twoDigits(seconds % 60)}` : null;
}
