/*
 * Checks how downloaded titles are turned into play requests, mostly after the library has stopped
 * knowing them. Each test fills the store through real downloads, then makes the library's lookup
 * answer null, so that what comes back can only stem from the saved rows, progress and files.
 */
import { createTestDownloads } from '@test/support/test-downloads';
import { requestOf } from '@test/support/test-player';
import { expect, test, vi } from 'vitest';

test('a download whose title has left the library plays from its file, where it was left', async () => {
  const { downloads, vod, store, download } = await createTestDownloads();
  await download('a');
  await store.history.saveProgress({
    itemType: 'movie',
    itemId: 'a',
    positionMs: 600_000,
    durationMs: 3_600_000,
    updatedAt: 1,
  });
  // With the library still answering, the request has its one variant; the empty list that the
  // fallback gives appears only after the mock below.
  expect((await downloads.requestFor('a'))?.variants).toHaveLength(1);

  vi.spyOn<{ movieRequest(id: string): Promise<unknown> }, 'movieRequest'>(
    vod,
    'movieRequest',
  ).mockResolvedValue(null);
  const request = await downloads.requestFor('a');
  expect(request && (await downloads.localRequest(request))).toMatchObject({
    item: { kind: 'movie', id: 'a', title: 'a' },
    variants: [{ id: 'dl:a' }],
    startAtMs: 600_000,
  });
});

test('a downloaded film streams another version when the user picks it, and plays its file for its own', async () => {
  const { downloads, download } = await createTestDownloads();
  await download('a');
  const request = requestOf('movie', 'a', 'other.mp4', 'a.mp4');
  const orderFor = async (chosenVariantId?: string) =>
    (await downloads.localRequest({ ...request, chosenVariantId })).variants.map(({ id }) => id);
  // The chosen version comes first and the file second, so the file is still there to fall back
  // on.
  expect(await orderFor('other.mp4')).toEqual(['other.mp4', 'dl:a', 'a.mp4']);
  expect(await orderFor('a.mp4')).toEqual(['dl:a', 'other.mp4', 'a.mp4']);
});

test('an adult download needs the lock open, even once its title has left the library', async () => {
  const { downloads, vod, store, adult, download } = await createTestDownloads();
  // Answers one call only: the flag is saved in the row when the download is added, and the later
  // checks rely on that.
  vi.spyOn(store.vod, 'adultIds').mockResolvedValueOnce(new Set(['x']));
  await download('x');
  vi.spyOn<{ movieRequest(id: string): Promise<unknown> }, 'movieRequest'>(
    vod,
    'movieRequest',
  ).mockResolvedValue(null);
  expect(await downloads.requestFor('x')).toBeNull();
  adult.openFor(5);
  expect(await downloads.requestFor('x')).toMatchObject({ item: { id: 'x', adult: true } });
});

test('downloaded episodes follow each other once their series has left the library', async () => {
  const { downloads, vod, device, wait } = await createTestDownloads();
  // Neither the order of adding nor text order, which puts `s1e10` before `s1e3`, gives the
  // expected sequence.
  const refs = [10, 3, 1, 11].map((episode) => ({ season: 1, episode }));
  await downloads.enqueueEpisodes('s', refs);
  await wait(0);
  // Three deliveries for four episodes leave episode 11 incomplete, so nothing follows episode 10.
  for (let file = 0; file < 3; file++) await device.deliver();
  vi.spyOn(vod, 'episodeRequest').mockResolvedValue(null);

  const after = async (id: string) => (await downloads.requestAfter(id))?.item.id;
  expect(await Promise.all(['s:s1e1', 's:s1e3', 's:s1e10', 'film'].map(after))).toEqual([
    's:s1e3',
    's:s1e10',
    undefined,
    undefined,
  ]);
});
