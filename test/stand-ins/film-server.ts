import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { pipeline } from 'node:stream/promises';
import { setTimeout as sleep } from 'node:timers/promises';

const BLOCK_BYTES = 65_536;
const CUT_AFTER_BYTES = 3_000_001;
const NOISE = Buffer.from(
  Array.from({ length: BLOCK_BYTES }, (_, index) => (index * 31 + (index >> 8)) % 251),
);

export type FilmServerOptions = {
  bytes: number;
  /** "cuts" honours a range, and drops every connection after 3 MB. */
  ranges?: 'honours' | 'ignores' | 'cuts';
  blockPauseMs?: number;
};

/** Serves one film of any size, made up as it is sent. */
export async function startFilmServer({ bytes, ranges = 'honours', blockPauseMs }: FilmServerOptions) {
  const server = createServer((request, response) => {
    const from = ranges === 'ignores' ? 0 : Number(/\d+/.exec(request.headers.range ?? '')?.[0] ?? 0);
    if (from >= bytes) return void response.writeHead(416, { 'content-range': `bytes */${bytes}` }).end();
    response.writeHead(from > 0 ? 206 : 200, {
      'content-type': 'video/mp4',
      'content-length': bytes - from,
      ...(from > 0 && { 'content-range': `bytes ${from}-${bytes - 1}/${bytes}` }),
    });
    async function* body() {
      const until = ranges === 'cuts' ? Math.min(bytes, from + CUT_AFTER_BYTES) : bytes;
      for (const block of filmBlocks(from, until)) {
        if (blockPauseMs) await sleep(blockPauseMs);
        yield block;
      }
      if (until < bytes) throw new Error('Cut');
    }
    // Either side may hang up.
    pipeline(body, response).catch(() => {});
  });
  await once(server.listen(0, '127.0.0.1'), 'listening');
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}/film.mp4`,
    close() {
      server.close();
      server.closeAllConnections();
    },
  };
}

/** Each block carries its number, so that a byte written in the wrong place changes the file. */
export function* filmBlocks(from: number, until: number): Generator<Buffer> {
  for (let index = Math.floor(from / BLOCK_BYTES); index * BLOCK_BYTES < until; index++) {
    const block = Buffer.from(NOISE);
    block.writeUInt32BE(index);
    const start = index * BLOCK_BYTES;
    yield block.subarray(Math.max(0, from - start), until - start);
  }
}
