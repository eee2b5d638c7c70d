import { createHash } from 'node:crypto';
import { appendFileSync, existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { HostFetch } from '@/platform/network/host-network.types';
import { storage } from './storage';

const ACCOUNT = /(?<=^https?:\/\/)[^/?#]*@/;

/** Under Jest, Expo has replaced the global one with its native module's. */
const send: typeof globalThis.fetch = Reflect.get(globalThis, 'nodeFetch') ?? globalThis.fetch;

/**
 * The phone's HTTP client drops an account that stands in the address. It keeps answers in the cache folder,
 * under their address, and gives them out again unless the request says "no-store".
 */
export const fetch: HostFetch = async (address, init = {}) => {
  const url = address.replace(ACCOUNT, '');
  const folder = join(storage.root, 'cache/http-cache');
  const entry = join(folder, createHash('md5').update(url).digest('hex'));
  const isKept = !/no-store/.test(new Headers(init.headers).get('cache-control') ?? '');
  if (isKept && existsSync(entry)) {
    const [, ...lines] = readFileSync(entry, 'utf8').split('\n');
    return send(`data:,${encodeURIComponent(lines.join('\n'))}`);
  }

  const response = await send(url, init);
  if (!isKept || response.status !== 200) return withHastyBody(response, () => {});
  mkdirSync(folder, { recursive: true });
  writeFileSync(entry, `${url}\n`);
  return withHastyBody(response, (chunk) => appendFileSync(entry, chunk));
};

/** The body comes as fast as the network brings it, whether or not somebody reads it. */
function withHastyBody(response: Response, onChunk: (chunk: Uint8Array) => void): Response {
  const reader = response.body?.getReader();
  if (!reader) return response;
  const body = new ReadableStream<Uint8Array>({
    start: (controller) => void deliver(reader, controller, onChunk),
    cancel: (reason) => reader.cancel(reason),
  });
  return Object.defineProperty(response, 'body', { value: body });
}

async function deliver(
  reader: ReadableStreamDefaultReader<Uint8Array>,
  controller: ReadableStreamDefaultController<Uint8Array>,
  onChunk: (chunk: Uint8Array) => void,
): Promise<void> {
  try {
    for (let { value } = await reader.read(); value; { value } = await reader.read()) {
      onChunk(value);
      controller.enqueue(value);
    }
    controller.close();
  } catch (error) {
    controller.error(error);
  }
}
