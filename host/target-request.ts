import { request as httpRequest, type IncomingMessage } from 'node:http';
import { request as httpsRequest } from 'node:https';
import type { Readable } from 'node:stream';
import type { Router } from './leads';

const MAX_REDIRECTS = 20;
const SWITCHING_PROTOCOLS = 101;
const REDIRECT_STATUSES = new Set([301, 302, 303, 307, 308]);

export type TargetRequest = {
  url: URL;
  method: string;
  headers: Map<string, string>;
  body: Readable | null;
  /** As for `fetch`: "manual", "error", or anything else to follow. */
  redirect: string;
  signal: AbortSignal;
  route: Router;
};

export type TargetAnswer = { answer: IncomingMessage; url: URL };

export function parseTarget(address: string, base?: URL): URL | null {
  if (!URL.canParse(address, base?.href)) return null;
  const url = new URL(address, base);
  return url.protocol === 'http:' || url.protocol === 'https:' ? url : null;
}

/** Resolves as soon as the last answer's headers are there; its body is left untouched. */
export async function askTarget(first: TargetRequest): Promise<TargetAnswer> {
  let request = first;
  for (let redirects = 0; redirects <= MAX_REDIRECTS; redirects++) {
    const answer = await send(request);
    const { statusCode = 0, headers } = answer;
    if (statusCode === SWITCHING_PROTOCOLS) {
      answer.socket.destroy();
      throw new Error('Change of protocol refused');
    }
    const isRedirect = REDIRECT_STATUSES.has(statusCode) && headers.location !== undefined;
    // A body that was streamed through can't be sent a second time.
    const needsBodyAgain = statusCode >= 307 && request.body !== null;
    if (!isRedirect || request.redirect === 'manual' || needsBodyAgain) return { answer, url: request.url };
    answer.destroy();
    const url = parseTarget(headers.location ?? '', request.url);
    if (!url || request.redirect === 'error') throw new Error('Redirect refused');
    request = redirected(request, url, statusCode);
  }
  throw new Error('Too many redirects');
}

function redirected(request: TargetRequest, url: URL, status: number): TargetRequest {
  const headers = new Map(request.headers);
  headers.delete('content-length');
  headers.delete('content-type');
  if (url.origin !== request.url.origin) {
    headers.delete('authorization');
    headers.delete('cookie');
  }
  const method = status >= 307 || request.method === 'HEAD' ? request.method : 'GET';
  return { ...request, url, method, headers, body: null };
}

function send({ url, method, headers, body, signal, route }: TargetRequest): Promise<IncomingMessage> {
  return new Promise((resolve, reject) => {
    const target = route(url);
    if (!target) throw new Error('Out of reach');
    const request = target.protocol === 'https:' ? httpsRequest : httpRequest;
    // No pooled connections: a source counts every open one against the account's limit.
    const outgoing = request(target, {
      method,
      headers: { host: url.host, ...Object.fromEntries(headers) },
      signal,
      agent: false,
    });
    outgoing.once('response', resolve).on('error', reject);
    // Left alone, a change of protocol ends in neither an answer nor an error.
    outgoing.once('upgrade', resolve);
    if (body) body.pipe(outgoing);
    else outgoing.end();
  });
}
