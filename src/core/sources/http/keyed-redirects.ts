import { parseUrl } from '@/core/base';
import { discardBody } from './byte-stream';

export type PlatformRequest = {
  method: 'GET' | 'POST';
  body?: string;
  signal: AbortSignal;
  headers?: Record<string, string>;
  redirect?: 'follow' | 'manual';
};

export type PlatformFetch = (url: string, init: PlatformRequest) => Promise<Response>;

export const ACCESS_KEY_HEADER = 'x-ivro-key';
const MAX_REDIRECTS = 5;
export const REDIRECT_STATUSES: ReadonlySet<number> = new Set([301, 302, 303, 307, 308]);
const METHOD_KEEPING_STATUSES = new Set([307, 308]);

export function carriesAccessKey(headers: Readonly<Record<string, string>> = {}): boolean {
  return Object.keys(headers).some((name) => name.toLowerCase() === ACCESS_KEY_HEADER);
}

/**
 * The platform would hand the access key to wherever a redirect points. Here a redirect that leaves the host,
 * or goes down to plain http, is not followed: it is returned as the response.
 */
export async function fetchWithinHost(request: PlatformFetch, url: string, init: PlatformRequest) {
  let address = url;
  let current: PlatformRequest = { ...init, redirect: 'manual' };
  for (let redirects = 0; ; redirects++) {
    const response = await request(address, current);
    const target = redirects < MAX_REDIRECTS ? sameHostTarget(address, response) : null;
    if (target === null) return response;
    discardBody(response);
    address = target;
    if (!METHOD_KEEPING_STATUSES.has(response.status))
      current = { ...current, method: 'GET', body: undefined };
  }
}

function sameHostTarget(address: string, response: Response): string | null {
  const location = response.headers.get('location');
  if (!REDIRECT_STATUSES.has(response.status) || location === null) return null;
  const from = parseUrl(address);
  const to = parseUrl(location, address);
  if (!from || !to || to.host !== from.host) return null;
  return to.protocol === from.protocol || to.protocol === 'https:' ? to.href : null;
}
