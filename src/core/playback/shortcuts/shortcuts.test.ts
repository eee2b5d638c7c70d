/*
 * Exercises the shortcuts through the full set of services over SQLite, with a small playlist
 * imported first and the clock fixed. Ids are looked up by name or by table rather than spelled
 * out. The spoken variants and the ranking of the week are plain functions, so they are tested
 * directly with no services behind them.
 */
import { fileDraft } from '@test/support/library';
import { nodeScrypt } from '@test/support/node-scrypt';
import { openNodeSqlite } from '@test/support/node-sqlite';
import { expect, test } from 'vitest';
import { DAY_MS, episodeId, MINUTE_MS } from '@/core/base';
import { memorySecretStore } from '@/core/device';
import { createIvroServices } from '@/core/services';
import { createFetchHttpClient } from '@/core/sources';
import { spokenVariants } from './channel-resolution';
import { topChannelsOfWeek } from './week-channels';

const NOW = 1_700_000_000_000;

async function setUp() {
  const services = await createIvroServices({
    sql: openNodeSqlite(),
    secrets: memorySecretStore(),
    http: createFetchHttpClient(),
    scrypt: nodeScrypt,
    connectivity: null,
    capabilities: () => ({ hevc: true, maxQuality: '4K' }),
    now: () => NOW,
  });
  await services.importer.addSource(
    fileDraft([
      'FR| TF1',
      'FR| M6',
      'FR| Canal+',
      { name: 'FR| Eurosport 1', group: 'FR | SPORT' },
      { name: 'FR| Le Phare (2019)', path: 'movie/u/p/1.mp4' },
      { name: 'FR| Les Dunes S01E02', path: 'series/u/p/2.mp4' },
    ]),
  );
  const idOf = async (name: string) => (await services.library.search(name))[0]?.channel.id ?? '';
  return { ...services, idOf };
}

test.each([
  [' Mets la chaîne Canal plus ', 'Canal+'],
  ['regarde sur M6', 'M6'],
  ['canal PLUS sport', 'canal+ sport'],
  ['Canal plusieurs', null],
  ['Météo', null],
])('"%s" is also tried as %s', (text, name) => {
  // `Canal plusieurs` stays whole because "plus" must not be followed by a letter, and `Météo`
  // because its é does not match the e of a command.
  expect(spokenVariants(text)).toEqual(name ? [text.trim(), name] : [text]);
});

test('an id or a spoken name gives its channel; anything else becomes a search', async () => {
  const { shortcuts, library, idOf } = await setUp();
  for (const text of [await idOf('Canal+'), 'Mets la chaîne Canal plus']) {
    expect(await shortcuts.resolveChannel(text)).toMatchObject({ channel: { id: await idOf('Canal+') } });
  }
  // Proves that `foot` does have a hit, by category, so its becoming a search below is not for
  // want of results.
  expect(await library.search('foot')).toMatchObject([{ reason: 'category' }]);
  for (const query of ['', 'foot', 'introuvable']) {
    expect(await shortcuts.resolveChannel(` ${query} `)).toEqual({ kind: 'search', query });
  }
});

test('resuming gives the latest viewing: live wins a tie, unless its channel is gone', async () => {
  const { shortcuts, store, idOf } = await setUp();
  const idIn = async (table: string) =>
    (await store.database.driver.get<{ id: string }>(`SELECT id FROM ${table}`))?.id ?? '';
  const [id, seriesId, channelId] = [await idIn('movies'), await idIn('series'), await idOf('M6')];
  const watchLive = (itemId: string, watchedAt: number) =>
    store.history.record({ itemType: 'live', itemId, variantId: null, watchedAt });
  // Far enough in, and far enough from the end, to count as still being watched.
  const halfway = { positionMs: 30 * MINUTE_MS, durationMs: 60 * MINUTE_MS };
  expect(await shortcuts.resume()).toBeNull();

  await store.history.saveProgress({ itemType: 'movie', itemId: id, ...halfway, updatedAt: 10 });
  await watchLive(channelId, 10);
  expect(await shortcuts.resume()).toEqual({ kind: 'live', channelId, at: 10 });
  // Later than the film, but its channel is not in the library. The film then wins at 10, which
  // also shows that the M6 viewing is not used instead: it would have won the tie.
  await watchLive('ch_gone', 11);
  expect(await shortcuts.resume()).toEqual({ kind: 'movie', id, at: 10 });
  await store.history.saveProgress({
    itemType: 'series-episode',
    itemId: episodeId(seriesId, 1, 2),
    ...halfway,
    updatedAt: 12,
  });
  expect(await shortcuts.resume()).toEqual({ kind: 'episode', seriesId, season: 1, episode: 2, at: 12 });
});

test('the week ranks by time watched, then by the latest viewing; an open viewing counts five minutes', () => {
  const viewing = (channelId: string, daysAgo: number, minutes: number | null) => ({
    channelId,
    startedAt: NOW - daysAgo * DAY_MS,
    durationMs: minutes && minutes * MINUTE_MS,
  });
  const rows = [
    viewing('future', -1, 90),
    viewing('zapped', 1, 0),
    viewing('earlier', 3, 5),
    viewing('open', 2, null),
    viewing('twice', 4, 3),
    viewing('twice', 7, 3),
    viewing('old', 7.1, 90),
  ];
  // `twice` adds up to 6 minutes, as its second viewing, exactly seven days old, still counts.
  // `open` ties with `earlier` at 5 and wins by being a day later. `future` and `old` fall outside
  // the week in spite of their 90 minutes.
  expect(topChannelsOfWeek(rows, NOW, 6)).toEqual(['twice', 'open', 'earlier', 'zapped']);
});

test('the channels of the week pass over those that have left the library', async () => {
  const { shortcuts, store, idOf } = await setUp();
  const ids = ['ch_gone', await idOf('M6'), await idOf('TF1'), await idOf('Canal+')];
  for (const [index, channelId] of ids.entries()) {
    // No duration is given, so the totals are equal and the start times, one millisecond apart,
    // rank the channels in the order of `ids`.
    await store.watchLog.record({ channelId, startedAt: NOW - index, category: 'generalistes' });
  }
  // The default count of two is met by the second and third ids, so the fourth is left out.
  expect((await shortcuts.weekChannels()).map(({ id }) => id)).toEqual(ids.slice(1, 3));
});
