import { onTestFinished } from 'vitest';
import type { SqlDriver } from '@/core/store';
import { openNodeSqlite } from './node-sqlite';
import { tempFolder } from './temp-folder';

/**
 * A database file with a second, reading connection, for one test. A read that forgets to join its
 * transaction sees the old rows here, as on the phone; in memory it would go unnoticed.
 */
export function openPhoneSqlite(): SqlDriver {
  const folder = tempFolder();
  onTestFinished(() => folder[Symbol.dispose]());
  return openNodeSqlite(folder.file('ivro.db'));
}
