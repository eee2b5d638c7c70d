/*
 * Decides whether a Chromecast can play a source and, if so, from which address and under which
 * content type. castEligibility goes from container to headers to address and returns a target or
 * a reason, which castBlockedCopy turns into the message for the user.
 */
import { parseUrl } from '@/core/base';
import { isLoopbackHost } from '@/core/device';
import type { MediaSource } from '@/core/playback/player/engine';
import { isWebAddress, xtreamHlsTwin } from '@/core/sources';
import type { CastMedia } from './cast-port';

const CAST_STREAM_BLOCKED = 'Ce flux ne peut pas être diffusé sur Chromecast';
const CAST_MKV_BLOCKED = 'Ce film est au format MKV, que Chromecast ne sait pas lire';

export type CastBlock = 'mkv' | 'stream';

export type CastTarget = Pick<CastMedia, 'url' | 'contentType'>;

export type CastDecision = ({ ok: true } & CastTarget) | { ok: false; reason: CastBlock };

const BLOCKED: CastDecision = { ok: false, reason: 'stream' };

/** The receiver fetches the stream by itself: it sends no headers of ours, and can't reach the phone. */
export function castEligibility({ url, container, headers }: MediaSource): CastDecision {
  // Must stay first, so that an MKV gets its own message even if its headers or address would
  // block it too.
  if (container === 'mkv') return { ok: false, reason: 'mkv' };
  if (Object.keys(headers ?? {}).length > 0) return BLOCKED;
  const address = isWebAddress(url) ? parseUrl(url) : null;
  if (!address || isLoopbackHost(address.hostname)) return BLOCKED;
  if (container === 'mp4') return { ok: true, url, contentType: 'video/mp4' };
  if (container === 'unknown') return BLOCKED;
  // The address to cast may differ from the source's own: what isn't HLS by now needs an HLS twin
  // or is blocked.
  const hlsUrl = container === 'hls' ? url : xtreamHlsTwin(url);
  return hlsUrl ? { ok: true, url: hlsUrl, contentType: 'application/x-mpegURL' } : BLOCKED;
}

export function castBlockedCopy(reason: CastBlock): string {
  return reason === 'mkv' ? CAST_MKV_BLOCKED : CAST_STREAM_BLOCKED;
}
