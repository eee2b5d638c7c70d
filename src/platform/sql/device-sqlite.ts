import { type SqlDriver, WAL_WRITER_PRAGMAS } from '@/core/store';
import { closeOnFailure, openConnection } from './connection';
import type { OpenDeviceSqlite } from './device-sqlite.types';

const WAIT_FOR_LOCKS = 'PRAGMA busy_timeout = 5000;';
const WRITER_PRAGMAS = `${WAIT_FOR_LOCKS} ${WAL_WRITER_PRAGMAS}`;
const READER_PRAGMAS = `${WAIT_FOR_LOCKS} PRAGMA query_only = ON;`;

export const openDeviceSqlite: OpenDeviceSqlite = (name) =>
  openPair(name).catch((error: unknown) =>
    // Two connections share a small file, which a full phone can't make. A single one reads without it.
    openConnection(name, `PRAGMA locking_mode = EXCLUSIVE; ${WRITER_PRAGMAS}`).catch(() => {
      throw error;
    }),
  );

async function openPair(name: string): Promise<SqlDriver> {
  const writer = await openConnection(name, WRITER_PRAGMAS);
  const reader = await closeOnFailure(writer, openConnection(name, READER_PRAGMAS));
  return {
    ...writer,
    reader,
    close: () => reader.close().finally(writer.close),
  };
}
