/*
 * Tests how programme guides are written, published, read and pruned, on a fresh store with two
 * sources for each test. The first tests follow drafts, whose rows wait in `guide_drafts` until
 * they are published or discarded. Those in the middle settle what happens when sources write the
 * same programme or stop listing a channel. The last ones pin down the edges of the time queries,
 * with small numbers as times unless hours matter.
 */
import { openTestStore } from '@test/support/store';
import { newSource, program } from '@test/support/store-rows';
import { beforeEach, expect, test } from 'vitest';
import type { Store } from '@/core/store';
import { EpgRepository } from './epg-repository';

const HOUR = 3_600_000;

let store: Store;
let epg: EpgRepository;
// Both sources must exist first: a guide row refers to its source by a foreign key, and publishing
// for an unknown one fails.
beforeEach(async () => {
  store = await openTestStore();
  epg = store.epg;
  await store.sources.insert(newSource('a'));
  await store.sources.insert(newSource('b'));
});

/**
 * A stream key marks a guide that was fetched for a single stream; null is for a channel of the
 * source's general guide.
 */
const channel = (id: string, streamKey: string | null = null) => ({
  id,
  displayNames: [id],
  iconUrl: null,
  streamKey,
});
/**
 * Flattens the rows into one list of values, so it suits queries of a single column.
 */
const column = async (sql: string) => (await store.database.driver.all(sql)).flatMap(Object.values);
/**
 * Sorted by channel and start, so that the expected lists do not depend on the order of writing.
 */
const titles = () => column('SELECT title FROM programs ORDER BY epg_channel_id, start');
const channelIds = async () => (await epg.guideChannels()).map(({ id }) => id).sort();

test('a guide that comes in batches stays unseen until it is published', async () => {
  await epg.replaceGuide(
    'a',
    [channel('x'), channel('old')],
    [program('x', 0, 5), program('x', 5, 9), program('old', 0, 9)],
  );
  const draft = epg.draftGuide('a');
  // `x` at 0 comes in both batches, and the later one wins over `first try`. A programme may also
  // come before its channel, as `new` does here.
  await draft.add([channel('x')], [program('x', 0, 5, { title: 'first try' }), program('new', 0, 9)]);
  await draft.add([channel('new')], [program('x', 0, 5), program('x', 6, 9)]);
  expect(await titles()).toEqual(['old@0', 'x@0', 'x@5']);
  await draft.publish();
  // Publishing replaces the source's whole guide: `old` is gone, and so is `x@5`, which the draft
  // did not repeat.
  expect(await titles()).toEqual(['new@0', 'x@0', 'x@6']);
  expect(await channelIds()).toEqual(['new', 'x']);
  expect(await column('SELECT COUNT(*) FROM guide_drafts')).toEqual([0]);
});

test('a discarded draft changes nothing, neither in the guide nor in another draft', async () => {
  await epg.replacePrograms('a', [program('x', 0, 5)]);
  // The two drafts are open at the same time, so discarding one must remove its own rows only.
  const [cut, whole] = [epg.draftGuide('a'), epg.draftGuide('b')];
  await cut.add([channel('y')], [program('y', 1, 5)]);
  await whole.add([], [program('y', 2, 5)]);
  await cut.discard();
  await whole.publish();
  expect(await titles()).toEqual(['x@0', 'y@2']);
  expect(await column('SELECT COUNT(*) FROM guide_drafts')).toEqual([0]);
});

test('what an earlier run left of its drafts is not published by a later one', async () => {
  await epg.draftGuide('a').add([], [program('x', 0, 5)]);
  // A new repository counts its drafts from 1 again, so its draft can bear the same number as the
  // one left behind. The leftover `x@0` must not slip in with it.
  const laterRun = new EpgRepository(store.database);
  await laterRun.replacePrograms('a', [program('x', 5, 9)]);
  expect(await titles()).toEqual(['x@5']);
});

test('a source removed before its draft is published leaves nothing behind', async () => {
  const draft = epg.draftGuide('a');
  await draft.add([channel('x')], [program('x', 0, 5)]);
  await store.sources.remove('a');
  // The foreign key stops the publication as a whole. The draft's own rows remain until `discard`
  // clears them.
  await expect(draft.publish()).rejects.toThrow(/FOREIGN KEY/);
  await draft.discard();
  expect([await titles(), await column('SELECT start FROM guide_drafts')]).toEqual([[], []]);
});

test('a programme keeps its language while its texts stay, also when another source writes it', async () => {
  // The 2000 programmes are spread over 50 channels, 40 on each.
  const programs = Array.from({ length: 2000 }, (_, index) => program(`c${index % 50}`, index, index + 1));
  await epg.replacePrograms('a', programs);
  await store.database.driver.exec(`UPDATE programs SET text_language = 'fr'`);
  for (const source of ['a', 'b']) {
    // Has the channel and start of the programme at index 1 and comes after it in the list, so it
    // replaces that one and the total stays 2000.
    const changed = program('c1', 1, 2, { title: 'Été', description: source });
    await epg.replacePrograms(source, [...programs, changed]);
    // Only the programme with new texts has lost its language. Its search text is lower case
    // without accents. The other 1999 keep `fr`, even when source `b` takes them over.
    expect(await column('SELECT search_text FROM programs WHERE text_language IS NULL')).toEqual(['ete']);
    expect(await epg.count(source)).toBe(2000);
  }
});

test('a programme belongs to the source that wrote it last', async () => {
  await epg.replacePrograms('a', [program('x', 0, 5)]);
  await epg.replacePrograms('b', [program('x', 0, 5)]);
  // An empty guide from `a` deletes what `a` still owns, and `x@0` now belongs to `b`.
  await epg.replacePrograms('a', []);
  expect([await epg.count('a'), await epg.count('b')]).toEqual([0, 1]);
});

// With 2100 channels of one programme each, all but the first must go in a single replacement.
test('a guide that shrinks loses its programmes on every channel gone, however many', async () => {
  const programs = Array.from({ length: 2100 }, (_, index) => program(`c${index}`, 0, 5));
  await epg.replacePrograms('a', programs);
  await epg.replacePrograms('a', programs.slice(0, 1));
  expect(await titles()).toEqual(['c0@0']);
});

test('a source that no longer lists a guide channel leaves its programmes to another that does', async () => {
  await epg.replaceGuide('a', [channel('x')], [program('x', 0, 5)]);
  // This makes `b` the owner of `x@0`. When `b` then lists only `z`, that programme passes back to
  // `a`, which still lists `x`, while `y` has no other source and is deleted.
  await epg.replaceGuide('b', [channel('x'), channel('y')], [program('x', 0, 5), program('y', 0, 5)]);
  await epg.replaceGuide('b', [channel('z')], [program('z', 0, 5)]);
  expect([await titles(), await epg.count('a')]).toEqual([['x@0', 'z@0'], 1]);
});

test.each([
  [false, ['x@0'], ['x']],
  [true, ['x@0', 'xt@7'], ['x', 'xt']],
])('publishing with keepStreamGuides %s leaves %j', async (keepStreamGuides, programs, channels) => {
  await epg.upsertStreamGuides('a', [
    { channel: channel('xt', 'xt_live_1'), programs: [program('xt', 0, 5)] },
  ]);
  // Replaces the stream's earlier guide: without `keepsPast`, `xt@0` does not survive, so only
  // `xt@7` can remain below.
  await epg.upsertStreamGuides('a', [
    { channel: channel('xt', 'xt_live_1'), programs: [program('xt', 7, 9)] },
  ]);
  const draft = epg.draftGuide('a');
  await draft.add([channel('x')], [program('x', 0, 5)]);
  // The draft does not mention `xt`, so the option alone decides whether that stream's guide
  // outlives the publication.
  await draft.publish({ keepStreamGuides });
  expect(await titles()).toEqual(programs);
  expect(await channelIds()).toEqual(channels);
});

// The programmes run from hour 0 to 1, 1 to 3, 2 to 4 and 15 to 16. At hour 2 two of them are on,
// and the one that began later counts as now; the next is 13 hours away, beyond the horizon of
// twelve. At hour 4 nothing is on, since an end time is exclusive, and the next is 11 hours away.
test.each([
  [0, 'x@0', `x@${HOUR}`],
  [HOUR, `x@${HOUR}`, `x@${2 * HOUR}`],
  [2 * HOUR, `x@${2 * HOUR}`, undefined],
  [4 * HOUR, undefined, `x@${15 * HOUR}`],
])('now and next at %d', async (at, now, next) => {
  const hours = [
    [0, 1],
    [1, 3],
    [2, 4],
    [15, 16],
  ] as const;
  await epg.replacePrograms(
    'a',
    hours.map(([from, to]) => program('x', from * HOUR, to * HOUR)),
  );
  // An id asked for twice gives one lineup, and `silent`, without programmes, gives none.
  const lineups = await epg.nowNext(['x', 'x', 'silent'], at);
  expect([...lineups].map(([id, lineup]) => [id, lineup.now?.title, lineup.next?.title])).toEqual([
    ['x', now, next],
  ]);
});

test('a window holds what overlaps it, in start order', async () => {
  await epg.replacePrograms('a', [
    program('x', 20, 30),
    program('x', 12, 14),
    program('x', 0, 10),
    program('x', 5, 25),
    program('y', 0, 10),
  ]);
  // Both edges are exclusive for mere contact: 0 to 10 ends as the window opens, and 20 to 30
  // starts as it closes. `y` has nothing else and is therefore absent.
  expect(await epg.window(['x', 'y'], 10, 20)).toEqual(
    new Map([['x', [program('x', 5, 25), program('x', 12, 14)]]]),
  );
  expect(await epg.withProgramsAfter(['x', 'y'], 10)).toEqual(new Set(['x']));
});

test('pruning keeps a programme that ends at that very time', async () => {
  await epg.replacePrograms(
    'a',
    Array.from({ length: 1000 }, (_, index) => program('x', index, index + 1)),
  );
  // The end times run from 1 to 1000, and 999 of them lie before 1000.
  expect(await epg.pruneBefore(1000)).toBe(999);
  expect(await titles()).toEqual(['x@999']);
});
