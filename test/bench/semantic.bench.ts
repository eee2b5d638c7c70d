/*
 * Measures semantic search over 50,000 films, in two roles chosen by the input. Without a path,
 * the script builds the index in a store file, times a second build over the same films, then runs
 * itself twice on that file, with and without JIT. With a path, it opens the finished index, asks
 * one question for time and memory, and asks it again through timed reads for the longest hold.
 */
import { FakeEmbedder } from '@test/support/fake-embedder';
import { storeFrenchWorks } from '@test/support/french-works';
import { openNodeSqlite } from '@test/support/node-sqlite';
import { bundledInput } from '@test/support/run-bundled';
import { openTestStore } from '@test/support/store';
import { tempFolder } from '@test/support/temp-folder';
import { createTimeSlicer } from '@/core/base';
import { SemanticSearch } from '@/core/cloud';
import { LibraryService } from '@/core/library';
import { openStore, type Store } from '@/core/store';
import { VodService } from '@/core/vod';
import { isJitless, report, runApart, timeMs, timeWithHold } from './harness';
import { seededFilm } from './seeded-library';
import { timeOutsideSqlite, withTimedReads } from './timed-sqlite';

const VECTORS = 50_000;
const DIMENSIONS = 1024;

// The question is asked in a process of its own, whose memory peak owes nothing to the indexing.
const indexedPath = bundledInput<string | null>();
await (indexedPath ? askOneQuestion(indexedPath) : buildIndexAndAsk());

async function buildIndexAndAsk(): Promise<void> {
  // Disposed of when this function ends, so both runs over the file have to be awaited before
  // then.
  using folder = tempFolder();
  const path = folder.file('ivro.db');
  const store = await openTestStore(path);
  await storeFrenchWorks(
    store,
    'movie',
    Array.from({ length: VECTORS }, (_, index) => ({ ...seededFilm(index), adult: false, plot: null })),
  );
  const search = searchOver(store);
  await search.indexCatalogue();
  report({
    what: 'Search: an index build that finds nothing changed, 50,000 films',
    figure: await timeMs(() => search.indexCatalogue()),
    unit: 'ms',
  });
  // Closed first, so that the runs below have the file to themselves.
  await store.close();
  for (const jitless of [false, true])
    await runApart('test/bench/semantic.bench.ts', { input: path, jitless });
}

async function askOneQuestion(path: string): Promise<void> {
  const what = `Search: one question over 50,000 vectors${isJitless ? ', no JIT' : ''}`;
  // The timed reads copy what they read, so the memory is measured before them.
  const store = await openStore(openNodeSqlite(path));
  // Read once the store is open, so the difference covers what the question adds and not the
  // process or the opening. The peak starts from the same value and can't fall below it.
  const beforeMb = process.memoryUsage.rss() / 2 ** 20;
  let peakMb = beforeMb;
  const watch = setInterval(() => {
    peakMb = Math.max(peakMb, process.memoryUsage.rss() / 2 ** 20);
  }, 1);
  const elapsedMs = await timeMs(() => ask(store));
  clearInterval(watch);
  await store.close();
  report({ what, figure: elapsedMs, unit: 'ms' });
  report({ what: `${what}, more memory`, figure: peakMb - beforeMb, unit: 'MB', atMost: 150 });

  const timedStore = await openStore(withTimedReads(openNodeSqlite(path)));
  const { longestHoldMs } = await timeWithHold(() => ask(timedStore), timeOutsideSqlite);
  await timedStore.close();
  report({ what: `${what}, longest hold outside SQLite`, figure: longestHoldMs, unit: 'ms', atMost: 50 });
}

async function ask(store: Store): Promise<void> {
  const { mode, movies } = await searchOver(store).semantic('un film d’horreur');
  // Another mode or an empty answer would be quick to give, and would pass for a good figure.
  if (mode !== 'semantic' || movies.length === 0) throw new Error('The index found nothing');
}

/**
 * Each call builds new services, so a question can't draw on what an earlier search object kept.
 * The index and the questions need an embedder of the same dimensions.
 */
function searchOver(store: Store): SemanticSearch {
  const library = new LibraryService({ store, capabilities: () => ({ hevc: true, maxQuality: '4K' }) });
  const vod = new VodService({ store, loadEpisodes: async () => {} });
  const search = new SemanticSearch({ store, vod, library, slicer: createTimeSlicer() });
  search.attachEmbedder(new FakeEmbedder(DIMENSIONS));
  return search;
}
