/*
 * Checks that what a user did with a channel survives when a refresh gives that channel another
 * id. Most tests mark a channel of the small playlist added in `beforeEach`, refresh the same
 * source with changed lines, and read the marks back through the library or the store. The id
 * depends on the channel's language, so a changed prefix or group name is enough to move it. Some
 * tests hold a refresh at a chosen step with a promise that doesn't settle, then open a second
 * library on the same store, as a restart would.
 */
import { fileDraft, type Line, openTestLibrary, playlistOf, type TestLibrary } from '@test/support/library';
import { beforeEach, expect, test, vi } from 'vitest';
import { itemIdOf } from '@/core/base';
import { DeadChannelsRepository } from '@/core/store';

/**
 * Names no language itself, so that a channel in it can get one only from the other channels.
 */
const GROUP = 'Bouquet';
/** The first channel names no language: it takes its group's, once nearly all the others share one. */
const listOf = (frenchCount: number): Line[] => [
  { name: 'Zouk Channel', group: GROUP },
  ...Array.from({ length: 9 }, (_, index) => ({
    name: `${index < frenchCount ? 'FR' : 'DE'}: Canal Local ${index}`,
    group: GROUP,
  })),
];
/**
 * Five of the nine others are French and four German, so the group has no clear language and the
 * first channel stays 'und'.
 */
const MIXED = listOf(5);
/**
 * All nine others are French, which moves the first channel from 'und' to 'fr' though its own line
 * is the same.
 */
const FRENCH = listOf(9);

/**
 * Not a constant: one test puts a reopened library here, and the helpers below then work on that
 * one.
 */
let app: TestLibrary;
let sourceId: string;
beforeEach(async () => {
  app = await openTestLibrary();
  // Otherwise channels in other languages could be hidden, and `zouk` might not find the one under
  // test.
  await app.store.kv.updatePreferences({ hideOtherLanguages: false });
  sourceId = (await app.importer.addSource(fileDraft(MIXED))).sourceId;
});

/**
 * Refreshes the source from `beforeEach`, whatever other sources a test has added.
 */
const refresh = (lines: Line[]) => app.importer.refreshFile(sourceId, async () => playlistOf(lines));
const idsOf = (channels: { id: string }[]) => channels.map(({ id }) => id);
/**
 * The best-ranked version. `expect.unreachable()` throws, so a channel without versions fails here
 * and not in a later comparison.
 */
const versionOf = async (channelId: string) =>
  (await app.library.rankedVariants(channelId))[0]?.variant.id ?? expect.unreachable();
/**
 * Finds the channel by name, because its id is the very thing that changes.
 */
async function zouk() {
  const [hit = expect.unreachable()] = await app.library.search('zouk');
  return hit.channel;
}

// One mark of each sort is set under the former id, so that a table left out of the move shows up
// as a failed line.
test('a channel that gets its group’s language keeps all that the user did with it', async () => {
  const { store, library } = app;
  const dead = new DeadChannelsRepository(store.database);
  const { id: formerId } = await zouk();
  const variantId = await versionOf(formerId);
  const month = { month: '2026-12', dimension: 'channel', label: 'Zouk', watchedMs: 60, plays: 1 };
  await store.favorites.add('live', formerId, 1);
  await store.history.record({ itemType: 'live', itemId: formerId, variantId, watchedAt: 2 });
  await store.watchLog.record({ channelId: formerId, startedAt: 2, category: null });
  await store.watchMonths.add([{ ...month, key: formerId }]);
  await store.variants.setOverride(formerId, variantId);
  await dead.hide(sourceId, [formerId]);

  // The Zouk line is the same in both lists; the move comes from its neighbours alone.
  await refresh(FRENCH);

  const [channel = expect.unreachable()] = await library.favorites();
  const { id } = channel;
  // Without the second half, the test would pass even if the channel had never moved.
  expect([channel.language, id === formerId]).toEqual(['fr', false]);
  expect(idsOf(await library.recent(9))).toEqual([id]);
  expect(await store.watchLog.since(0)).toMatchObject([{ channelId: id }]);
  // Only the key may change: month, label, time and plays must come through as they were.
  expect(await store.watchMonths.between('2026-12', '2026-12')).toEqual([{ ...month, key: id }]);
  expect(await store.variants.override(id)).toBe(variantId);
  // The mark moves too, since no channel that wasn't hidden shares the new id.
  expect(await dead.hiddenOf(sourceId)).toEqual([id]);
  // A notification, the last session or the player may still hold the former id.
  expect(await library.channel(formerId)).toMatchObject({ id });
  // False means that the toggle took the favourite off, so the former id reached the moved
  // favourite and didn't create a second one.
  expect(await library.toggleFavorite(formerId)).toBe(false);
});

// The second source has the channel alone, without French neighbours, so its copy stays 'und'
// under the id that both sources shared before the refresh.
test('a favourite stays with the channel that another source still has, and follows once that one goes', async () => {
  const { store, importer, library } = app;
  const other = await importer.addSource(fileDraft(['Zouk Channel']));
  const { id } = await zouk();
  await store.favorites.add('live', id, 1);

  await refresh(FRENCH);
  expect(idsOf(await library.favorites())).toEqual([id]);

  // With this source gone nothing is left under the former id, and the favourite goes to the
  // French channel.
  await importer.removeSource(other.sourceId);
  expect(await library.favorites()).toMatchObject([{ language: 'fr' }]);
});

test.each([
  ['moves to another domain', 'autre.test', [1, 2, 3]],
  ['gets other numbers', 'streams.test', [2, 3, 1]],
  ['gets the numbers of other versions', 'streams.test', [0, 1, 2]],
])('a version chosen for a channel stays the chosen one when its list %s', async (_, domain, numbers) => {
  const { store, importer, library } = app;
  const listWith = (host: string, [hd, fullHd, other]: number[]) =>
    playlistOf([
      { name: 'Zouk Channel HD', path: `${hd}.ts` },
      { name: 'Zouk Channel FHD', path: `${fullHd}.ts` },
      { name: 'Azur TV', path: `${other}.ts` },
    ]).replaceAll('streams.test', host);
  // The starting list: HD at 1.ts, FHD at 2.ts and the other channel at 3.ts.
  await importer.refreshFile(sourceId, async () => listWith('streams.test', [1, 2, 3]));
  const { id } = await zouk();
  const versionNamed = async (name: string) =>
    (await library.rankedVariants(id)).find(({ variant }) => variant.rawName === name)?.variant.id ?? '';
  await store.variants.setOverride(id, await versionNamed('Zouk Channel HD'));

  await importer.refreshFile(sourceId, async () => listWith(domain, numbers));

  expect(await store.variants.override(id)).toBe(await versionNamed('Zouk Channel HD'));
});

// The refresh in between lists another channel only, so the chosen version has no entry for a
// while and the choice has to outlast that.
test('a version chosen for a channel stays the chosen one when a refresh lacked the channel', async () => {
  const { store, library } = app;
  const lines = [{ name: 'Zouk Channel HD' }, { name: 'Zouk Channel FHD' }];
  await refresh(lines);
  const { id } = await zouk();
  // The second in rank, because the first would come out on top even if the choice were lost.
  const second = (await library.rankedVariants(id))[1]?.variant.id ?? expect.unreachable();
  await store.variants.setOverride(id, second);
  await refresh([{ name: 'Azur TV' }]);
  await refresh(lines);
  expect(await store.variants.override(id)).toBe(second);
});

test('a favourite follows a channel stored before its spelling was known', async () => {
  const { store, library } = app;
  // The id that the channel would have if 'C+' weren't read as 'Canal+'.
  const formerId = itemIdOf('ch:fr:c+sport');
  await refresh([{ name: 'FR: C+ Sport' }]);
  const { driver } = store.database;
  // Puts the stored rows back to the former spelling. The key and the id must change together,
  // since the id is derived from the key.
  await driver.run("UPDATE entries SET canonical_key = 'ch:fr:c+sport', content_hash = ''");
  await driver.run("UPDATE channels SET canonical_key = 'ch:fr:c+sport', id = ?", [formerId]);
  await store.favorites.add('live', formerId, 1);
  // The added line also changes the list's fingerprint; the same list again would be skipped as
  // already merged. Both spellings end as versions of one channel.
  await refresh([{ name: 'FR: C+ Sport' }, { name: 'FR: Canal+ Sport' }]);
  expect(await library.favorites()).toMatchObject([{ name: 'Canal+ Sport', variantCount: 2 }]);
});

// The mark was set for the first source's channel. Once that channel moves to the French id, the
// newer source's copy there must still be found.
test('a hidden channel doesn’t hide the one that a newer source offers under its new id', async () => {
  const dead = new DeadChannelsRepository(app.store.database);
  await dead.hide(sourceId, [(await zouk()).id]);
  await app.importer.addSource(fileDraft(['FR: Zouk Channel']));
  await refresh(FRENCH);
  expect(await zouk()).toMatchObject({ language: 'fr' });
});

test('nor the one of a source whose first import hasn’t ended', async () => {
  const { store, importer } = app;
  const dead = new DeadChannelsRepository(store.database);
  await dead.hide(sourceId, [(await zouk()).id]);
  const other = await importer.addSource(fileDraft(['FR: Zouk Channel', 'Azur TV']));
  // Gives the second source a hidden channel of its own, so that it has marks though it counts as
  // not yet imported.
  await dead.hide(other.sourceId, [itemIdOf('ch:und:azurtv')]);
  // Makes the source look as if no import of it had ever succeeded, though its entries are stored.
  await store.database.driver.run('UPDATE sources SET last_success_at = NULL WHERE id = ?', [other.sourceId]);
  await refresh(FRENCH);
  expect(await zouk()).toMatchObject({ language: 'fr' });
});

// The addresses follow the place in the list, so each line keeps its own through the refresh. Only
// the first is hidden; the second joins it under the same French channel, and a channel with a
// version that wasn't hidden must show.
test('a channel hidden as dead shows again when it and one that wasn’t hidden get the same name', async () => {
  const dead = new DeadChannelsRepository(app.store.database);
  const lines = (names: string[]) => names.map((name, place) => ({ name, path: `${place}.ts` }));
  await refresh(lines(['Zouk Channel', 'DE: Zouk Channel']));
  await dead.hide(sourceId, [itemIdOf('ch:und:zoukchannel')]);
  await refresh(lines(['FR: Zouk Channel', 'FR: Zouk Channel HD']));
  expect(await dead.hiddenOf(sourceId)).toEqual([]);
});

// Here the hidden channel keeps its id and the other one comes to it. The 3000 extra channels
// exceed the 2400 keys of one slice, so the rows are rebuilt in more than one step.
test.each([
  ['alone', 0],
  ['in a long list, written in steps', 3000],
])('a channel hidden as dead shows again once one that wasn’t hidden joins it, %s', async (_, count) => {
  // Each reading of the clock is later than the last, so no two steps share a time.
  let now = 0;
  const { importer, store } = await openTestLibrary({ now: () => ++now });
  const dead = new DeadChannelsRepository(store.database);
  const lines = (second: string) => [
    { name: 'FR: Zouk Channel', path: 'a.ts' },
    { name: second, path: 'b.ts' },
  ];
  const { sourceId } = await importer.addSource(fileDraft(lines('Zouk Channel')));
  await dead.hide(sourceId, [itemIdOf('ch:fr:zoukchannel')]);
  const others = Array.from({ length: count }, (_, index) => ({ name: `IT: Locale ${index} Uno` }));
  await importer.refreshFile(sourceId, async () => playlistOf([...lines('FR: Zouk Channel HD'), ...others]));
  expect(await dead.hiddenOf(sourceId)).toEqual([]);
});

// `applyChannels` hangs once, which leaves the new entries stored and the channel rows as they
// were. The refresh can't be awaited, as it doesn't end.
test('a refresh that is killed before its channels are rebuilt loses no favourite', async () => {
  const { store, library } = app;
  await store.favorites.add('live', (await zouk()).id, 1);
  const killed = Promise.withResolvers<void>();
  vi.spyOn(store.library, 'applyChannels').mockImplementationOnce(() => new Promise(() => killed.resolve()));
  void refresh(FRENCH);
  await killed.promise;

  // The spy stands in for one call, so this second run on the same store reaches the real method.
  await (await openTestLibrary({ store, secrets: app.secrets })).importer.finishInterruptedWork();

  expect(await library.favorites()).toMatchObject([{ language: 'fr' }]);
});

// The language comes from the group 'FR | Antilles', so the shorter name changes the channel's id
// while its address stays.
test('a refresh that is killed before it removes a former group’s entries loses no mark', async () => {
  const { store, secrets } = app;
  const dead = new DeadChannelsRepository(store.database);
  const lineOf = (group: string) => [{ name: 'Zouk Channel', group, path: 'zouk.ts' }];
  await refresh(lineOf('FR | Antilles'));
  const { id: formerId } = await zouk();
  await store.favorites.add('live', formerId, 1);
  await store.variants.setOverride(formerId, await versionOf(formerId));
  await dead.hide(sourceId, [formerId]);

  const killed = Promise.withResolvers<void>();
  const sync = store.library.syncEntryBatches.bind(store.library);
  vi.spyOn(store.library, 'syncEntryBatches').mockImplementationOnce((source, batches, ...rest) => {
    // Passes all real batches on, then yields a promise that doesn't settle. The store has seen
    // the whole list but waits for more, so it doesn't get to remove what is no longer listed.
    function* cutOff() {
      yield* batches;
      killed.resolve();
      yield new Promise<never>(() => {});
    }
    return sync(source, cutOff(), ...rest);
  });
  void refresh(lineOf('Antilles'));
  await killed.promise;
  // Replaces the shared library, so that `refresh` and `versionOf` use the reopened one from here
  // on.
  app = await openTestLibrary({ store, secrets });
  await app.importer.finishInterruptedWork();
  await refresh(lineOf('Antilles'));

  const [channel = expect.unreachable()] = await app.library.favorites();
  expect(channel.id).not.toBe(formerId);
  expect(await dead.hiddenOf(sourceId)).toEqual([channel.id]);
  expect(await store.variants.override(channel.id)).toBe(await versionOf(channel.id));
});

// Coming back must bring the present state and not the marks once left under the old id: a
// favourite removed while the channel was French stays removed.
test('a channel that goes back and forth comes back as the user last had it', async () => {
  const { store, library } = app;
  await store.favorites.add('live', (await zouk()).id, 1);
  await refresh(FRENCH);
  await refresh(MIXED);
  expect(await library.favorites()).toMatchObject([{ language: 'und' }]);

  await refresh(FRENCH);
  await store.favorites.remove('live', (await zouk()).id);
  await refresh(MIXED);
  expect(await library.favorites()).toEqual([]);
});

// The address is the same before and after, while the language read from the name or group differs
// and gives another id.
test.each([
  ['loses its country', 'FR: Zouk Channel', 'Bouquet', 'Zouk Channel', 'Bouquet'],
  ['gets its country', 'Zouk Channel', 'Bouquet', 'FR: Zouk Channel', 'Bouquet'],
  ['changes groups', 'Zouk Channel', 'FR | Antilles', 'Zouk Channel', 'Antilles'],
])('a favourite whose name or group %s stays one', async (_, name, group, newName, newGroup) => {
  const path = 'zouk.ts';
  await refresh([{ name, group, path }]);
  const { id } = await zouk();
  await app.store.favorites.add('live', id, 1);
  await refresh([{ name: newName, group: newGroup, path }]);
  // Shows that the channel did move; otherwise one favourite would prove nothing.
  expect((await zouk()).id).not.toBe(id);
  expect(await app.library.favorites()).toHaveLength(1);
});
