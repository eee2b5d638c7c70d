/*
 * Checks which changes to the sources bring back channels that were hidden as dead. Each test
 * starts from one link source with three channels, two of them hidden, then imports, refreshes or
 * edits and looks at the names still in sight.
 */
import { fileDraft, openTestLibrary, playlistOf, type TestLibrary } from '@test/support/library';
import { beforeEach, expect, test, vi } from 'vitest';
import { createFetchHttpClient } from '@/core/sources';
import { DeadChannelsRepository } from '@/core/store';
import type { SourceEdit } from './source-draft';

const LINES = ['FR: TF1', 'FR: Azur TV', 'FR: Zouk Channel'];
const LINK = 'http://tv.test/get.php?username=jean&password=S3cret-99';

let app: TestLibrary;
let sourceId: string;
/** Leaves only the last channel in sight. */
const hideDeadOnes = async () => {
  const ids = (await app.library.liveChannels()).flatMap(({ id, name }) => (name.includes('Zouk') ? [] : id));
  await new DeadChannelsRepository(app.store.database).hide(sourceId, ids);
};
const names = async () => (await app.library.liveChannels()).map(({ name }) => name).sort();

beforeEach(async () => {
  app = await openTestLibrary({ http: createFetchHttpClient(async () => new Response(playlistOf(LINES))) });
  sourceId = (await app.importer.addSource({ type: 'm3u-url', url: LINK })).sourceId;
  await hideDeadOnes();
  // Without this check, the cases below that expect three channels would pass even if nothing had
  // been hidden.
  expect(await names()).toEqual(['Zouk Channel']);
});

test('a channel hidden as dead on one provider comes back once the next one that offers it is there', async () => {
  const { store, importer } = app;
  // Makes the first import fail after its source is stored, so the source exists before its
  // channels have counted as offered.
  vi.spyOn(store.epg, 'guideChannels').mockRejectedValueOnce(new Error('phone full'));
  await expect(importer.addSource(fileDraft(['FR: TF1 HD']))).rejects.toThrow();
  const [, next = expect.unreachable()] = await store.sources.list();
  const refreshNext = () => importer.refreshFile(next.id, async () => playlistOf(['FR: TF1 HD']));
  await refreshNext();
  // Only TF1 returns: the new list doesn't offer Azur TV, which stays hidden.
  expect(await names()).toEqual(['TF1', 'Zouk Channel']);

  // Hidden a second time, TF1 must stay so, since neither source is new to it any more.
  await hideDeadOnes();
  await refreshNext();
  await importer.resync(sourceId);
  expect(await names()).toEqual(['Zouk Channel']);
});

const account = { type: 'xtream', username: 'jean', password: 'S3cret-99' } as const;
// The number is how many channels are in sight afterwards: 1 when the hiding survives, 3 when it
// is lifted. Name and password don't matter, nor does the kind of source for the same account; a
// different server does.
test.each<[string, SourceEdit['origin'], number]>([
  ['a new name', { type: 'unchanged' }, 1],
  ['a new password', { type: 'm3u-url', url: LINK.replace('S3cret-99', 'Nouveau-7') }, 1],
  ['the account that the link named', { ...account, server: 'http://tv.test' }, 1],
  ['another server', { type: 'm3u-url', url: LINK.replace('tv.test', 'autre.test') }, 3],
  ['an account elsewhere, even one that fails at first', { ...account, server: 'http://autre.test' }, 3],
])('after an edit to %s, channels hidden as dead are in sight or not', async (_, origin, count) => {
  // A failed import is let through, because the hiding must be lifted even then.
  await app.importer.updateSource(sourceId, { name: 'Salon', origin }).catch(() => {});
  expect(await names()).toHaveLength(count);
});
