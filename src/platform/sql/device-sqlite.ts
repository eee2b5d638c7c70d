import { NEW_FILE_PRAGMAS, type SqlDriver, WAL_WRITER_PRAGMAS } from '@/core/store';
import { closeOnFailure, openConnection } from './connection';
import type { OpenDeviceSqlite } from './device-sqlite.types';

const WAIT_FOR_LOCKS = 'PRAGMA busy_timeout = 5000;';
const READER_PRAGMAS = `${WAIT_FOR_LOCKS} PRAGMA query_only = ON;`;

export const openDeviceSqlite: OpenDeviceSqlite = (name) =>
  openPair(name).catch((error: unknown) =>
    // Two connections share a small file, which a full phone can't make. A single one reads without it.
    openWriter(name, `PRAGMA locking_mode = EXCLUSIVE; ${WAIT_FOR_LOCKS}`).catch(() => {
      throw error;
    }),
  );

async function openPair(name: string): Promise<SqlDriver> {
  const writer = await openWriter(name, WAIT_FOR_LOCKS);
  const reader = await closeOnFailure(writer, openConnection(name, READER_PRAGMAS));
  return {
    ...writer,
    reader,
    close: () => reader.close().finally(writer.close),
  };
}

/** The locks are set up first, since the rest reads the file. */
async function openWriter(name: string, lockPragmas: string): Promise<SqlDriver> {
  const writer = await openConnection(name, lockPragmas);
  await closeOnFailure(writer, setUpFile(writer));
  return writer;
}

async function setUpFile(writer: SqlDriver): Promise<void> {
  const file = await writer.get<{ page_count: number }>('PRAGMA page_count');
  if (file?.page_count === 0) await writer.exec(NEW_FILE_PRAGMAS);
  await writer.exec(WAL_WRITER_PRAGMAS);
}
