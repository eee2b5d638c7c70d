import type { IncomingMessage, OutgoingHttpHeaders, ServerResponse } from 'node:http';
import { pipeline } from 'node:stream/promises';
import {
  RELAY_HEADERS_HEADER,
  RELAY_LOCATION_HEADER,
  RELAY_REDIRECT_HEADER,
  RELAY_TARGET_HEADER,
  RELAY_URL_HEADER,
} from '@/platform/relay/protocol';
import type { Router } from './leads';
import { refuse } from './refuse';
import { askTarget, parseTarget, type TargetAnswer } from './target-request';

/** Headers of the page's own request that describe the transfer, and so go on to the target. */
const PASSED_ON = ['range', 'content-type', 'content-length'];

/** Headers of the target that the browser would take as the host's own word. */
const HELD_BACK = new Set([
  'alt-svc',
  'clear-site-data',
  'connection',
  'keep-alive',
  'link',
  'location',
  'nel',
  'proxy-authenticate',
  'refresh',
  'report-to',
  'set-cookie',
  'strict-transport-security',
  'trailer',
  'transfer-encoding',
  'upgrade',
  'www-authenticate',
]);
const HELD_BACK_FAMILIES = /^(?:access-control|x-ivro-relay)-/;

/** Fetches for the page what a browser may not: other origins, with any header. */
export async function relay(
  request: IncomingMessage,
  response: ServerResponse,
  route: Router,
): Promise<void> {
  const url = parseTarget(headerOf(request, RELAY_TARGET_HEADER));
  if (!url) return refuse(response, 400);

  const pageLeft = new AbortController();
  response.once('close', () => pageLeft.abort());
  const hasBody = 'transfer-encoding' in request.headers || Number(request.headers['content-length']) > 0;
  try {
    const target = await askTarget({
      url,
      method: request.method ?? 'GET',
      headers: headersForTarget(request),
      body: hasBody ? request : null,
      redirect: headerOf(request, RELAY_REDIRECT_HEADER),
      signal: pageLeft.signal,
      route,
    });
    response.writeHead(target.answer.statusCode ?? 502, headersForPage(target)).flushHeaders();
    await pipeline(target.answer, response);
  } catch {
    refuse(response, 502);
  }
}

function headersForTarget(request: IncomingMessage): Map<string, string> {
  const headers = new Map([
    ['accept', '*/*'],
    ['user-agent', 'Ivro'],
  ]);
  for (const name of PASSED_ON) {
    if (name in request.headers) headers.set(name, headerOf(request, name));
  }
  for (const [name, value] of new URLSearchParams(headerOf(request, RELAY_HEADERS_HEADER))) {
    headers.set(name.toLowerCase(), value);
  }
  // The browser unpacks the body. A range of a packed body would be of no use to it.
  if (!headers.has('accept-encoding') && !headers.has('range')) headers.set('accept-encoding', 'gzip');
  return headers;
}

function headersForPage({ answer, url }: TargetAnswer): OutgoingHttpHeaders {
  const kept = Object.entries(answer.headers).filter(
    ([name]) => !HELD_BACK.has(name) && !HELD_BACK_FAMILIES.test(name),
  );
  const { location } = answer.headers;
  return {
    ...Object.fromEntries(kept),
    ...(location === undefined ? {} : { [RELAY_LOCATION_HEADER]: location }),
    [RELAY_URL_HEADER]: url.href,
    'cache-control': 'no-store',
  };
}

function headerOf(request: IncomingMessage, name: string): string {
  return String(request.headers[name] ?? '');
}
