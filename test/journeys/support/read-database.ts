import { readdir, readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import type { Phone } from './phone';

const SQLITE_MARK = Buffer.from('SQLite format 3\0');
/** The browser's SQLite puts one page of its own before a database. */
const OWN_PAGE_BYTES = 4096;

/** Runs a query on a copy of the database as it lies on disk. The app should be at rest. */
export async function readDatabase(phone: Phone, sql: string): Promise<unknown[]> {
  const folder = join(phone.profile, 'Default/File System');
  for (const entry of await readdir(folder, { recursive: true, withFileTypes: true })) {
    if (!entry.isFile()) continue;
    const bytes = await readFile(join(entry.parentPath, entry.name));
    if (bytes.indexOf(SQLITE_MARK) !== OWN_PAGE_BYTES) continue;
    const copy = join(phone.profile, 'copy.db');
    await writeFile(copy, bytes.subarray(OWN_PAGE_BYTES));
    const database = new DatabaseSync(copy, { readOnly: true });
    try {
      return database.prepare(sql).all();
    } finally {
      database.close();
    }
  }
  throw new Error(`No database in ${folder}`);
}
