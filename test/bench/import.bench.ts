import { startStandInsApart } from '@test/stand-ins';
import { fileDraft, openTestLibrary } from '@test/support/library';
import { openTestStore } from '@test/support/store';
import { tempFolder } from '@test/support/temp-folder';
import { createTimeSlicer } from '@/core/base';
import { insertMany, type SqlParams, type Store } from '@/core/store';
import { peakMemoryMb, report, timeMs, timeWithHold } from './harness';

const provider = await startStandInsApart({ entries: 100_000 });
using folder = tempFolder();
const slicer = createTimeSlicer();
const store = await openTestStore(folder.file('ivro.db'), slicer);
const { importer } = await openTestLibrary({ store, slicer });
// The very first source has a larger time budget of its own; the usual one is measured here.
await importer.addSource(fileDraft(['TF1']));

let sourceId = '';
const first = await timeWithHold(async () => {
  ({ sourceId } = await importer.addSource({ type: 'm3u-url', url: provider.playlistUrl }));
});
const peakMb = peakMemoryMb();
const again = await timeWithHold(() => importer.resync(sourceId));
await provider.close();

const what = 'import of a playlist of 100,000 entries';
const bareMs = await bareInsertMs(store);
report({
  what,
  figure: first.elapsedMs,
  unit: 'ms',
  baseline: { what: 'bare insert', figure: bareMs },
  atMost: 3,
});
report({
  what: `${what}: longest hold`,
  figure: Math.max(first.longestHoldMs, again.longestHoldMs),
  unit: 'ms',
  atMost: 50,
});
report({ what: `${what}: peak memory`, figure: peakMb, unit: 'MB', atMost: 400 });
report({
  what: `${what}: refreshed without a change`,
  figure: again.elapsedMs,
  unit: 'ms',
  baseline: { what: 'first import', figure: first.elapsedMs },
  atMost: 1 / 3,
});

/** Every row the import wrote, inserted into an empty store in one transaction. */
async function bareInsertMs({ database }: Store): Promise<number> {
  const tables = [
    'sources',
    'entries',
    'channels',
    'movies',
    'series',
    'vod_genres',
    'epg_channels',
    'programs',
  ];
  const inserts: { head: string; width: number; rows: SqlParams[] }[] = [];
  for (const table of tables) {
    const rows = await database.driver.all<Record<string, SqlParams[number]>>(`SELECT * FROM ${table}`);
    const columns = Object.keys(rows[0] ?? {});
    inserts.push({
      head: `INSERT INTO ${table} (${columns})`,
      width: columns.length,
      rows: rows.map(Object.values),
    });
  }
  const bare = await openTestStore(folder.file('bare.db'));
  return timeMs(() =>
    bare.database.transaction(async (driver) => {
      for (const { head, width, rows } of inserts) await insertMany(driver, head, width, rows);
    }),
  );
}
