/*
 * Fetches an image into memory, then writes it to the downloads folder. `fetchImage` throws on
 * whatever it refuses, and `saveImage` turns that, or a failed write, into false.
 */
import { forEachChunk, isWebAddress } from '@/core/sources';
import type { HostFetch } from '@/platform/network/host-network.types';
import type { DownloadStorage } from './download-storage.types';

const MAX_IMAGE_BYTES = 5_000_000;
const IMAGE_TIMEOUT_MS = 20_000;

type Deps = { fetch: HostFetch; storage: DownloadStorage };

/** The address comes from a playlist. A file of the same name is only replaced once the whole image is there. */
export async function saveImage({ fetch, storage }: Deps, url: string, name: string): Promise<boolean> {
  try {
    const chunks = await fetchImage(fetch, url);
    const writer = await storage.sink.open(storage.files.pathOf(name), 'truncate');
    try {
      for (const chunk of chunks) await writer.write(chunk);
    } finally {
      // Also runs after a failed write, so the file isn't left open.
      await writer.close();
    }
    return true;
  } catch {
    return false;
  }
}

async function fetchImage(fetch: HostFetch, url: string): Promise<Uint8Array[]> {
  if (!isWebAddress(url)) throw new Error('Not a web address');
  const connection = new AbortController();
  // Cleared only once the body has been read, so the limit covers the whole transfer and not just
  // the headers.
  const timer = setTimeout(() => connection.abort(), IMAGE_TIMEOUT_MS);
  try {
    const { ok, headers, body } = await fetch(url, { signal: connection.signal });
    if (!ok || !/^image\//i.test(headers.get('content-type') ?? '')) throw new Error('Not an image');
    const chunks: Uint8Array[] = [];
    let size = 0;
    await forEachChunk(body, (chunk) => {
      size += chunk.length;
      // Checked before the chunk is kept, so memory never holds more than the limit in `chunks`.
      if (size > MAX_IMAGE_BYTES) throw new Error('Image too large');
      chunks.push(chunk);
    });
    if (size === 0) throw new Error('Empty image');
    return chunks;
  } finally {
    clearTimeout(timer);
    // Stops the rest of a body that was refused or grew too large.
    connection.abort();
  }
}
