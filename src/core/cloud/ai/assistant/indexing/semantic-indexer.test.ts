/*
 * Runs the indexer against a real test store with a fake embedder, and checks both the report of
 * each build and the number of rows left in the index. Each test gets its own library from
 * `setUp`, whose overrides replace single dependencies such as the clock. Wording of the passages
 * is tested apart, without a store.
 */
import { DrivenClock } from '@test/support/driven-clock';
import { FakeEmbedder } from '@test/support/fake-embedder';
import { openTestStore } from '@test/support/store';
import { channelRow, vodRow } from '@test/support/store-rows';
import { expect, test, vi } from 'vitest';
import { twoDigits } from '@/core/base';
import { EmbeddingRepository, EmbeddingSource, type PassageItem } from '@/core/store';
import { passageText } from './passage';
import { SemanticIndexer, type SemanticIndexerDeps } from './semantic-indexer';

/** Forty films, "f00" to "f39", and one channel. */
async function setUp(overrides: Partial<SemanticIndexerDeps> = {}) {
  const store = await openTestStore();
  await store.vod.apply(
    'movie',
    Array.from({ length: 40 }, (_, index) => vodRow(`f${twoDigits(index)}`)),
    [],
    0,
  );
  await store.library.applyChannels([channelRow('Stade')], [], 0);
  const embedder = new FakeEmbedder(8);
  const index = new EmbeddingRepository(store.database, embedder.modelId, embedder.dimensions);
  const source = new EmbeddingSource(store.database.driver);
  // Pages of 20 split the forty films, so a build has to follow the cursor. `overrides` comes last
  // so that it wins over these defaults.
  return {
    store,
    embedder,
    index,
    indexer: new SemanticIndexer({ source, index, embedder, pageSize: 20, ...overrides }),
  };
}

// The full stop after the title is only added when a year and a body are both present: "Titre
// (1979)." but "Titre Genres". A plot of 700 characters is cut to 600.
test.each<[Partial<PassageItem>, string]>([
  [{ kind: 'channel', category: 'sport' }, 'Titre. Chaîne de Sport.'],
  [
    { year: 1979, genres: ['Horreur', 'Drame'], plot: ' Un cri. ' },
    'Titre (1979). Genres : Horreur, Drame. Un cri.',
  ],
  [{ genres: ['Drame'] }, 'Titre Genres : Drame.'],
  [{ year: 1979 }, 'Titre (1979)'],
  [{ plot: 'a'.repeat(700) }, `Titre ${'a'.repeat(600)}`],
])('passage %#', (fields, passage) => {
  expect(
    passageText({
      kind: 'movie',
      id: 'f',
      title: 'Titre',
      year: null,
      genres: [],
      plot: null,
      category: null,
      ...fields,
    }),
  ).toBe(passage);
});

test('a later build embeds only what changed, and forgets what left or became adult', async () => {
  const { store, indexer, index } = await setUp();
  const [report, joined] = await Promise.all([indexer.run(), indexer.run()]);
  expect(report).toEqual({ embedded: 41, skipped: 0, removed: 0, failed: null });
  // `toBe` compares identity: the second call got the report of the first build, not an equal one
  // from a build of its own.
  expect(joined).toBe(report);

  await store.vod.apply(
    'movie',
    [vodRow('f00', { plot: 'Neuf' }), vodRow('f01', { adult: true })],
    ['mv:f02'],
    1,
  );
  // Of 41 items, f00 has a new hash, while f01 and f02 are no longer seen. That leaves 37 films
  // and the channel to skip, and 41 - 2 = 39 rows.
  expect(await indexer.run()).toEqual({ embedded: 1, skipped: 38, removed: 2, failed: null });
  expect(await index.count()).toBe(39);
});

test('an embedder that fails on its second batch keeps the first', async () => {
  const { indexer, embedder, index } = await setUp({
    onProgress: ({ skipped }) => {
      if (skipped === 0) embedder.error = new Error('Service indisponible');
    },
  });
  // The first page of 20 is cut into batches of 16 and 4. The callback breaks the embedder after
  // the first, so 16 rows are already stored when the second fails.
  expect(await indexer.run()).toEqual({
    embedded: 16,
    skipped: 0,
    removed: 0,
    failed: 'Service indisponible',
  });
  expect(await index.count()).toBe(16);

  embedder.error = null;
  // The rest is 4 + 20 films and the channel. The 16 skipped items are counted before the first
  // batch, so the callback leaves the embedder working this time.
  expect(await indexer.run()).toEqual({ embedded: 25, skipped: 16, removed: 0, failed: null });
});

test('a vector of the wrong size stops the build, and nothing of its batch is stored', async () => {
  const { indexer, embedder, index } = await setUp();
  vi.spyOn(embedder, 'vectorOf').mockImplementation((text) => new Float32Array(text === 'f03' ? 7 : 8));
  expect((await indexer.run()).failed).toBe('Embedder returned a vector of the wrong size for f03');
  expect(await index.count()).toBe(0);
});

test('nothing is embedded until ten seconds after the last playback', async () => {
  const clock = new DrivenClock();
  const sleep = (delayMs: number) => new Promise<void>((wake) => clock.after(delayMs, wake));
  const { indexer, embedder } = await setUp({ now: clock.now, sleep });
  const playFor = async (durationMs: number) => {
    indexer.setPlaybackActive(true);
    await clock.advance(durationMs);
    indexer.setPlaybackActive(false);
  };

  const build = indexer.run();
  await playFor(60_000);
  await clock.advance(4_000);
  await playFor(1_000);
  // The second playback ends at 65 s, so the hold lasts until 75 s. A sleep begun at 60 s wakes at
  // 70 s, finds a newer end and goes on for 5 s.
  await clock.advance(9_999);
  expect(embedder.calls).toEqual([]);
  await clock.advance(1);
  expect((await build).embedded).toBe(41);
});
