/*
 * Runs the source and dead-channel repositories against a test store and checks what they leave in
 * the database. Before each test, the shared variables get a newly opened store with the sources
 * a, a_b and c. The id a_b begins with a, so a deletion that matched on the bare id would show by
 * taking rows of both. Some tests start several writes without waiting for each, to see how they
 * interleave.
 */
import { openTestStore } from '@test/support/store';
import { ANY_CHANNEL, channelRow, entryRow, newSource, program } from '@test/support/store-rows';
import { beforeEach, expect, test } from 'vitest';
import { DeadChannelsRepository, type SourcesRepository, type Store } from '@/core/store';

const DAY = 86_400_000;
/**
 * Six different numbers, so that two fields stored in each other's place would fail the
 * comparison.
 */
const COUNTS = { live: 1, movies: 2, series: 3, episodes: 4, kept: 5, hidden: 6 };

let store: Store;
let sources: SourcesRepository;
let dead: DeadChannelsRepository;
beforeEach(async () => {
  store = await openTestStore();
  sources = store.sources;
  dead = new DeadChannelsRepository(store.database);
  // The index serves as the priority: a gets 0, a_b gets 1 and c gets 2.
  for (const [priority, id] of ['a', 'a_b', 'c'].entries()) await sources.insert(newSource(id, { priority }));
});

test('a synchronisation leaves its outcome on the source', async () => {
  await sources.markSynced('a', 1, COUNTS, 'http://guide', 'epg-unavailable');
  expect(await sources.get('a')).toMatchObject({
    status: 'partial',
    lastErrorKind: 'epg-unavailable',
    itemCounts: COUNTS,
  });
  // The null address keeps the stored one through COALESCE, and the guide stays enabled because
  // the flag is derived from that same result. Leaving out the failure kind clears the earlier
  // one.
  await sources.markSynced('a', 2, COUNTS, null);
  expect(await sources.get('a')).toMatchObject({
    status: 'ok',
    lastErrorKind: null,
    epg: { displayUrl: 'http://guide', enabled: true },
  });
  // Of the two times, a failure moves only the last attempt, here to 3. The last success stays at
  // 2 and the counts are kept.
  await sources.markFailed('a', 3, 'no-internet');
  expect(await sources.get('a')).toMatchObject({
    status: 'error',
    lastSyncAt: 3,
    lastSuccessfulSyncAt: 2,
    itemCounts: COUNTS,
  });
});

// Each case gives c a past before its synchronisation is interrupted. The pasts are functions
// because this table is built before `beforeEach` has set `sources`. In "only failed so far", the
// kind "storage" is dropped, since c has never succeeded.
test.each<[string, () => Promise<void>, string, string | null]>([
  ['never synced', async () => {}, 'error', null],
  ['only failed so far', () => sources.markFailed('c', 1, 'storage'), 'error', null],
  ['synced before', () => sources.markSynced('c', 1, COUNTS, null), 'ok', null],
  [
    'lacked its guide',
    () => sources.markSynced('c', 1, COUNTS, null, 'epg-unavailable'),
    'partial',
    'epg-unavailable',
  ],
  [
    'failed since it synced',
    async () => {
      // The success has to come first: it sets `last_success_at`, which the failure leaves alone.
      // That is why "no-internet" survives the settling here, unlike "storage" above.
      await sources.markSynced('c', 1, COUNTS, null);
      await sources.markFailed('c', 2, 'no-internet');
    },
    'error',
    'no-internet',
  ],
])('an interrupted source that %s', async (_, before, status, lastErrorKind) => {
  await before();
  await sources.markSyncing('c', 3);
  await sources.settleInterrupted();
  expect(await sources.get('c')).toMatchObject({ status, lastErrorKind });
});

// In the first case only `isTrial` is lost, being a string. In the others, "{" does not parse and
// "null" parses to something that is no record, so the counts are 0; one account lacks `readAt`
// and the other has an unknown status.
test.each([
  [
    '{"live":5}',
    '{"status":"active","readAt":1,"isTrial":"1","expiresAt":9}',
    5,
    { isTrial: null, expiresAt: 9 },
  ],
  ['{', '{"status":"active"}', 0, null],
  ['null', '{"status":"odd","readAt":1}', 0, null],
])('the stored counts %s and account %s are read with care', async (counts, accountJson, live, account) => {
  await store.database.driver.run('UPDATE sources SET counts_json = ?, account_json = ?', [
    counts,
    accountJson,
  ]);
  expect(await sources.get('a')).toMatchObject({ itemCounts: { live, hidden: 0 }, account });
});

test('a new order ignores unknown and repeated ids; the others follow', async () => {
  // The unknown id is filtered out and a set drops the second c. The current order a, a_b, c is
  // then appended, which leaves c, a, a_b for the priorities 0, 1, 2.
  await sources.setPriorities(['c', 'unknown', 'c']);
  expect((await sources.list()).map(({ id, priority }) => `${priority} ${id}`)).toEqual([
    '0 c',
    '1 a',
    '2 a_b',
  ]);
});

test('removing a source takes all that hangs on it, and nothing of a source with a longer id', async () => {
  // Gives both sources a row in each table that is checked after the removal.
  for (const id of ['a', 'a_b']) {
    await store.library.syncEntries(id, [entryRow('x', { sourceId: id })], 1);
    await store.epg.replacePrograms(id, [program(id, 0, 1)]);
    await store.variants.recordAttempt(`${id}:x`, { ok: true, startupMs: 1, at: 1 });
    await store.variants.setOverride(id, `${id}:x`);
    await store.library.noteTracks(`${id}:x`, [], [], 1);
    await store.library.rememberHeaderProbe(`${id}:x`, 'tracks', 1);
    await dead.hide(id, [id]);
  }
  await sources.remove('a');
  for (const table of [
    'entries',
    'programs',
    'variant_stats',
    'variant_overrides',
    'variant_tracks',
    'header_probes',
    'kv',
  ]) {
    const rows = await store.database.driver.all(`SELECT * FROM ${table}`);
    // Exactly one row may be left, and it has to mention a_b. A row too many deleted gives an
    // empty list, and a leftover of a adds a false. The second argument names the table when this
    // fails.
    expect(
      rows.map((row) => JSON.stringify(row).includes('a_b')),
      table,
    ).toEqual([true]);
  }
  // An id without an entry is missing from the map instead of having an empty value.
  expect(await sources.sourceIdsOfEntries(['a:x', 'a_b:x'])).toEqual(new Map([['a_b:x', 'a_b']]));
});

test('a small write does not wait for a large guide to be removed', async () => {
  const programs = Array.from({ length: 500 }, (_, index) => program(`c${index}`, 0, 1));
  await store.epg.replacePrograms('a', programs);
  // Not awaited, so that the removal is still going on during the lines below.
  const removal = sources.remove('a');
  // Repeats until the first deletions are visible. Awaiting each count is what lets the removal
  // advance.
  while ((await store.epg.count()) === programs.length);
  await store.favorites.add('live', 'tf1', 1);
  // Programmes are still left once the favourite is stored, so its write got in between two
  // deletion steps and did not queue behind the last.
  expect(await store.epg.count()).toBeGreaterThan(0);
  await removal;
  expect(await store.epg.count()).toBe(0);
});

test('a channel is dead after three failures over three days, unless another source offers it', async () => {
  await store.library.syncEntries('a', [entryRow('tf1')], 1);
  await store.library.applyChannels([channelRow('tf1')], [], 1);
  const fail = () => store.variants.recordAttempt('a:tf1', { ok: false, startupMs: null, at: 100 });
  // Two failures are too few, however long ago they began.
  await Promise.all([fail(), fail()]);
  expect(await dead.find('a', 100 + 3 * DAY)).toEqual([]);
  await fail();
  // One millisecond short of three days after the first failure at 100.
  expect(await dead.find('a', 99 + 3 * DAY)).toEqual([]);
  expect(await dead.find('a', 100 + 3 * DAY)).toEqual([{ channelId: 'tf1', name: 'tf1', failingSince: 100 }]);
  // Now c offers the channel too, and even nine days of failures on a no longer count. Disabling c
  // below takes that offer away again.
  await store.library.syncEntries('c', [entryRow('tf1', { sourceId: 'c' })], 1);
  expect(await dead.find('a', 9 * DAY)).toEqual([]);
  await sources.setEnabled('c', false);
  expect(await dead.find('a', 9 * DAY)).toHaveLength(1);
  // Hidden under a_b, yet gone from the result for a: one source's list hides the channel for all.
  await dead.hide('a_b', ['tf1']);
  expect(await dead.find('a', 9 * DAY)).toEqual([]);
});

test('channels hidden at the same moment all stay hidden, until they are restored', async () => {
  await store.library.applyChannels([channelRow('tf1'), channelRow('m6')], [], 1);
  // All three change the same stored list. If each wrote back what it had read before the others
  // finished, one of the channels would be lost. The repeated m6 is listed once.
  await Promise.all([dead.hide('a', ['tf1']), dead.hide('a', ['m6']), dead.hide('a', ['m6'])]);
  expect(await dead.hiddenOf('a')).toEqual(['tf1', 'm6']);
  expect(await store.library.countChannels(ANY_CHANNEL)).toBe(0);
  await dead.restore('a');
  expect(await dead.allHidden()).toEqual(new Set());
  // Hiding only filters the channels out, so both count again without another import.
  expect(await store.library.countChannels(ANY_CHANNEL)).toBe(2);
});
