import { startStandInsApart } from '@test/stand-ins';
import { fileDraft, openTestLibrary } from '@test/support/library';
import { openNodeSqlite } from '@test/support/node-sqlite';
import { tempFolder } from '@test/support/temp-folder';
import { createTimeSlicer } from '@/core/base';
import { Database, insertMany, migrate, openStore, type SqlParams } from '@/core/store';
import { peakMemoryMb, report, timeMs, timeWithHold } from './harness';
import { timeOutsideSqlite, withTimedWrites } from './timed-sqlite';

const WHAT = 'playlist of 100,000 entries';
const TABLES = [
  'sources',
  'entries',
  'channels',
  'movies',
  'series',
  'vod_genres',
  'epg_channels',
  'programs',
];

const provider = await startStandInsApart({ entries: 100_000 });
using folder = tempFolder();
const slicer = createTimeSlicer();
const driver = withTimedWrites(openNodeSqlite(folder.file('ivro.db')));
const { importer } = await openTestLibrary({ store: await openStore(driver, slicer), slicer });
// The very first source has a larger time budget of its own; the usual one is measured here.
await importer.addSource(fileDraft(['TF1']));
// Node compiles its own fetch at the first call, a long hold that no phone has.
await (await fetch(new URL('/', provider.playlistUrl))).arrayBuffer();

let sourceId = '';
let scriptHoldMs = 0;
const addSource = async () => {
  ({ sourceId } = await importer.addSource({ type: 'm3u-url', url: provider.playlistUrl }));
};
const first = await timeWithHold(async () => {
  scriptHoldMs = (await timeWithHold(addSource, timeOutsideSqlite)).longestHoldMs;
});
const peak = { figure: peakMemoryMb(), unit: 'MB', atMost: 400 };
const againMs = await timeMs(() => importer.resync(sourceId));
await provider.close();

const imported = { figure: first.elapsedMs, unit: 'ms' };
const bare = { what: 'bare insert', figure: await bareInsertMs() };
// Nothing large is done twice: writing the rows in short commits takes nearly two bare inserts, and reading the
// playlist and its names two more.
report({ what: `${WHAT}: import`, ...imported, baseline: bare, atMost: 4 });
const firstImport = { what: 'first import', figure: first.elapsedMs };
report({
  what: `${WHAT}: unchanged refresh`,
  figure: againMs,
  unit: 'ms',
  baseline: firstImport,
  atMost: 1 / 3,
});
report({ what: `${WHAT}: longest hold`, figure: first.longestHoldMs, unit: 'ms', atMost: 50 });
report({
  what: `${WHAT}: longest hold without SQLite's writes`,
  figure: scriptHoldMs,
  unit: 'ms',
  atMost: 50,
});
report({ what: `${WHAT}: peak memory`, ...peak });

/** Every row the import wrote, in one transaction into the plain schema, with a cache that holds it all. */
async function bareInsertMs(): Promise<number> {
  const inserts: { head: string; width: number; rows: SqlParams[] }[] = [];
  for (const table of TABLES) {
    const rows = await driver.all(`SELECT * FROM ${table}`);
    const columns = Object.keys(rows[0] ?? {});
    inserts.push({
      head: `INSERT INTO ${table} (${columns})`,
      width: columns.length,
      rows: rows.map(Object.values),
    });
  }
  const bare = openNodeSqlite(folder.file('bare.db'));
  await bare.exec('PRAGMA cache_size = -65536; PRAGMA temp_store = MEMORY;');
  await migrate(bare);
  return timeMs(() =>
    new Database(bare).transaction(async (writer) => {
      for (const { head, width, rows } of inserts) await insertMany(writer, head, width, rows);
    }),
  );
}
