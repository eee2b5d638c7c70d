import { buildPairingUrl, parsePairingUrl } from '@/core/sync';

/** A pairing link carries its code and nothing else. */
export function codeFromLinkParams({ code, ...others }: Record<string, unknown>): string | null {
  if (typeof code !== 'string' || Object.keys(others).length > 0) return null;
  return parsePairingUrl(buildPairingUrl(code));
}
