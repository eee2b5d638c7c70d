/*
 * Measures the store on one seeded library in a file: reads, counts and entry writes first, then
 * the same reads once 300,000 episodes have been added, and last the wait of a small write beside
 * large imports. All steps share the store and leave their rows in it, so their order is part of
 * what is measured. The step that removes the first source has to stay at the end, as the reads
 * depend on its guide.
 */
import { openTestStore } from '@test/support/store';
import { ANY_CHANNEL, FRENCH_WORKS, newSource } from '@test/support/store-rows';
import { tempFolder } from '@test/support/temp-folder';
import { createTimeSlicer } from '@/core/base';
import { insertMany, type Store } from '@/core/store';
import { PROGRAMS_BY_SOURCE } from '@/core/store/guide/source-index';
import { ENTRY_COLUMNS, entryValues } from '@/core/store/library/entry-columns';
import { bestTimeMs, longestWaitMs, report, timeMs } from './harness';
import {
  ENTRIES_PER_SOURCE,
  guideId,
  NOW,
  seededEntries,
  seedLibrary,
  storeEpisodes,
  storeGuide,
} from './seeded-library';

/** What the language job adds to a panel's library in a matter of weeks. */
const AGED = ', after 300,000 episodes';
const FRENCH_CHANNELS = { languages: ['fr'], includeAdult: false };
/**
 * The least a text search can do: walk the programmes of one source and look for the letters in
 * each. `INDEXED BY` makes SQLite refuse the query rather than take another index, so the baseline
 * can't change its plan unnoticed. All the programmes belong to `src_0` at this point.
 */
const BARE_LOOK = `SELECT COUNT(*) FROM programs INDEXED BY ${PROGRAMS_BY_SOURCE}
  WHERE source_id = 'src_0' AND instr(search_text, ?) > 0`;

using folder = tempFolder();
const store = await openTestStore(folder.file('ivro.db'), createTimeSlicer());
await seedLibrary(store);
await measureReads(store, '');
await measureCounts(store);
await measureEntryWrites(store);
await storeEpisodes(store);
await measureReads(store, AGED);
await measureSmallWrites(store);
await store.close();

/**
 * `age` ends each name and tells the two passes apart; the runner matches the rows of a repeated
 * bench by name, so names have to be unique.
 */
async function measureReads({ library, vod, epg, database }: Store, age: string): Promise<void> {
  const hundredChannels = Array.from({ length: 100 }, (_, index) => guideId(index));
  const reads: Record<string, () => Promise<unknown>> = {
    'first page of 50,000 channels': () => library.listChannels({ ...FRENCH_CHANNELS, limit: 200 }),
    'first page of channels, any language': () => library.listChannels({ ...ANY_CHANNEL, limit: 200 }),
    'first page of the guide': () => library.listChannels({ ...FRENCH_CHANNELS, guideFrom: NOW, limit: 100 }),
    'now and next for 100 channels': () => epg.nowNext(hundredChannels, NOW),
    'two letters, among channels': () => library.searchChannels(['la'], FRENCH_CHANNELS),
    'two letters, among films': () => vod.list('movie', FRENCH_WORKS, { terms: ['la'] }),
    'two letters that no film has': () => vod.list('movie', FRENCH_WORKS, { terms: ['zz'] }),
  };
  for (const sort of ['title', 'recent', 'rating', 'year', 'year-asc'] as const) {
    reads[`first page of 150,000 films by ${sort}`] = () => vod.list('movie', FRENCH_WORKS, { sort });
  }
  for (const [what, read] of Object.entries(reads)) {
    report({ what: `Store: ${what}${age}`, figure: await bestTimeMs(read), unit: 'ms', atMost: 50 });
  }
  for (const [what, letters] of Object.entries({
    'two letters, among 1,000,000 programmes': 'la',
    'two letters that no programme has': 'zz',
  })) {
    // In turns, so that a busy machine slows both.
    const search = { bareMs: Number.POSITIVE_INFINITY, ms: Number.POSITIVE_INFINITY };
    // Each side keeps its best of five runs. With a bare look of 400 ms, the search may take 500.
    for (let run = 0; run < 5; run++) {
      const bareMs = await timeMs(() => database.driver.get(BARE_LOOK, [letters]));
      const ms = await timeMs(() => library.searchPrograms([letters], FRENCH_CHANNELS, NOW, 60));
      search.bareMs = Math.min(search.bareMs, bareMs);
      search.ms = Math.min(search.ms, ms);
    }
    report({
      what: `Store: ${what}${age}`,
      figure: search.ms,
      unit: 'ms',
      baseline: { what: 'one bare look at them', figure: search.bareMs },
      atMost: 1.25,
    });
  }
}

async function measureCounts({ library, vod }: Store): Promise<void> {
  const counts = {
    'films by genre and language': () => vod.tally('movie', FRENCH_WORKS),
    'channels by language': () => library.languageCounts(ANY_CHANNEL),
  };
  for (const [what, count] of Object.entries(counts)) {
    // Timed once and not as the best of several, because a repeat would hide the cost of the first
    // count. The second call has the far lower limit, so it can't afford to count everything
    // again.
    report({ what: `Store: counting ${what}`, figure: await timeMs(count), unit: 'ms', atMost: 150 });
    report({ what: `Store: counting ${what} again`, figure: await timeMs(count), unit: 'ms', atMost: 5 });
  }
}

async function measureEntryWrites({ sources, library, database }: Store): Promise<void> {
  await sources.insert(newSource('bare'));
  await sources.insert(newSource('new'));
  // These indexes begin where the five seeded sources end, so the entry keys are new, though their
  // channels and films are ones already stored. The source "new" gets the same rows below, which
  // makes the two inserts comparable.
  const bareRows = seededEntries('bare', 5 * ENTRIES_PER_SOURCE);
  // One long transaction needs a larger cache than the store's short ones, or it would be an easy baseline.
  const usual = await database.write((driver) => driver.get<{ cache_size: number }>('PRAGMA cache_size'));
  // A negative size is in KiB, so this allows 256 MB.
  await database.driver.exec('PRAGMA cache_size = -262144');
  // Turning the rows into values happens inside the timed part, so the baseline bears that cost
  // too.
  const bare = await timeMs(() =>
    database.transaction((driver) =>
      insertMany(
        driver,
        `INSERT INTO entries (${ENTRY_COLUMNS})`,
        ENTRY_COLUMNS.length,
        bareRows.map((row) => entryValues(row, NOW)),
      ),
    ),
  );
  // Back to the earlier size before the store's own writes are timed.
  await database.driver.exec(`PRAGMA cache_size = ${usual?.cache_size}`);
  const rows = seededEntries('new', 5 * ENTRIES_PER_SOURCE);
  const first = await timeMs(() => library.syncEntries('new', rows, NOW));
  // The same rows with the same content hashes, so nothing has changed. If the first pass took
  // 2,000 ms, this one may take 500.
  const again = await timeMs(() => library.syncEntries('new', rows, NOW));
  report({
    what: 'Store: 100,000 new entries',
    figure: first,
    unit: 'ms',
    baseline: { what: 'bare insert', figure: bare },
    atMost: 1.5,
  });
  report({
    what: 'Store: the same entries again',
    figure: again,
    unit: 'ms',
    baseline: { what: 'first time', figure: first },
    atMost: 0.25,
  });
}

async function measureSmallWrites(store: Store): Promise<void> {
  await store.sources.insert(newSource('busy'));
  // One range further than the rows of `measureEntryWrites`, so these keys are new as well.
  const rows = seededEntries('busy', 6 * ENTRIES_PER_SOURCE);
  // Run in this order. The guide starts at channel 20,000, past the 12,500 of `src_0`, and holds
  // 2,500 × 80 = 200,000 programmes. The removal first syncs an empty list of entries, then drops
  // the source.
  const imports = {
    '100,000 entries': () => store.library.syncEntries('busy', rows, NOW),
    '200,000 programmes': () => storeGuide(store, 'busy', 20_000, 2500),
    'the removal of 1,000,000 programmes': async () => {
      await store.library.syncEntries('src_0', [], NOW);
      await store.sources.remove('src_0');
    },
  };
  for (const [what, work] of Object.entries(imports)) {
    // The toggle is the small write whose wait counts; the import is only the load beside it.
    const figure = await longestWaitMs(work, () => store.favorites.toggle('live', 'tapped', NOW));
    report({ what: `Store: longest wait of a small write beside ${what}`, figure, unit: 'ms', atMost: 200 });
  }
}
