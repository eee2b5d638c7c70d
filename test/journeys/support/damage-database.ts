import { open, readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Phone } from './phone';

const SQLITE_MARK = Buffer.from('SQLite format 3\0');

/** Wipes the head of the app's database where the browser keeps it. Returns the function that mends it. */
export async function damageDatabase(phone: Phone): Promise<() => Promise<void>> {
  const folder = join(phone.profile, 'Default/File System');
  for (const entry of await readdir(folder, { recursive: true, withFileTypes: true })) {
    const path = join(entry.parentPath, entry.name);
    const offset = entry.isFile() ? (await readFile(path)).indexOf(SQLITE_MARK) : -1;
    // The browser's SQLite puts one page of its own before a database; a journal holds the mark elsewhere.
    if (offset !== 4096) continue;
    await overwrite(path, offset, Buffer.alloc(SQLITE_MARK.length));
    return () => overwrite(path, offset, SQLITE_MARK);
  }
  throw new Error(`No database in ${folder}`);
}

async function overwrite(path: string, offset: number, bytes: Buffer): Promise<void> {
  const file = await open(path, 'r+');
  try {
    await file.write(bytes, 0, bytes.length, offset);
  } finally {
    await file.close();
  }
}
