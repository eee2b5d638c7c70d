import { openNodeSqlite } from '@test/support/node-sqlite';
import { openTestServices } from '@test/support/services';
import { entryRow, newSource, vodRow } from '@test/support/store-rows';
import { tempFolder } from '@test/support/temp-folder';
import { createTimeSlicer } from '@/core/base';
import type { SqlReader } from '@/core/store';
import { longestWaitMs, report, timeWithHold } from './harness';
import { NOW, seedLibrary } from './seeded-library';
import { timed, timeOutsideSqlite } from './timed-sqlite';

const GENRES = ['Action', 'Comédie', 'Drame', 'Horreur', 'Thriller', 'Romance', 'Animation', 'Western'];
// Most of these words are in no title, so that their search reads the whole catalogue.
const KEYWORDS =
  'dujardin cotillard tarantino zombie pirate espace dragon samouraï vampire noël chabri lama'.split(' ');

const TAP_INTERVAL_MS = 20;

using folder = tempFolder();
const sql = openNodeSqlite(folder.file('ivro.db'));
for (const reader of [sql, sql.reader]) if (reader) timeReads(reader);
const { store, interests, personalAlerts } = await openTestServices({ sql, slicer: createTimeSlicer() });

await seedLibrary(store);
for (const label of GENRES) await interests.add({ kind: 'genre', label });
for (const label of KEYWORDS) await interests.add({ kind: 'keyword', label });
await personalAlerts.setSettings({ episodes: true, envies: true });
await personalAlerts.run();
// A change of the catalogue also empties the cache of its counts, as the import before a real pass does.
const arrival = vodRow('zombie', { addedAt: NOW + 1 });
await store.sources.insert(newSource('a'));
await store.library.syncEntries(
  'a',
  [entryRow('zombie', { kind: 'movie', canonicalKey: arrival.canonicalKey, audioVersion: 'VF' })],
  NOW,
);
await store.vod.apply('movie', [arrival], [], NOW);

let waitMs = 0;
const { elapsedMs, longestHoldMs } = await timeWithHold(async () => {
  waitMs = await longestWaitMs(announceArrival, () => store.favorites.list('live'), TAP_INTERVAL_MS);
}, timeOutsideSqlite);
const what = 'Personal alerts, 20 envies over 150,000 films';
report({ what: `${what}: one pass`, figure: elapsedMs, unit: 'ms', atMost: 1500 });
report({ what: `${what}: longest hold, SQLite aside`, figure: longestHoldMs, unit: 'ms', atMost: 50 });
report({ what: `${what}: longest wait of a tap`, figure: waitMs, unit: 'ms', atMost: 200 });
await store.close();

async function announceArrival(): Promise<void> {
  const { status } = await personalAlerts.run();
  if (status !== 'listed') throw new Error(`The pass ended with "${status}"`);
}

/** Node's SQLite answers within the call, where the phone's works on a thread of its own. */
function timeReads(reader: SqlReader): void {
  const { all, get } = reader;
  reader.all = (...query) => timed(() => all(...query));
  reader.get = (...query) => timed(() => get(...query));
}
