import { readdir, readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import type { Phone } from './phone';

const SQLITE_MARK = Buffer.from('SQLite format 3\0');
/** The browser's SQLite puts one page of its own before a database. */
const OWN_PAGE_BYTES = 4096;

/** Runs a query on a copy of the database as it lies on disk. The app should be at rest. */
export async function readDatabase(phone: Phone, sql: string): Promise<unknown[]> {
  using database = new DatabaseSync((await copyDatabase(phone)).copy, { readOnly: true });
  return database.prepare(sql).all();
}

/** Changes the database behind the app's back, and starts the app again. */
export async function changeDatabase(phone: Phone, sql: string): Promise<void> {
  await phone.restart('/favicon.ico');
  const { path, head, copy } = await copyDatabase(phone);
  {
    using database = new DatabaseSync(copy);
    database.exec(sql);
  }
  await writeFile(path, [head, await readFile(copy)]);
  await phone.restart();
}

async function copyDatabase(phone: Phone): Promise<{ path: string; head: Buffer; copy: string }> {
  const folder = join(phone.profile, 'Default/File System');
  for (const entry of await readdir(folder, { recursive: true, withFileTypes: true })) {
    // The files of a site have numbers for names; those of the index beside them come and go.
    if (!entry.isFile() || !/^\d+$/.test(entry.name)) continue;
    const path = join(entry.parentPath, entry.name);
    const bytes = await readFile(path);
    if (bytes.indexOf(SQLITE_MARK) !== OWN_PAGE_BYTES) continue;
    const copy = join(phone.profile, 'copy.db');
    await writeFile(copy, bytes.subarray(OWN_PAGE_BYTES));
    return { path, head: bytes.subarray(0, OWN_PAGE_BYTES), copy };
  }
  throw new Error(`No database in ${folder}`);
}
