import { parseUrl } from '@/core/base';
import { restorePlaceholders } from './locator';

/** The parts of a panel's live address; `user` and `password` are kept as written, placeholders included. */
export type LiveStream = { origin: string; user: string; password: string; id: string; extension: string };

const LIVE_PATH = /^\/(?:live\/)?([^/]+)\/([^/]+)\/(\d+)(\.\w+)?$/;
const LIVE_EXTENSION = /^(?:\.ts|\.m3u8?)?$/i;
const ON_DEMAND_PATH = /^\/(?:movie|series)\//;

export function liveStreamOf(address: string): LiveStream | null {
  const url = parseUrl(address);
  if (!url || ON_DEMAND_PATH.test(url.pathname)) return null;
  const [, user, password, id, extension = ''] = LIVE_PATH.exec(restorePlaceholders(url.pathname)) ?? [];
  if (!user || !password || !id || !LIVE_EXTENSION.test(extension)) return null;
  return { origin: `${url.protocol}//${url.host}`, user, password, id, extension };
}

/** The HLS form of a panel's MPEG-TS live stream. The twin of a locator is a locator. */
export function xtreamHlsTwin(url: string): string | null {
  const stream = liveStreamOf(url);
  if (!stream || (stream.extension !== '' && stream.extension !== '.ts')) return null;
  return `${stream.origin}/live/${stream.user}/${stream.password}/${stream.id}.m3u8`;
}
