import { once } from 'node:events';
import { request as httpRequest, type IncomingMessage, type ServerResponse } from 'node:http';
import { connect } from 'node:net';
import type { Duplex } from 'node:stream';
import { text } from 'node:stream/consumers';
import { pipeline } from 'node:stream/promises';
import { sendPage } from './serve-build';

/** Passes a request on to the bundler. Its page gets the host's own head. */
export async function serveBundler(
  { bundler, pageHead }: { bundler: URL; pageHead: string },
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  // The bundler tells a browser from a phone by this header, and its page is to be read as text.
  const headers = { ...request.headers, 'expo-platform': 'web', 'accept-encoding': 'identity' };
  const outgoing = httpRequest(bundler, { path: request.url, method: request.method, headers });
  request.pipe(outgoing);
  const [answer] = (await once(outgoing, 'response')) as [IncomingMessage];
  const isPage = answer.statusCode === 200 && answer.headers['content-type']?.startsWith('text/html');
  if (isPage) return sendPage(await text(answer), pageHead, response);
  await pipeline(answer, response.writeHead(answer.statusCode ?? 502, answer.headers));
}

/** Joins the page's web socket, by which edits arrive, to the bundler. */
export function joinBundler(bundler: URL, request: IncomingMessage, page: Duplex): void {
  const socket = connect(Number(bundler.port), bundler.hostname);
  const headers = Object.entries(request.headers).map(([name, value]) => `${name}: ${value}\r\n`);
  socket.write(`GET ${request.url} HTTP/1.1\r\n${headers.join('')}\r\n`);
  // Either side may hang up at any time; the pipeline then closes the other.
  pipeline(page, socket, page).catch(() => undefined);
}
