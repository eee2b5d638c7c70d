import type { OutgoingHttpHeaders, ServerResponse } from 'node:http';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { setTimeout as sleep } from 'node:timers/promises';
import { createGzip } from 'node:zlib';

const BLOCK_BYTES = 65_536;
const SLOW_BLOCK_PAUSE_MS = 40;
const BLOCKS_BEFORE_CUT = 3;

export const FAULTS = [
  /** Never sends the head. */
  'hang',
  /** Sends the head, then nothing. */
  'stall',
  /** Drops the connection in the middle of the body. */
  'cut',
  /** Sends 64 KB every 40 ms. */
  'slow',
  '401',
  '404',
  '500',
  /** A well-formed answer that lists nothing. */
  'empty',
  /** A web page with status 200. */
  'html',
  'ignore-ranges',
  /** Redirects once, then answers well. */
  'redirect',
  'redirect-loop',
] as const;

export type Fault = (typeof FAULTS)[number];

export type Answer = {
  type: string;
  /** An asynchronous one may never end. */
  body: Iterable<string | Uint8Array> | AsyncIterable<Uint8Array>;
  status?: number;
  headers?: OutgoingHttpHeaders;
  isGzip?: boolean;
  /** The body when the list is to be empty. */
  empty?: string;
};

export function statusAnswer(status: number, headers?: OutgoingHttpHeaders): Answer {
  return { status, headers, type: 'text/plain', body: [] };
}

/** Sends an answer, spoilt in the way the fault says. */
export async function send(response: ServerResponse, answer: Answer, fault?: Fault): Promise<void> {
  if (fault === 'hang') return;
  const { status = 200, type, headers, body, isGzip } = replace(answer, fault);
  response.writeHead(status, { 'content-type': type, ...headers }).flushHeaders();
  if (fault === 'stall') return;
  const isEndless = Symbol.asyncIterator in body;
  const plain = Readable.from(isEndless ? body : blocksOf(body));
  const blocks: AsyncIterable<Buffer> = isGzip ? plain.compose(createGzip({ level: 1 })) : plain;
  if (fault === 'cut') {
    const whole = Buffer.concat(await Array.fromAsync(isEndless ? plain.take(BLOCKS_BEFORE_CUT) : blocks));
    response.write(whole.subarray(0, whole.length / 2), () => response.destroy());
    return;
  }
  await pipeline(fault === 'slow' ? slowed(blocks) : blocks, response).catch((error) => {
    // Clients are free to hang up.
    if (error.code !== 'ERR_STREAM_PREMATURE_CLOSE' && error.code !== 'ERR_STREAM_UNABLE_TO_PIPE')
      throw error;
  });
}

function replace(answer: Answer, fault?: Fault): Answer {
  switch (fault) {
    case '401':
    case '404':
    case '500':
      return statusAnswer(Number(fault));
    case 'empty':
      return { type: answer.type, isGzip: answer.isGzip, body: [answer.empty ?? ''] };
    case 'html':
      return { type: 'text/html', body: ['<!doctype html><html><body><h1>Bienvenue</h1></body></html>'] };
    default:
      return answer;
  }
}

function* blocksOf(parts: Iterable<string | Uint8Array>): Generator<Uint8Array> {
  let text = '';
  for (const part of parts) {
    if (typeof part === 'string') text += part;
    if (text && (typeof part !== 'string' || text.length >= BLOCK_BYTES)) {
      yield Buffer.from(text);
      text = '';
    }
    if (typeof part !== 'string') yield part;
  }
  if (text) yield Buffer.from(text);
}

async function* slowed(blocks: AsyncIterable<Buffer>): AsyncGenerator<Buffer> {
  for await (const block of blocks) {
    for (let start = 0; start < block.length; start += BLOCK_BYTES) {
      await sleep(SLOW_BLOCK_PAUSE_MS);
      yield block.subarray(start, start + BLOCK_BYTES);
    }
  }
}
