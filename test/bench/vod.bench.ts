/*
 * Times what the film screens ask of a large seeded library, then the choosing and queueing behind
 * the audio languages. The statements run from top to bottom on one store: it is seeded, sixty
 * films are marked as watched, and only then do the measurements start. The driver is wrapped so
 * that the longest holds can be told without SQLite's share, while the other figures are plain
 * times. Measurements that must start cold call forgetCounts first, and the first enrichment batch
 * comes last, just before the store closes.
 */
import { openTestLibrary } from '@test/support/library';
import { openNodeSqlite } from '@test/support/node-sqlite';
import { entryRow, newSource } from '@test/support/store-rows';
import { tempFolder } from '@test/support/temp-folder';
import { createTimeSlicer, stableId } from '@/core/base';
import { writeSourceSecret } from '@/core/device';
import { ProbeQueue } from '@/core/import/enrichment/queues/probe-queue';
import { ShelfTally } from '@/core/import/enrichment/queues/shelves';
import { createFetchHttpClient, xtreamEpisodeKey, xtreamMovieKey, xtreamSeriesKey } from '@/core/sources';
import { openStore, type Store, type VodRow } from '@/core/store';
import { VodService } from '@/core/vod';
import { bestTimeMs, report, timeMs, timeWithHold } from './harness';
import { FILMS, filmFields, NOW, seededFilm, words } from './seeded-library';
import { timeOutsideSqlite, withTimedReads, withTimedWrites } from './timed-sqlite';

const SERIES = 20_000;
const SERIES_WITH_EPISODES = 15_000;
const EPISODES_PER_SERIES = 20;
const PEOPLE = 5000;
const SHELVES = 200;

using folder = tempFolder();
const slicer = createTimeSlicer();
/**
 * The outer wrapper spreads the inner one, so the timed reader stays in place beside the timed
 * exec and run.
 */
const store = await openStore(
  withTimedWrites(withTimedReads(openNodeSqlite(folder.file('ivro.db')))),
  slicer,
);
await seedCatalogue(store);
/**
 * Each request gets an empty 404 at once, and the sleep below resolves at once, so neither network
 * nor waiting enters the figures.
 */
const http = createFetchHttpClient(async () => new Response(null, { status: 404 }));
const { importer, secrets } = await openTestLibrary({ store, slicer, http, sleep: async () => {} });
const vod = new VodService({ store, now: () => NOW, loadEpisodes: async () => {} });
const watched = await vod.list('movie', { sort: 'rating', limit: 60 });
// Each film is watched a millisecond before the one ahead of it, which gives history a definite
// order, and each is left at a tenth of its length. Without this, the rows built on history would
// have nothing to work on.
for (const [place, { id }] of watched.entries()) {
  await store.history.record({ itemType: 'movie', itemId: id, variantId: null, watchedAt: NOW - place });
  await vod.saveProgress('movie', id, 600_000, 6_000_000);
}
const filmId = watched[0]?.id ?? '';

// This comes first, as its last step fills the page's counts again, and the next measurement
// relies on finding them there.
await measureFilmsPage();
await measure('the films page again', filmsPage);
await measure('a film’s page', () => vod.movie(filmId), 50);
await measure('its related titles', () => vod.related('movie', filmId), 200);
await measure('tonight’s films', () => vod.tonightFilms({ minutes: 90 }));
for (const query of ['la', 'chabri', 'titanic']) {
  await measure(`a search for "${query}"`, () => vod.search(query), 150, forgetCounts);
}
report({
  what: 'Languages: choosing 800 films among 100,000',
  figure: await choosingMs(100_000),
  unit: 'ms',
  baseline: { what: 'among 1,000', figure: await choosingMs(1000) },
  atMost: 2,
});
await measureFirstBatch();
await store.close();

function filmsPage() {
  // All ten start together, so the page takes as long as the slowest of them.
  return Promise.all([
    vod.catalogue('movie'),
    vod.list('movie', { sort: 'recent', limit: 18 }),
    vod.popular('movie', 18),
    vod.genreRails('movie'),
    vod.continueWatching(8),
    vod.spotlights('movie', 5),
    vod.forYou(['movie'], 18),
    vod.becauseYouWatched(['movie'], 2, 14),
    importer.vodAudioProgress(),
    vod.toConfirm('movie', { limit: 18 }),
  ]);
}

async function measureFilmsPage(): Promise<void> {
  await measure('the films page, nothing cached', filmsPage, 500, forgetCounts);
  // The third timed run has just filled the counts again, so they are dropped once more before the
  // hold is measured.
  await forgetCounts();
  const { longestHoldMs } = await timeWithHold(filmsPage, timeOutsideSqlite);
  report({
    what: 'Films: longest hold without SQLite’s time',
    figure: longestHoldMs,
    unit: 'ms',
    atMost: 50,
  });
}

async function measureFirstBatch(): Promise<void> {
  const origin = { kind: 'xtream', baseUrl: 'http://tv.example', username: 'u', password: 'p' } as const;
  // The secret belongs to "a", the source that seedCatalogue inserted. It has to be there before
  // the batch starts.
  await writeSourceSecret(secrets, 'a', { origin, streamCredentials: null, epgUrl: null });
  importer.setAppActive(true);
  // Node compiles its own fetch at the first response, a long hold that no phone has.
  await new Response('').arrayBuffer();
  const { elapsedMs, longestHoldMs } = await timeWithHold(() => importer.enrichVodAudio(), timeOutsideSqlite);
  const what = 'Languages: a first batch, which queues 150,000 films';
  report({ what, figure: elapsedMs, unit: 'ms' });
  report({
    what: `${what}: longest hold without SQLite’s time`,
    figure: longestHoldMs,
    unit: 'ms',
    atMost: 50,
  });
}

/**
 * Keeps the fastest of three runs: 480, 310 and 330 ms give 310. The preparation is awaited before
 * each run and stays outside its time. Done just once, it would leave two warm runs, and the
 * minimum would hide the cold one.
 */
async function measure(what: string, work: () => unknown, atMost?: number, prepare?: () => Promise<void>) {
  let figure = Number.POSITIVE_INFINITY;
  for (let run = 0; run < 3; run++) {
    await prepare?.();
    figure = Math.min(figure, await timeMs(work));
  }
  report({ what: `Films: ${what}`, figure, unit: 'ms', atMost });
}

/** Writing any work makes the store count its kind anew. */
async function forgetCounts(): Promise<void> {
  // Both rows are built just as seedCatalogue builds its first ones, so writing them again brings
  // no new title.
  await store.vod.apply('movie', [filmRow(0)], [], NOW);
  await store.vod.apply('series', [seriesRow(0)], [], NOW);
}

async function choosingMs(candidates: number): Promise<number> {
  // Choosing uses a queue up, so each timed run takes a fresh one. A fourth run would find none
  // left and time an empty loop.
  const queues = Array.from({ length: 3 }, () => new ProbeQueue(new ShelfTally()));
  // The films go round the 200 shelves in turn: 100,000 candidates put 500 on each, 1,000 put 5.
  // Even the smaller queue holds more than the 800 that are chosen.
  for (let index = 0; index < candidates; index++) {
    const id = `panel:${xtreamMovieKey(1_000_000 + index)}`;
    for (const queue of queues)
      queue.add({ id, sourceId: 'panel', rawGroup: `Rayon ${index % SHELVES}`, isRetry: false });
  }
  return bestTimeMs(() => {
    const queue = queues.pop();
    for (let choice = 0; choice < 800; choice++) queue?.next();
  });
}

async function seedCatalogue({ sources, library, vod }: Store): Promise<void> {
  const films = Array.from({ length: FILMS }, (_, index) => filmRow(index));
  const series = Array.from({ length: SERIES }, (_, index) => seriesRow(index));
  // The canonical key ties an entry to its work. Episodes go round the first 15,000 series, one
  // season each: index 15,003 is episode 2 of series 3. That makes 300,000 entries, and leaves the
  // last 5,000 series without episodes.
  const entries = [
    ...films.map((_, index) => entryRow(xtreamMovieKey(index), filmFields(index))),
    ...series.map(({ canonicalKey }, index) =>
      entryRow(xtreamSeriesKey(index), { ...filmFields(FILMS + index), kind: 'series', canonicalKey }),
    ),
    ...Array.from({ length: SERIES_WITH_EPISODES * EPISODES_PER_SERIES }, (_, index) =>
      entryRow(xtreamEpisodeKey(index), {
        kind: 'series-episode',
        canonicalKey: series[index % SERIES_WITH_EPISODES]?.canonicalKey,
        season: 1,
        episode: Math.floor(index / SERIES_WITH_EPISODES) + 1,
        meta: { episodeTitle: words(`episode${index}`, 2) },
      }),
    ),
  ];
  await sources.insert(newSource('a'));
  await library.syncEntries(
    'a',
    entries.map((entry) => ({ ...entry, contentHash: entry.entryKey })),
    NOW,
  );
  await vod.apply('movie', films, [], NOW);
  await vod.apply('series', series, [], NOW);
}

function filmRow(index: number): VodRow {
  const film = seededFilm(index);
  // People recur every 5,000 titles: films 7 and 5,007 share both their director and their actor.
  // Their names also go into the search text, so that a search can meet them.
  const [director, actor] = [`anne ${index % PEOPLE} morel`, `luc ${index % PEOPLE} favre`];
  return {
    ...film,
    directors: [director],
    cast: [actor],
    searchText: `${film.searchText} | ${director} ${actor}`,
  };
}

function seriesRow(index: number): VodRow {
  const canonicalKey = `sr:${index}`;
  // Counting on from FILMS keeps a series from sharing its seed number with a film. The id and key
  // of the film row are then replaced by the series' own.
  return { ...filmRow(FILMS + index), id: stableId('sr', canonicalKey), canonicalKey };
}
