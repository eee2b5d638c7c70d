/*
 * Measures a pass of personal alerts just after a film has arrived, while a list of favourites is
 * read beside it. The order matters: envies, source and settings are stored, a first pass runs,
 * and the film is written only then, so that the second pass has something to announce. Both
 * passes are reported, the first under its own labels.
 */
import { openNodeSqlite } from '@test/support/node-sqlite';
import { openTestServices } from '@test/support/services';
import { entryRow, newSource, vodRow } from '@test/support/store-rows';
import { tempFolder } from '@test/support/temp-folder';
import { createTimeSlicer } from '@/core/base';
import { longestWaitMs, report, timeWithHold } from './harness';
import { NOW, seedLibrary } from './seeded-library';

const GENRES = ['Action', 'Comédie', 'Drame', 'Horreur', 'Thriller', 'Romance', 'Animation', 'Western'];
// Most of these words are in no title, so that their search reads the whole catalogue.
const KEYWORDS =
  'dujardin cotillard tarantino zombie pirate espace dragon samouraï vampire noël chabri lama'.split(' ');

const NO_ITEMS = { live: 0, movies: 0, series: 0, episodes: 0, kept: 0, hidden: 0 };

const TAP_INTERVAL_MS = 20;

using folder = tempFolder();
const sql = openNodeSqlite(folder.file('ivro.db'));
const { store, interests, personalAlerts } = await openTestServices({ sql, slicer: createTimeSlicer() });

await seedLibrary(store);
// Eight genres and twelve keywords make the 20 envies named in the reports.
for (const label of GENRES) await interests.add({ kind: 'genre', label });
for (const label of KEYWORDS) await interests.add({ kind: 'keyword', label });
await store.sources.insert(newSource('a'));
await store.sources.markSynced('a', NOW, { ...NO_ITEMS, movies: 1 }, null);
await personalAlerts.setSettings({ episodes: true, envies: true });
/**
 * Timed before the film arrives, so its cost stays out of the main figures.
 */
const firstPass = await timeWithHold(() => personalAlerts.run());
// A change of the catalogue also empties the cache of its counts, as the import before a real pass does.
const arrival = vodRow('zombie', { addedAt: NOW + 1 });
// The entry and the film row share one canonical key, which ties the source's line to the film
// applied below.
await store.library.syncEntries(
  'a',
  [entryRow('zombie', { kind: 'movie', canonicalKey: arrival.canonicalKey, audioVersion: 'VF' })],
  NOW,
);
await store.vod.apply('movie', [arrival], [], NOW);

let waitMs = 0;
const { elapsedMs, longestHoldMs } = await timeWithHold(async () => {
  // The wait is taken inside the timed call, so that duration, hold and wait all describe the same
  // pass.
  waitMs = await longestWaitMs(announceArrival, () => store.favorites.list('live'), TAP_INTERVAL_MS);
});
const what = 'Personal alerts, 20 envies over 150,000 films';
report({ what: `${what}: one pass`, figure: elapsedMs, unit: 'ms', atMost: 1500 });
report({ what: `${what}: longest hold`, figure: longestHoldMs, unit: 'ms', atMost: 50 });
report({ what: `${what}: the first pass`, figure: firstPass.elapsedMs, unit: 'ms' });
report({ what: `${what}: its longest hold`, figure: firstPass.longestHoldMs, unit: 'ms', atMost: 50 });
report({ what: `${what}: longest wait of a tap`, figure: waitMs, unit: 'ms', atMost: 200 });
await store.close();

async function announceArrival(): Promise<void> {
  const { status } = await personalAlerts.run();
  // A pass that announced nothing could look fast, so any other status stops the bench.
  if (status !== 'listed') throw new Error(`The pass ended with "${status}"`);
}
