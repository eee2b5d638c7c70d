import { sumBy } from '@/core/base';
import type { HttpResponse } from './http-client';

/** A picked file or a fast network can deliver megabytes at once; no step of a reader should be that long. */
const MAX_CHUNK_BYTES = 262_144;

type ByteStream = ReadableStream<Uint8Array>;

/**
 * Passes each chunk of the stream to `onChunk` and awaits it. When `onChunk` throws, the rest of the stream
 * is cancelled. A failure of the stream itself is converted by `toReadFailure` and thrown.
 */
export async function forEachChunk(
  stream: ByteStream | null,
  onChunk: (chunk: Uint8Array) => void | Promise<void>,
  toReadFailure: (error: unknown) => unknown = (error) => error,
): Promise<void> {
  if (!stream) return;
  const reader = stream.getReader();
  try {
    for (;;) {
      const { done, value } = await reader.read().catch(async (error: unknown) => {
        throw await toReadFailure(error);
      });
      if (done) return;
      for (let start = 0; start < value.length; start += MAX_CHUNK_BYTES) {
        await onChunk(value.subarray(start, start + MAX_CHUNK_BYTES));
      }
    }
  } catch (error) {
    reader.cancel().catch(ignoreBrokenStream);
    throw error;
  }
}

export async function readAllBytes(stream: ByteStream | null): Promise<Uint8Array> {
  const chunks: Uint8Array[] = [];
  await forEachChunk(stream, (chunk) => {
    chunks.push(chunk);
  });
  return concatBytes(chunks);
}

/** At most `byteCount` bytes; the rest of the stream is cancelled. */
export async function readFirstBytes(stream: ByteStream, byteCount: number): Promise<Uint8Array> {
  const reader = stream.getReader();
  const chunks: Uint8Array[] = [];
  try {
    for (let length = 0; length < byteCount; ) {
      const { done, value } = await reader.read();
      if (done) break;
      chunks.push(value.subarray(0, byteCount - length));
      length += value.length;
    }
  } finally {
    reader.cancel().catch(ignoreBrokenStream);
  }
  return concatBytes(chunks);
}

/** Frees the connection of a response that will not be read. */
export function discardBody({ body }: { body: ByteStream | null }): void {
  body?.cancel().catch(ignoreBrokenStream);
}

export function concatBytes(chunks: readonly Uint8Array[]): Uint8Array<ArrayBuffer> {
  const whole = new Uint8Array(sumBy(chunks, (chunk) => chunk.length));
  let offset = 0;
  for (const chunk of chunks) {
    whole.set(chunk, offset);
    offset += chunk.length;
  }
  return whole;
}

/** Null when unknown. The announced length of a compressed response doesn't match the bytes read. */
export function bodyLengthOf(response: HttpResponse): number | null {
  return response.header('content-encoding') ? null : Number(response.header('content-length')) || null;
}

// Cancelling only fails on a stream that has already broken, and then there is nothing left to free.
function ignoreBrokenStream() {}
