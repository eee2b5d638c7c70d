/*
 * Runs the library's entry storage against a freshly opened test store: what a synchronisation
 * writes, keeps and removes, which variants the reads return and in what order, and what is
 * remembered from playing or probing a file. Source 'a' is inserted before each test, and `sync`
 * makes its entries equal to the rows passed. An entry left out of a later `sync` is therefore
 * removed, which several tests use on purpose. Variant ids join source and entry key, as in
 * 'a:dune', while canonical keys such as 'ch:tf1' or 'mv:dune' tie entries to the channel or film
 * they belong to.
 */
import { openTestStore } from '@test/support/store';
import { channelRow, entryRow, newSource, vodRow } from '@test/support/store-rows';
import { beforeEach, describe, expect, test } from 'vitest';
import { type EntryRow, LibraryRepository, type Store } from '@/core/store';
import { languageStatusForConfidence } from './language-status';

let store: Store;
beforeEach(async () => {
  store = await openTestStore();
  await store.sources.insert(newSource('a'));
});

/**
 * Uses the default scope, the whole source, so a call without rows empties it.
 */
const sync = (...rows: EntryRow[]) => store.library.syncEntries('a', rows, 1);
/**
 * `fields` is spread last, so a test can put several films under one canonical key.
 */
const film = (key: string, fields: Partial<EntryRow> = {}) =>
  entryRow(key, { kind: 'movie', canonicalKey: `mv:${key}`, ...fields });
/**
 * SQLite counts a row as changed even when an update sets the values it already had, so an equal
 * total proves that no row was rewritten.
 */
const writtenRows = () => store.database.driver.get('SELECT total_changes() AS count');

describe('syncEntries', () => {
  test('the same entries stored twice: the second run writes nothing', async () => {
    const rows = Array.from({ length: 9000 }, (_, index) => entryRow(`e${index}`));
    expect(await sync(...rows)).toMatchObject({ added: 9000, unchanged: 0 });
    const before = await writtenRows();
    expect(await sync(...rows)).toEqual({
      added: 0,
      updated: 0,
      removed: 0,
      unchanged: 9000,
      touchedKeys: [],
    });
    expect(await writtenRows()).toEqual(before);
    expect(await store.library.canonicalKeysOfSource('a')).toHaveLength(9000);
  });

  test('tells what was added, moved and removed; the first of two rows with one key wins', async () => {
    await sync(entryRow('same'), entryRow('moved'), entryRow('gone'));
    // The twin is dropped before counting, so four rows give one added, one updated and one
    // unchanged. An entry that moves touches both its new key and its former one, since both items
    // have to be rebuilt; 'same' touches none.
    const diff = await sync(
      entryRow('new'),
      entryRow('new', { rawName: 'twin' }),
      entryRow('moved', { canonicalKey: 'ch:elsewhere' }),
      entryRow('same'),
    );
    expect(diff).toEqual({
      added: 1,
      updated: 1,
      removed: 1,
      unchanged: 1,
      touchedKeys: ['ch:new', 'ch:elsewhere', 'ch:moved', 'ch:gone'],
    });
    expect((await store.library.variant('a:new'))?.rawName).toBe('new');
    expect(await store.library.variant('a:gone')).toBeNull();
  });

  test('removes only within its scope', async () => {
    const episode = (key: string, canonicalKey: string) =>
      entryRow(key, { kind: 'series-episode', canonicalKey });
    await sync(entryRow('tv'), film('dune'), episode('e1', 'sr:x'), episode('e2', 'sr:y'));
    // With no rows to store, each call can only remove. This one takes 'tv', the only entry of
    // those two kinds. The next is narrowed by key as well, so it takes 'e1' under 'sr:x' and
    // leaves 'e2' under 'sr:y'.
    await store.library.syncEntries('a', [], 2, { kinds: ['live', 'series'], canonicalKey: null });
    await store.library.syncEntries('a', [], 2, { kinds: ['series-episode'], canonicalKey: 'sr:x' });
    expect((await store.library.canonicalKeysOfSource('a')).sort()).toEqual(['mv:dune', 'sr:y']);
    expect(await store.library.counts('a')).toEqual({ live: 0, movies: 1, series: 0, episodes: 1 });
  });

  // The numbers are the stored and the incoming confidence, around the strong limit of 0.75. A
  // stored 0.9 holds against 0.5 unless the name is new, 0.8 gives way to an equal 0.8, and 0.7 is
  // below the limit, so even 0.5 replaces it.
  test.each([
    ['keeps a strong reading over a weaker one', 0.9, 0.5, 'fr', {}],
    ['takes a weaker reading under a new name', 0.9, 0.5, 'en', { rawName: 'Dune VOSTFR' }],
    ['takes a reading that is as strong', 0.8, 0.8, 'en', {}],
    ['drops a reading that was not strong', 0.7, 0.5, 'en', {}],
  ])('a changed film %s', async (_, learnt, incoming, language, renamed) => {
    await sync(film('dune'));
    await store.library.applyClassification([
      {
        id: 'a:dune',
        language: 'fr',
        languageConfidence: learnt,
        languageStatus: 'decided',
        audioVersion: 'VF',
      },
    ]);
    // The new rating makes the film a changed one. It must be stored in each case, so keeping the
    // language doesn't hold back the rest of the row.
    await sync(
      film('dune', { language: 'en', languageConfidence: incoming, meta: { rating: 8 }, ...renamed }),
    );
    expect(await store.library.variant('a:dune')).toMatchObject({ language, meta: { rating: 8 } });
  });

  test('a small write does not wait for the end of a long one', async () => {
    const rows = Array.from({ length: 4000 }, (_, index) => entryRow(`e${index}`));
    let storedMeanwhile: Promise<number> | undefined;
    const stored = async () => (await store.library.counts()).live;
    // Called at each pause of the long write. Once some rows are visible it queues one small
    // write, and `??=` keeps later pauses from queueing more. The promise is only kept here and
    // awaited after the synchronisation.
    const tapOnceBegun = async () => {
      if ((await stored()) > 0) storedMeanwhile ??= store.database.write(stored);
    };
    await new LibraryRepository(store.database, { maybeYield: tapOnceBegun }).syncEntries('a', rows, 1);
    // Had the small write waited for the long one to end, it would have counted all 4000 rows.
    expect(await storedMeanwhile).toBeLessThan(1000);
    expect((await store.library.counts()).live).toBe(4000);
  });

  test('fails for a source that is gone', async () => {
    // Only 'a' was inserted, so the row refers to a source that doesn't exist and the database
    // rejects it.
    await expect(store.library.syncEntries('b', [entryRow('x', { sourceId: 'b' })], 1)).rejects.toThrow(
      /FOREIGN KEY/,
    );
  });
});

test('a variant is its entry, with what playing it has taught', async () => {
  // Nearly all fields are given explicit values, so a column lost or swapped on the way in or out
  // shows up in the comparison below.
  const row = film('dune', {
    rawName: 'raw',
    rawGroup: 'group',
    displayName: 'Dune',
    known: true,
    logoUrl: 'logo',
    tvgId: 'tvg',
    channelNumber: 7,
    language: 'fr',
    languageConfidence: 0.6,
    languageStatus: 'decided',
    country: 'FR',
    category: 'cinema',
    categoryConfidence: 0.4,
    quality: '4K',
    codec: 'HEVC',
    audioVersion: 'VFF',
    adult: true,
    popularity: 3,
    year: 2021,
    season: 1,
    episode: 2,
    headers: { Referer: 'r' },
    meta: { plot: 'Sable' },
    archiveDays: 5,
  });
  await sync(row);
  await store.variants.recordAttempt('a:dune', { ok: true, startupMs: 300, at: 1 });
  await store.library.noteTracks('a:dune', ['fr'], ['en'], 1);
  // The row must come back whole. The attempt supplies the counts and the start-up time, and the
  // tracks count as 'playback' because `noteTracks` was given no origin.
  expect(await store.library.variant('a:dune')).toEqual({
    ...row,
    id: 'a:dune',
    sourcePriority: 0,
    attempts: 1,
    successes: 1,
    lastStartupMs: 300,
    audioLanguages: ['fr'],
    subtitleLanguages: ['en'],
    trackOrigin: 'playback',
  });
});

test('variants come in the order of their ids, and only from enabled sources', async () => {
  await store.sources.insert(newSource('b'));
  await store.library.syncEntries('b', [entryRow('tf1', { sourceId: 'b' })], 1);
  await sync(entryRow('z', { canonicalKey: 'ch:tf1' }), entryRow('tf1'));
  // `variantsOfChannel` finds the canonical key through the channel's row, so that row must exist
  // first. Storing entries doesn't create it.
  await store.library.applyChannels([channelRow('tf1')], [], 1);
  expect((await store.library.variantsOfChannel('tf1')).map(({ id }) => id)).toEqual([
    'a:tf1',
    'a:z',
    'b:tf1',
  ]);
  await store.sources.setEnabled('b', false);
  expect((await store.library.variantsForKeys(['ch:tf1'])).map(({ id }) => id)).toEqual(['a:tf1', 'a:z']);
});

test('what a work is built from agrees with its variants, in their order', async () => {
  const canonicalKey = 'mv:dune';
  // 'z' is stored before 'a', so the expected order can't come from insertion. A fraction such as
  // 0.853 would reveal a read that rounds.
  await sync(
    film('z', { canonicalKey, adult: true, year: 2021, languageConfidence: 0.853, meta: { rating: 7.9 } }),
    film('a', {
      canonicalKey,
      logoUrl: 'http://img.test/dune.jpg',
      audioVersion: 'VFF',
      season: 1,
      episode: 2,
    }),
  );
  await store.library.noteTracks('a:z', ['fr', 'en'], [], 1, 'header');
  const built = await store.library.workVariantsForKeys([canonicalKey, 'mv:none']);
  expect(built).toHaveLength(2);
  // The narrow rows serve as the expected value: only the fields they hold are compared, but the
  // number of rows and their order must match too.
  expect(await store.library.variantsForKeys([canonicalKey])).toMatchObject(built);
  await store.sources.setEnabled('a', false);
  expect(await store.library.workVariantsForKeys([canonicalKey])).toEqual([]);
});

test('what a channel is built from agrees with its variants, in their order', async () => {
  const canonicalKey = 'ch:tf1';
  // The fields set here differ from the film case because a channel's row is built from others,
  // such as the guide id, the number and the country.
  await sync(
    entryRow('z', {
      canonicalKey,
      known: true,
      tvgId: 'TF1.fr',
      channelNumber: 1,
      categoryConfidence: 0.853,
    }),
    entryRow('a', { canonicalKey, adult: true, country: 'FR', logoUrl: 'http://img.test/tf1.png' }),
  );
  // A key without entries adds nothing, so the two rows both belong to 'ch:tf1'.
  const built = await store.library.channelVariantsForKeys([canonicalKey, 'ch:none']);
  expect(built).toHaveLength(2);
  expect(await store.library.variantsForKeys([canonicalKey])).toMatchObject(built);
  await store.sources.setEnabled('a', false);
  expect(await store.library.channelVariantsForKeys([canonicalKey])).toEqual([]);
});

test('finds the rows that an interrupted import left out of step', async () => {
  await sync(entryRow('fine'), entryRow('left'), film('fine-film'), film('changed'), film('lost'));
  await store.library.applyChannels([channelRow('fine'), channelRow('left')], [], 1);
  await store.vod.apply('movie', [vodRow('fine-film'), vodRow('changed'), vodRow('lost')], [], 1);
  // The entries change but the channel and film rows aren't rebuilt, as after an interruption. The
  // channel 'left' still counts a variant that is gone, and the summaries of 'changed' and 'lost'
  // are blank.
  await sync(entryRow('fine'), film('fine-film'), film('changed', { year: 2000 }));
  expect(await store.library.outOfStepKeys()).toEqual(['ch:left', 'mv:changed', 'mv:lost']);
});

test('what a playback saw is never replaced by a header, and only a change counts as written', async () => {
  // No entry 'a:x' is stored, so tracks can be noted for an id without one.
  const note = (audio: string[], origin: 'header' | 'playback') =>
    store.library.noteTracks('a:x', audio, [], 1, origin);
  expect(await note(['fr', 'en'], 'header')).toBe(true);
  expect(await note(['fr', 'en'], 'header')).toBe(false);
  // The order of the languages is part of the value, so the same two reversed count as a change.
  // The playback after it writes too, although only the origin differs.
  expect(await note(['en', 'fr'], 'header')).toBe(true);
  expect(await note(['en', 'fr'], 'playback')).toBe(true);
  expect(await note(['de'], 'header')).toBe(false);
});

test('films without known tracks are candidates for a probe, with their last verdict', async () => {
  const { library } = store;
  await sync(
    film('c'),
    film('b', { languageStatus: 'unavailable' }),
    film('a', { languageStatus: 'decided', languageConfidence: 0.9 }),
    entryRow('tv'),
  );
  await library.noteTracks('a:a', ['fr'], [], 1);
  await library.rememberHeaderProbe('a:c', 'error', 5);
  await library.rememberHeaderProbe('a:a', 'tracks', 6);
  // 'a' is left out because its tracks are known, and 'tv' because it isn't a film. A failed probe
  // doesn't exclude 'c': its verdict comes along, so the caller can decide whether to try again.
  expect(await library.headerProbeCandidates()).toMatchObject([
    { id: 'a:b', lastProbe: null },
    { id: 'a:c', lastProbe: { result: 'error', at: 5 } },
  ]);
  expect([...(await library.vodIdsByGroup('a')).values()]).toEqual([['a:a', 'a:b', 'a:c']]);
  // Only the 'error' of 'c' is forgotten; the answer for 'a' stays.
  expect(await library.forgetHeaderProbeErrors()).toBe(1);
  expect(await library.headerProbeResults()).toEqual(new Map([['a:a', 'tracks']]));
  expect(await library.headerProbeOf('a:a')).toEqual({ result: 'tracks', at: 6 });
});

test('a panel’s film counts as examined once its file or panel has answered, and until it is renamed', async () => {
  const { library } = store;
  const sure = { languageStatus: 'decided', languageConfidence: 0.9 } as const;
  // 'listed' is a film without the key form of a panel's, so it stays out of both counts, even
  // once its tracks are noted. A sure language alone doesn't make 'xt_movie_3' examined.
  const films = [film('xt_movie_1'), film('xt_movie_2'), film('xt_movie_3', sure), film('listed')];
  const counts = async () => [await library.examinedMovieCount(), await library.panelMovieCount()];
  await sync(...films);
  expect(await counts()).toEqual([0, 3]);
  await library.noteTracks('a:xt_movie_1', ['fr'], [], 1);
  await library.noteTracks('a:listed', ['fr'], [], 1);
  await library.markExamined('a:xt_movie_2');
  expect(await counts()).toEqual([2, 3]);
  // The new name makes the first film unexamined again, while a new year leaves the second as it
  // was, so two become one. The others are passed again because leaving them out would remove
  // them.
  await sync(film('xt_movie_1', { rawName: 'Autre' }), film('xt_movie_2', { year: 2000 }), ...films.slice(2));
  expect(await counts()).toEqual([1, 3]);
});

test('an entry that a refresh has changed since it was read isn’t renamed', async () => {
  const { library } = store;
  await sync(film('a', { rawName: 'Brazil', canonicalKey: 'mv:brazil' }));
  // The name and the former key both differ from what is stored, as if the entry had been
  // refreshed between reading and renaming. The rename must then be skipped, or it would put
  // Brazil under Dune.
  const asRead = { id: 'a:a', rawName: '4K-FR - Dune', formerKey: 'mv:4kfrdune' };
  await library.renameEntries([{ ...asRead, displayName: 'Dune', canonicalKey: 'mv:dune' }]);
  expect(await library.variant('a:a')).toMatchObject({ canonicalKey: 'mv:brazil' });
});

const episode = (fields: Partial<EntryRow> = {}) => entryRow('e', { kind: 'series-episode', ...fields });

// Each case holds the lists of successive synchronisations. In the last, the empty list removes
// the episode and the next brings it back under the same key.
test.each([
  ['is not read again after a new rating', [[episode({ meta: { rating: 8 } })]], { result: 'tracks', at: 1 }],
  ['is read again under a new name', [[episode({ rawName: 'Dune S01E01' })]], null],
  ['is read again when it had left the list', [[], [episode()]], null],
])('a file whose header is known %s', async (_, lists, lastProbe) => {
  const { library } = store;
  await sync(episode());
  await library.noteTracks('a:e', ['fr'], [], 1, 'header');
  await library.rememberHeaderProbe('a:e', 'tracks', 1);
  for (const files of lists) await sync(...files);
  expect(await library.headerProbeOf('a:e')).toEqual(lastProbe);
  // The tracks share the fate of the probe: both are kept, or both are forgotten.
  expect((await library.variant('a:e'))?.audioLanguages).toEqual(lastProbe && ['fr']);
});

// 'hint' needs a value within 0.001 of 0.2, so 0.25 is not a weaker hint but 'unknown'. The limit
// of 0.3 is itself 'decided'.
test.each([
  [0.2, 'hint'],
  [0.25, 'unknown'],
  [0.29, 'unknown'],
  [0.3, 'decided'],
])('a confidence of %d is "%s"', (confidence, status) => {
  expect(languageStatusForConfidence(confidence)).toBe(status);
});
