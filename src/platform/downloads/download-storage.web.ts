import { GB } from '@/core/downloads';
import type { DownloadStorage } from './download-storage.types';

/** Chromium writes into a temporary copy of the file, which takes its place on `close`. */
const TWIN_SUFFIX = '.crswap';
/** Loads nothing, as the address of a missing file does on the phone. */
const NO_FILE = 'about:invalid';
/** Chromium never reports more free space than this, however large the disk. */
const REPORTED_ROOM_CAP_BYTES = 10 * 2 ** 30;
/** Replaces the capped figure, under which the automatic quota would queue only one title at a time. */
const PHONE_ROOM_BYTES = 64 * GB;

export function createDownloadStorage(): DownloadStorage {
  // `playUriOf` can't wait, so each file gets its address when it is found or written.
  const addresses = new Map<string, string>();

  async function renewAddress(name: string): Promise<void> {
    const file = await findFile(name);
    URL.revokeObjectURL(addresses.get(name) ?? NO_FILE);
    if (file) addresses.set(name, URL.createObjectURL(file));
    else addresses.delete(name);
  }

  return {
    files: {
      async ensureFolder() {
        const unknown = (await listNames()).filter((name) => !addresses.has(name));
        await Promise.all(unknown.map(renewAddress));
      },
      pathOf: (name) => name,
      playUriOf: (name) => addresses.get(name) ?? NO_FILE,
      size: async (name) => (await findFile(name))?.size ?? null,
      async remove(name) {
        await (await openFolder()).removeEntry(name).catch(nullIfMissing);
        await renewAddress(name);
      },
      list: listNames,
      async freeBytes() {
        const { quota = 0, usage = 0 } = await navigator.storage.estimate();
        return quota - usage >= REPORTED_ROOM_CAP_BYTES ? PHONE_ROOM_BYTES - usage : quota - usage;
      },
    },
    sink: {
      async open(name, mode) {
        const handle = await (await openFolder()).getFileHandle(name, { create: true });
        const stream = await handle.createWritable({ keepExistingData: mode === 'append' });
        if (mode === 'append') await stream.seek((await handle.getFile()).size);
        return {
          write: (bytes) => stream.write(bytes.slice()),
          close: () => stream.close().then(() => renewAddress(name)),
        };
      },
    },
  };
}

async function openFolder(): Promise<FileSystemDirectoryHandle> {
  return (await navigator.storage.getDirectory()).getDirectoryHandle('downloads', { create: true });
}

async function listNames(): Promise<string[]> {
  const names: string[] = [];
  for await (const name of (await openFolder()).keys()) names.push(name);
  return names.filter((name) => !name.endsWith(TWIN_SUFFIX));
}

async function findFile(name: string): Promise<File | null> {
  const handle = await (await openFolder()).getFileHandle(name).catch(nullIfMissing);
  return handle ? handle.getFile() : null;
}

function nullIfMissing(error: unknown): null {
  if (error instanceof DOMException && error.name === 'NotFoundError') return null;
  throw error;
}
