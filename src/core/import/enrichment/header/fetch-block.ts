import { isRecord, type Logger } from '@/core/base';
import {
  discardBody,
  type HttpClient,
  type HttpResponse,
  REDIRECT_STATUSES,
  readFirstBytes,
} from '@/core/sources';
import type { HeaderProbeResult } from '@/core/store';

/** Also the most that is read from a server that ignores ranges. */
export const FIRST_RANGE_BYTES = 384 * 1024;
const PROBE_TIMEOUT_MS = 8000;

const MAX_REDIRECTS = 5;
const HIDDEN_REDIRECT_STATUS = 0;
const GONE_STATUSES = [404, 410];

export type ProbeOptions = { http: HttpClient; logger?: Logger; signal?: AbortSignal };

/** The start of a file, with the address it finally came from. */
export type Block = { kind: 'block'; bytes: Uint8Array; status: 200 | 206; url: string };

/** `status` is null when there was no response. */
export type NoTracksVerdict = {
  kind: Exclude<HeaderProbeResult, 'tracks'>;
  status: number | null;
  bytesRead: number;
};

/** Never rejects. Follows redirects by hand, so that the range is asked of every server on the way. */
export async function fetchBlock(
  firstUrl: string,
  byteCount: number,
  options: ProbeOptions,
): Promise<Block | NoTracksVerdict> {
  const { http, logger, signal } = options;
  const request = { headers: { Range: `bytes=0-${byteCount - 1}` }, timeoutMs: PROBE_TIMEOUT_MS, signal };
  let url = firstUrl;
  try {
    for (let hop = 1; hop <= MAX_REDIRECTS + 1 && !signal?.aborted; hop++) {
      const response = await http.get(url, { ...request, redirect: 'manual' });
      const { status } = response;
      if (status === HIDDEN_REDIRECT_STATUS) {
        const followed = await http.get(url, { ...request, redirect: 'follow' });
        return await readBlock(followed, followed.url || url, byteCount);
      }
      if (!REDIRECT_STATUSES.has(status)) return await readBlock(response, url, byteCount);

      discardBody(response);
      logger?.debug('header-probe-redirect', { status, hop });
      const location = response.header('Location');
      if (!location) return unread('error', status);
      url = new URL(location, url).href;
    }
  } catch (error) {
    logger?.debug('header-probe-transport', { code: transportCodeOf(error) });
  }
  return unread('error', null);
}

async function readBlock(
  response: HttpResponse,
  url: string,
  byteCount: number,
): Promise<Block | NoTracksVerdict> {
  const { status, body } = response;
  if (status === 206) {
    const bytes = body
      ? await readFirstBytes(body, byteCount)
      : (await response.bytes()).subarray(0, byteCount);
    return { kind: 'block', bytes, status, url };
  }
  if (status === 200) {
    // This response is the whole film: without a stream to cut short, it cannot be read at all.
    if (!body) return unread('unsupported', status);
    return { kind: 'block', bytes: await readFirstBytes(body, FIRST_RANGE_BYTES), status, url };
  }
  discardBody(response);
  return unread(GONE_STATUSES.includes(status) ? 'no-tracks' : 'error', status);
}

function unread(kind: NoTracksVerdict['kind'], status: number | null): NoTracksVerdict {
  return { kind, status, bytesRead: 0 };
}

function transportCodeOf(error: unknown): string {
  if (!(error instanceof Error)) return 'unknown';
  return isRecord(error.cause) && typeof error.cause.code === 'string' ? error.cause.code : error.name;
}
