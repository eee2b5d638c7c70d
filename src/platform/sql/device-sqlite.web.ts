import { systemSleep } from '@/core/base';
import { DatabaseInUseError } from '@/core/store';
import { openConnection } from './connection';
import type { OpenDeviceSqlite } from './device-sqlite.types';

// Each call to the browser's file system is slow. Without large pages and a large cache, a big import
// takes minutes; with the lock kept, a cached read touches no file. Only one tab can hold the files anyway.
const PRAGMAS = `
  PRAGMA page_size = 16384;
  PRAGMA foreign_keys = ON;
  PRAGMA cache_size = -196608;
  PRAGMA temp_store = MEMORY;
  PRAGMA locking_mode = EXCLUSIVE;
  PRAGMA journal_mode = TRUNCATE;`;

/** In the words of Chromium, of Safari and of Firefox. */
const FILES_HELD = /access ?handle|no modification allowed/i;
const HELD_RETRY_MS = 100;
const HELD_PATIENCE_MS = 5000;

// When a page is left, Safari keeps it for the Back button, together with the worker that holds the database's files:
// until that tab is closed, nobody else can open them. `expo-sqlite` doesn't hand its worker out, so it is caught here.
globalThis.Worker = class extends Worker {
  constructor(...given: ConstructorParameters<typeof Worker>) {
    super(...given);
    addEventListener('pagehide', ({ persisted }) => persisted && this.terminate());
  }
};
addEventListener('pageshow', ({ persisted }) => persisted && location.reload());

/** There is no second connection here: the browser's SQLite can't share its files. */
export const openDeviceSqlite: OpenDeviceSqlite = async (name) => {
  const deadline = Date.now() + HELD_PATIENCE_MS;
  for (;;) {
    try {
      return await openConnection(name, PRAGMAS);
    } catch (error) {
      // After a reload, the page that was there before holds the files for a moment longer.
      if (!FILES_HELD.test(String(error))) throw error;
      if (Date.now() > deadline)
        throw new DatabaseInUseError('Ivro est déjà ouvert dans un autre onglet.', { cause: error });
      await systemSleep(HELD_RETRY_MS);
    }
  }
};
