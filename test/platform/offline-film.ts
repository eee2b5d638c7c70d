import { createIvroServices } from '@/core/services';
import type { HostPlatform } from '@/platform';
import { watchPlayer } from './player-scenarios';

/** Adds a playlist of one film and downloads it. Returns the film's id. */
export async function downloadFilm({ adapters }: HostPlatform, url: string): Promise<string> {
  const { importer, store, downloads } = await createIvroServices(adapters);
  const playlist = `#EXTM3U\n#EXTINF:-1 group-title="FR | FILMS",FR| Le Phare (2019)\n${url}\n`;
  await importer.addSource({ type: 'm3u-file', fileName: 'films.m3u', read: async () => playlist });
  const { id = '' } = (await store.database.driver.get<{ id: string }>('SELECT id FROM movies')) ?? {};
  await downloads.start();
  const ended = new Promise((resolve) => downloads.onEvent(resolve));
  const added = await downloads.enqueueMovie(id);
  if (!added.ok) throw new Error(`Not added: ${added.reason}`);
  await ended;
  downloads.stop();
  return id;
}

/** Plays a film as the app would, and returns the variants it took to get a second into it. */
export async function playFilm(platform: HostPlatform, id: string): Promise<string[]> {
  const { vod, downloads } = await createIvroServices(platform.adapters);
  await downloads.start();
  const request = await vod.movieRequest(id);
  if (!request) throw new Error('No such film');
  const { player, until } = watchPlayer(platform);
  void player.play(await downloads.localRequest(request));
  const { attempts } = await until(({ positionMs }) => positionMs > 1000);
  player.dispose();
  return attempts.map(({ variantId }) => variantId);
}
