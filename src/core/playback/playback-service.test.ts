/*
 * Runs the playback service and the live watch logger against a test store: what gets played,
 * where catch-up resumes, what is recorded, and how a panel's answer changes the stored account.
 * setUp seeds one source with a sport channel in two versions, an adult channel and a channel
 * without any version. It also returns a world object that holds the clock and the adult lock. The
 * service reads both through functions, so a test can change them between two calls without
 * building anything again.
 */
import { startStandIns } from '@test/stand-ins';
import { openTestStore } from '@test/support/store';
import { channelRow, entryRow, newSource, program } from '@test/support/store-rows';
import { requestOf } from '@test/support/test-player';
import { expect, onTestFinished, test, vi } from 'vitest';
import { HOUR_MS } from '@/core/base';
import { memorySecretStore, writeSourceSecret } from '@/core/device';
import { LibraryService } from '@/core/library';
import { createFetchHttpClient } from '@/core/sources';
import type { SourceAccount, Store } from '@/core/store';
import { LiveWatchLogger } from './live-watch-logger';
import { PlaybackService } from './playback-service';

const NOON = Date.UTC(2026, 0, 10, 12);

async function setUp() {
  const store = await openTestStore();
  onTestFinished(() => store.close());
  const world = { now: NOON, isUnlocked: false };
  const now = () => world.now;
  const locator = 'http://tv.example/live/{{u}}/{{p}}/7.ts';

  await store.sources.insert(newSource('a', { name: 'Maison' }));
  // The canonical key puts the spare entry under the sport channel. It is listed before the better
  // version, so the order expected of the labels has to come from the ranking, not from insertion.
  const entries = [
    entryRow('spare', { canonicalKey: 'ch:sport', backup: true }),
    entryRow('sport', { locator, quality: 'FHD', codec: 'H264', archiveDays: 2 }),
    entryRow('night', { adult: true }),
  ];
  await store.library.syncEntries('a', entries, NOON);
  const channels = [
    channelRow('sport', { category: 'sport' }),
    channelRow('night', { adult: true }),
    channelRow('misc'),
  ];
  await store.library.applyChannels(channels, [], NOON);

  const secrets = memorySecretStore();
  const library = new LibraryService({ store, now, capabilities: () => ({ hevc: true, maxQuality: '4K' }) });
  const playback = new PlaybackService({
    store,
    secrets,
    library,
    now,
    adultUnlocked: () => world.isUnlocked,
  });
  const [sport, night] = await library.decorateChannels(await store.library.getChannels(['sport', 'night']));
  if (!sport || !night) throw new Error('The channels were not stored');
  return { store, secrets, library, playback, world, now, sport, night };
}

test('a channel is played through its labelled versions, best first', async () => {
  const { playback, sport } = await setUp();
  const { item, variants } = await playback.requestFor({
    ...sport,
    now: program('g', 0, 1, { title: 'Le match' }),
  });
  expect(item).toMatchObject({ kind: 'live', id: 'sport', subtitle: 'Le match' });
  // The spare row sets neither quality nor codec, and empty parts are dropped, which leaves the
  // source name and the backup mark.
  expect(variants.map(({ label }) => label)).toEqual(['Maison · FHD · H264', 'Maison · Secours']);
});

test('an adult channel shows and plays nothing until it is unlocked', async () => {
  const { playback, world, night } = await setUp();
  expect(await playback.requestFor(night)).toMatchObject({
    item: { title: 'Contenu verrouillé' },
    variants: [],
  });
  // The same channel object is passed again: the lock is asked for on each request, not
  // remembered.
  world.isUnlocked = true;
  expect(await playback.requestFor(night)).toMatchObject({
    item: { title: 'night' },
    variants: [{ id: 'a:night' }],
  });
});

test('a catch-up programme resumes where it was left, as long as a source keeps it', async () => {
  const { store, playback, world, sport } = await setUp();
  // On air from 09:00 to 11:00 UTC. The progress saved below claims a length of 20.5 seconds with
  // 20 of them watched, which would look finished. The service takes the longer of that length and
  // the guide's two hours, so playback resumes at 20,000 ms.
  const match = program('g', NOON - 3 * HOUR_MS, NOON - HOUR_MS);
  const itemId = `replay:sport:${match.start}`;
  await store.history.saveProgress({
    itemType: 'movie',
    itemId,
    positionMs: 20_000,
    durationMs: 20_500,
    updatedAt: NOON,
  });

  expect(await playback.replayRequestFor(sport, match)).toMatchObject({
    item: { id: itemId },
    startAtMs: 20_000,
  });
  // The programme started 51 hours ago and ended 49 hours ago by then, past the two days that the
  // sport entry is archived.
  world.now += 48 * HOUR_MS;
  expect(await playback.replayRequestFor(sport, match)).toBeNull();
});

test('a catch-up programme is asked for by the panel’s clock, in summer and winter time alike', async () => {
  vi.stubEnv('TZ', 'Europe/Paris');
  onTestFinished(() => void vi.unstubAllEnvs());
  const { store, playback, world, sport } = await setUp();
  const account = { status: 'active', expiresAt: null, maxConnections: 1, activeConnections: 0 } as const;
  // Requests the replay a day after the start, within the two archive days, and picks the path
  // segment that carries the start time. It moves the shared clock, so calls must be awaited one
  // after the other, as the array literals below do.
  const startIn = async (month: number) => {
    const start = Date.UTC(2026, month, 28, 20);
    world.now = start + 24 * HOUR_MS;
    const request = await playback.replayRequestFor(sport, program('g', start, start + HOUR_MS));
    return request?.variants[0]?.locator.split('/').at(-2);
  };
  // Nothing is known of the panel's clock yet, so the device's zone counts. 20:00 UTC is 21:00 in
  // Paris on 28 March, the day before summer time begins, and 22:00 on 28 April.
  expect([await startIn(2), await startIn(3)]).toEqual(['2026-03-28:21-00', '2026-04-28:22-00']);

  // An offset of 0 read in January, without a zone name. In April the expected time is still an
  // hour later, so the offset can't be taken as fixed for the whole year.
  const london = { ...account, isTrial: false, createdAt: null, utcOffsetMinutes: 0, readAt: NOON };
  await store.sources.saveAccount('a', london);
  expect([await startIn(2), await startIn(3)]).toEqual(['2026-03-28:20-00', '2026-04-28:21-00']);

  // A zone name settles the summer shift: London moves to 21:00 in April and UTC stays at 20:00.
  // An unknown name gives the same result as no name.
  for (const [timeZone, april] of [
    ['Europe/London', '2026-04-28:21-00'],
    ['UTC', '2026-04-28:20-00'],
    ['Unknown/Zone', '2026-04-28:21-00'],
  ]) {
    await store.sources.saveAccount('a', { ...london, timeZone });
    expect([await startIn(2), await startIn(3)]).toEqual(['2026-03-28:20-00', april]);
  }
});

test('a catch-up programme that was watched to its end starts over', async () => {
  const { store, playback, sport } = await setUp();
  const match = program('g', NOON - 3 * HOUR_MS, NOON - HOUR_MS);
  const progress = { itemType: 'movie', itemId: `replay:sport:${match.start}`, updatedAt: NOON } as const;
  // With a saved length of null, the guide's two hours stand in, so 1.99 hours counts as finished
  // in both rounds.
  for (const durationMs of [2 * HOUR_MS, null]) {
    await store.history.saveProgress({ ...progress, positionMs: 1.99 * HOUR_MS, durationMs });
    expect((await playback.replayRequestFor(sport, match))?.startAtMs).toBe(0);
  }
});

test('starts feed history, session, statistics and watch log; catch-up leaves nothing', async () => {
  const { store, library, playback } = await setUp();
  const { onAttempt, onStarted } = playback.playerHooks();
  onAttempt('a:sport', { ok: true, startupMs: 700 });
  // Three starts with different traces: a live one goes to history and watch log, a download to
  // history without a variant id, and a replay to neither, though its item is a movie too.
  onStarted(requestOf('live', 'sport').item, 'a:sport');
  onStarted(requestOf('movie', 'film').item, 'dl:film');
  onStarted(requestOf('movie', 'replay:sport:1').item, 'a:sport');

  // The hooks return before their writes are done, so the test has to poll for the row.
  await expect.poll(() => store.watchLog.since(0)).toMatchObject([{ channelId: 'sport' }]);
  expect(await store.history.recent('live')).toMatchObject([{ itemId: 'sport', variantId: 'a:sport' }]);
  expect(await store.history.recent('movie')).toMatchObject([{ itemId: 'film', variantId: null }]);
  expect(await store.library.variant('a:sport')).toMatchObject({ successes: 1, lastStartupMs: 700 });
  expect((await library.session()).lastChannelId).toBe('film');
});

test('a viewing lasts until the next one, six hours at most, and adult ones leave no row', async () => {
  const { store, world, now } = await setUp();
  const logger = new LiveWatchLogger({ store, now });
  // Each number is the time that passes after the start. The second start comes 30 seconds after
  // the first and counts as a repeat. The third comes 90 seconds after the first, so it closes
  // that viewing at 90,000 ms and opens another. Eight hours later the adult channel closes that
  // one, capped at six hours.
  const starts: [string, number][] = [
    ['sport', 30_000],
    ['sport', 60_000],
    ['sport', 8 * HOUR_MS],
    ['night', 1000],
    ['misc', 0],
  ];
  await Promise.all(
    starts.map(([channelId, watchedMs]) => {
      // Not awaited before the clock moves: started reads the time before its first await, and its
      // queue keeps the writes in order.
      const logged = logger.started(channelId);
      world.now += watchedMs;
      return logged;
    }),
  );
  // Newest first. The last viewing has no length because no start has followed it.
  expect(await store.watchLog.since(0)).toMatchObject([
    { channelId: 'misc', durationMs: null, category: null },
    { channelId: 'sport', durationMs: 6 * HOUR_MS, category: 'Sport' },
    { channelId: 'sport', durationMs: 90_000 },
  ]);
});

test('a panel account tells its connections; a playlist is not asked', async () => {
  const { secrets, playback } = await setUp();
  const provider = await startStandIns();
  onTestFinished(() => provider.close());
  const { url, username, password } = provider;
  const rest = { streamCredentials: { username, password }, epgUrl: null };
  await writeSourceSecret(secrets, 'panel', {
    origin: { kind: 'xtream', baseUrl: url, username, password },
    ...rest,
  });
  await writeSourceSecret(secrets, 'list', {
    origin: { kind: 'm3u-url', url: provider.playlistUrl() },
    ...rest,
  });
  const { connections, credentials } = playback.playerHooks();

  expect([await connections('panel'), await connections('list')]).toEqual([{ max: 1, active: 0 }, null]);
  // The single request belongs to the panel; the playlist was turned down by its kind, before any
  // call.
  expect(provider.requests).toHaveLength(1);
  expect([await credentials('list'), await credentials('gone')]).toEqual([{ username, password }, null]);
});

const ENDED: SourceAccount = {
  status: 'expired',
  expiresAt: NOON - HOUR_MS,
  maxConnections: 2,
  activeConnections: 0,
  isTrial: false,
  createdAt: null,
  readAt: NOON - 2 * HOUR_MS,
};
/**
 * What an import could save while the panel is still answering. It differs from ENDED, so the late
 * answer must not replace it.
 */
const NEWER: SourceAccount = { ...ENDED, status: 'disabled', readAt: NOON };
/**
 * The panel's own form, with the end in seconds. Its connection numbers differ from those in
 * ENDED, and the expected accounts show that they are not saved.
 */
const RENEWED = { status: 'Active', exp_date: (NOON + HOUR_MS) / 1000, max_connections: 1, active_cons: 1 };

test.each<[string, object | null, (store: Store) => unknown, SourceAccount | undefined]>([
  ['a renewal', RENEWED, () => {}, { ...ENDED, status: 'active', expiresAt: NOON + HOUR_MS }],
  [
    'a renewal without an end',
    { status: 'Active' },
    () => {},
    { ...ENDED, status: 'active', expiresAt: null },
  ],
  ['nothing about the subscription', { active_cons: 1 }, () => {}, ENDED],
  ['nothing at all', null, () => {}, ENDED],
  ['a renewal, after an import', RENEWED, ({ sources }) => sources.saveAccount('a', NEWER), NEWER],
  ['a renewal of what was removed', RENEWED, ({ sources }) => sources.remove('a'), undefined],
])('asked before playback, a panel tells %s', async (_, answer, meanwhile, stored) => {
  const { store, secrets, library } = await setUp();
  await store.sources.saveAccount('a', ENDED);
  const origin = { kind: 'xtream', baseUrl: 'http://tv.example', username: 'ana', password: 'pw' } as const;
  await writeSourceSecret(secrets, 'a', { origin, streamCredentials: null, epgUrl: null });
  // Runs the meanwhile step inside the request, after the service has read the stored account and
  // before it gets the answer. That is the gap in which an import or a removal can come between.
  const http = createFetchHttpClient(async () => {
    await meanwhile(store);
    return answer
      ? Response.json({ user_info: { auth: 1, ...answer } })
      : new Response(null, { status: 500 });
  });
  const onAccountChange = vi.fn();
  const { connections } = new PlaybackService({ store, secrets, library, http }).playerHooks(onAccountChange);
  // The status 500 makes this reject, which doesn't matter here: the test looks at what was
  // stored.
  await connections('a').catch(() => {});
  // Behind what the answer may still have to write.
  await store.database.write(async () => {});
  expect((await store.sources.get('a'))?.account).toEqual(stored);
  // Only a saved renewal ends with an active account, so the final status also tells whether the
  // callback was due.
  expect(onAccountChange).toHaveBeenCalledTimes(stored?.status === 'active' ? 1 : 0);
});
