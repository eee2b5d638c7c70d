import { timingSafeEqual } from 'node:crypto';
import type { IncomingMessage } from 'node:http';
import { RELAY_TOKEN_HEADER } from '@/platform/relay/protocol';

/** Any site can point a name of its own at 127.0.0.1; the Host header gives it away. */
export function isOwnHost({ headers, socket }: IncomingMessage): boolean {
  return headers.host === `127.0.0.1:${socket.localPort}` || headers.host === `localhost:${socket.localPort}`;
}

/** Browsers leave Origin out of a page's GET to its own server. */
export function isOwnOrigin({ headers }: IncomingMessage): boolean {
  return headers.origin === undefined || headers.origin === `http://${headers.host}`;
}

export function isFromOwnPage(request: IncomingMessage, token: string): boolean {
  if (!isOwnOrigin(request)) return false;
  const given = Buffer.from(String(request.headers[RELAY_TOKEN_HEADER] ?? ''));
  const expected = Buffer.from(token);
  return given.length === expected.length && timingSafeEqual(given, expected);
}
