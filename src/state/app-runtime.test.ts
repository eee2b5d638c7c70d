/*
 * Runs the app runtime without React, on real services with test adapters, a scripted engine and a
 * clock moved by hand. Each test gets its app from `startApp`, changes a signal such as `online`
 * or `foreground`, advances the clock and looks at the context, the player or a spied service. The
 * waits therefore spell out the runtime's delays. What must behave differently during the start
 * itself has to be replaced in `prepare`, which runs before the runtime exists.
 */
import { DrivenClock } from '@test/support/driven-clock';
import { openTestLibrary, panelDraft } from '@test/support/library';
import { openNodeSqlite } from '@test/support/node-sqlite';
import { ScriptedEngine } from '@test/support/scripted-engine';
import { ScriptedPanel } from '@test/support/scripted-panel';
import { openTestStore } from '@test/support/store';
import { ANY_WORK, newSource } from '@test/support/store-rows';
import { tempFolder } from '@test/support/temp-folder';
import { createTestDownloads } from '@test/support/test-downloads';
import { createTestPlatform } from '@test/support/test-platform';
import { requestOf, variantAt } from '@test/support/test-player';
import { expect, onTestFinished, test, vi } from 'vitest';
import { DEFAULT_PREFERENCES, HOUR_MS, MINUTE_MS } from '@/core/base';
import type { NetworkKind } from '@/core/downloads';
import { createIvroServices, type IvroServices, type PlatformAdapters } from '@/core/services';
import type { HostPlatform, Launcher } from '@/platform';
import type { AppContext } from './app-context';
import { createAppRuntime } from './app-runtime';
import { door } from './navigation/door';
import { redirectSystemPath } from './navigation/system-links';
import { createValueStore, type ValueStore } from './stores/value-store';
import { syncFor } from './sync-for';

/**
 * Long enough for grouped refreshes to be applied, and far below the delays of the background
 * work, which count in seconds or more.
 */
const A_MOMENT_MS = 100;
const PLAYLIST = '#EXTM3U\n#EXTINF:-1 group-title="France",FR: Canal Un\nhttp://tv.test/1.m3u8\n';

type TestDevice = Awaited<ReturnType<typeof createTestDownloads>>['device'];

/**
 * Builds and starts one app. `host` replaces parts of the platform, `adapters` what the services
 * are built on. The returned `app` is the context as it stood just after the start: its functions
 * stay valid, but its `version` and `prefs` don't move, so tests compare them with a fresh
 * `context.get()`.
 */
async function startApp(
  prepare: (services: IvroServices, online: ValueStore<boolean>) => unknown = () => {},
  host: Pick<HostPlatform, 'launcher' | 'restart'> = {},
  adapters: Partial<PlatformAdapters> = {},
) {
  const clock = new DrivenClock();
  const engine = new ScriptedEngine(clock);
  // The services read the time from the clock that also drives the runtime's timers, so ages and
  // delays move together. The given adapters are spread last and win.
  const platform = {
    ...createTestPlatform(clock, { now: clock.now, ...adapters }),
    engine,
    ...host,
  };
  const services = await createIvroServices(platform.adapters);
  const [online, foreground, toast] = [createValueStore(true), createValueStore(true), vi.fn()];
  // It is awaited before the runtime is created, since the start already calls the services and
  // subscribes to them.
  await prepare(services, online);
  const navigate = vi.fn();
  const device = {
    online,
    foreground,
    place: createValueStore('/movies'),
    isUserBusy: vi.fn(() => false),
    toast,
    haptic: () => {},
    timers: clock,
    navigate,
    confirm: async () => true,
    openSettings: null,
  };
  const { context, start } = createAppRuntime({
    platform,
    services,
    initialPrefs: DEFAULT_PREFERENCES,
    ...device,
  });
  const stop = start();
  // Some tests also call `stop` themselves, so it must bear a second call.
  onTestFinished(stop);
  // Every test thus begins 100 ms after the start, which counts where a delay is measured closely.
  await clock.advance(A_MOMENT_MS);
  const { isUserBusy } = device;
  const app = context.get();
  return { context, app, clock, engine, services, online, foreground, isUserBusy, toast, navigate, stop };
}

test('the refreshes of one moment raise the version once', async () => {
  const { context, app, clock } = await startApp();
  for (let call = 0; call < 5; call++) app.refresh();
  await clock.advance(A_MOMENT_MS);
  // Comparing the whole context also proves that the refresh changed nothing but the version.
  expect(context.get()).toEqual({ ...app, version: app.version + 1 });
});

test('the screens are read again after a long absence, when other programmes are on', async () => {
  const { context, app, clock, foreground } = await startApp();
  // The version isn't reset between the rounds, so the second number is a total: 0 after a minute
  // away, then 0 + 1 after an hour.
  for (const [awayMs, bumps] of [
    [MINUTE_MS, 0],
    [HOUR_MS, 1],
  ] as const) {
    foreground.set(false);
    await clock.advance(awayMs);
    foreground.set(true);
    await clock.advance(A_MOMENT_MS);
    expect(context.get().version).toBe(app.version + bumps);
  }
});

test('two switches flipped quickly both stay, on screen and in the store', async () => {
  const { context, app, services } = await startApp();
  // Both updates begin before either is stored. A patch applied to preferences read too early
  // would bring back the old value of the other switch.
  await Promise.all([app.updatePreferences({ haptics: false }), app.updatePreferences({ adBlock: false })]);
  const expected = { ...DEFAULT_PREFERENCES, haptics: false, adBlock: false };
  expect([context.get().prefs, await services.library.preferences()]).toEqual([expected, expected]);
});

test('an import changes the context only at its end; what it brought plays and enters the history', async () => {
  const { context, app, clock, services } = await startApp();
  const reconcile = vi.spyOn(services.alerts, 'reconcile');
  const stages = new Set<string | undefined>();
  // The activity is null once the import is over, which is why the set also accepts `undefined`.
  app.importActivity.subscribe(() => stages.add(app.importActivity.get()?.stage));
  await app.addSource({ type: 'm3u-file', fileName: 'salon.m3u', read: async () => PLAYLIST }, 'Salon');
  expect(stages).toContain('dedup');
  // `toBe` asks for the very same object: progress never replaced the context, and the refresh of
  // the end still waits for the clock.
  expect(context.get()).toBe(app);
  expect(reconcile).toHaveBeenCalledOnce();
  await clock.advance(A_MOMENT_MS);
  expect(context.get().version).toBe(app.version + 1);

  const [channel] = await services.library.liveChannels();
  if (!channel) throw new Error('Nothing was imported');
  await app.playChannel(channel);
  await clock.advance(1000);
  expect(app.player.getState()).toMatchObject({ status: 'playing', presentation: 'full' });
  expect((await services.library.session()).lastChannelId).toBe(channel.id);
  // The import gave the first increment, and the channel entering the history the second.
  expect(context.get().version).toBe(app.version + 2);
});

test('screens reload when an interrupted import was finished at start, and when an unlock runs out', async () => {
  const { context, clock, services } = await startApp(({ importer }) => {
    // It has to be replaced in `prepare`, because the runtime asks for it as it starts.
    vi.spyOn(importer, 'finishInterruptedWork').mockResolvedValue(true);
  });
  expect(context.get().version).toBe(1);
  services.adult.openFor(1);
  // The unlock holds at 59 s and is over by 59 + 20 = 79 s, so its end raises the version
  // somewhere between the two.
  await clock.advance(59_000);
  expect(context.get().version).toBe(1);
  await clock.advance(20_000);
  expect(context.get().version).toBe(2);
});

// Each row gives a name, one playlist entry, the way to play it and whether it is still loaded
// after the lock. The entries use both the group and the title to mark adult content.
test.each<[string, string, (app: AppContext) => Promise<unknown>, boolean]>([
  [
    'an ordinary channel plays on',
    'group-title="France",FR: Canal Un\nhttp://tv.test/1.ts',
    async ({ services, playChannel }) => {
      // The default is evaluated only for an empty list, so an import that brought nothing fails
      // here rather than further on.
      const [channel = expect.unreachable()] = await services.library.liveChannels();
      await playChannel(channel);
    },
    true,
  ],
  [
    'an adult channel stops',
    'group-title="FR | XXX",FR| Nuit XXX\nhttp://tv.test/1.ts',
    async ({ services, playChannel }) => {
      const [channel = expect.unreachable()] = await services.library.liveChannels({ category: 'adultes' });
      await playChannel(channel);
    },
    false,
  ],
  [
    'an adult film stops',
    'group-title="VOD | XXX",FR - Velours XXX (2020)\nhttp://tv.test/movie/a/b/2.mp4',
    async ({ services: { vod }, playVod }) => {
      const [film = expect.unreachable()] = await vod.list('movie', { adult: true });
      await playVod(vod.movieRequest(film.id));
    },
    false,
  ],
  [
    'an adult episode stops',
    'group-title="SERIES | XXX",FR - Boudoir XXX S01 E01\nhttp://tv.test/series/a/b/3.mp4',
    async ({ services: { vod }, playVod }) => {
      const [series = expect.unreachable()] = await vod.list('series', { adult: true });
      await playVod(vod.episodeRequest(series.id, 1, 1));
    },
    false,
  ],
])(
  '%s when the user closes the adult lock, though not when an unlock runs out or a backup is restored',
  async (_, entry, play, playsOn) => {
    const { app, clock, services } = await startApp();
    const read = async () => `#EXTM3U\n#EXTINF:-1 ${entry}\n`;
    await app.addSource({ type: 'm3u-file', fileName: 'salon.m3u', read }, 'Salon');
    services.adult.openFor(1);
    await play(app);
    const isLoaded = () => app.player.getState().item !== null;
    // Two minutes outlast the unlock. The item must still be loaded then, and again after
    // `reload`; of the three events, `lock` alone may unload it.
    await clock.advance(2 * MINUTE_MS);
    expect([services.adult.isUnlocked(), isLoaded()]).toEqual([false, true]);
    services.adult.reload();
    expect(isLoaded()).toBe(true);
    services.adult.lock();
    expect(isLoaded()).toBe(playsOn);
  },
);

test('on a phone without room for a single byte, Ivro opens, lists and plays', async () => {
  // `using` deletes the folder when the test's block ends, so both databases have to be closed
  // before that.
  using folder = tempFolder();
  const before = await openTestLibrary({ store: await openTestStore(folder.file('ivro.db')) });
  await before.importer.addSource({ type: 'm3u-file', fileName: 'salon.m3u', read: async () => PLAYLIST });
  await before.store.close();
  const sql = openNodeSqlite(folder.file('ivro.db'));
  // SQLite now refuses every write on this connection but still reads, as on a full disk.
  await sql.exec('PRAGMA query_only = ON');

  const { app, clock, services, stop } = await startApp(undefined, undefined, { sql });
  expect(await services.library.bootPreferences()).toMatchObject({ onboardingCompleted: true });
  const [channel = expect.unreachable()] = await services.library.liveChannels();
  await app.playChannel(channel);
  await clock.advance(MINUTE_MS);
  expect(app.player.getState().status).toBe('playing');
  expect(await services.library.preferences()).toMatchObject({ onboardingCompleted: true });
  // The runtime stops before its database closes, so that none of its work meets a closed
  // connection.
  stop();
  await sql.close();
});

// The columns are the end of the name, whether the welcome was completed, and the imports expected
// in order.
test.each([
  ['one after the other, once there is a network, unless the user did it', true, ['un', 'trois']],
  ['not at the welcome, where the account is typed again', false, []],
])('first imports that were cut off are taken up %s', async (_, onboardingCompleted, expected) => {
  const takenUp: unknown[] = [];
  const { app, services, clock, online } = await startApp(async ({ importer, library, store }, network) => {
    // Without this the imports would be taken up during the start, before the test can mark one as
    // the user's own.
    network.set(false);
    await library.updatePreferences({ onboardingCompleted });
    for (const [priority, id] of ['un', 'deux', 'trois'].entries()) {
      await store.sources.insert({ ...newSource(id), priority });
    }
    await store.sources.settleInterrupted();
    // No import runs: the label of the current activity is noted, which tells whose turn it is.
    importer.takeUpImport = async () => void takenUp.push(app.importActivity.get()?.label);
  });
  await clock.advance(A_MOMENT_MS);
  expect(takenUp).toEqual([]);

  // The second source is marked as syncing, as if the user had started it. It must then be left
  // out, hence "un" and "trois".
  await services.store.sources.markSyncing('deux', clock.now());
  online.set(true);
  await clock.advance(A_MOMENT_MS);
  expect(takenUp).toEqual(expected);
});

test('a start on another source is announced', async () => {
  const { app, clock, engine, toast } = await startApp((services) => {
    // The notice names the first address that failed and the one that started, so the toast shows
    // both.
    services.sourceHealth.failoverNotice = async ([failed], started) => `De ${failed} à ${started}`;
  });
  // The first address fails and the second plays, which forces exactly one change of source.
  engine.answer = ({ url }) => (url.includes('one') ? '404' : 'plays');
  await app.playRequest(requestOf('movie', 'film', 'one.mp4', 'two.mp4'));
  await clock.advance(5000);
  expect(toast.mock.calls).toEqual([['De one.mp4 à two.mp4']]);
});

test('the screens learn from the first play that a subscription was renewed, even when nothing plays', async () => {
  const panel = new ScriptedPanel();
  panel.account = () => ({ status: 'Expired' });
  const { context, clock, engine, services } = await startApp(undefined, undefined, { http: panel.http });
  const { sourceId } = await services.importer.addSource(panelDraft(panel));
  await clock.advance(A_MOMENT_MS);
  expect(await services.sourceHealth.homeNotice()).toMatchObject({ kind: 'subscription', severity: 'bad' });

  panel.account = () => ({ status: 'Active' });
  // No stream can start from here on, so the renewal can't have been learnt from a successful
  // playback.
  engine.answer = () => '404';
  const { version, playRequest } = context.get();
  await playRequest(requestOf('movie', 'film', variantAt('film.mkv', sourceId)));
  // Each try advances the clock and lets pending promises run, since the account is read through
  // both. The version must rise by exactly one.
  await expect.poll(() => clock.advance(A_MOMENT_MS).then(() => context.get().version)).toBe(version + 1);
  expect(await services.sourceHealth.homeNotice()).toBeNull();
});

test('a stream that waits for its retry tries again as soon as the network is back', async () => {
  const { app, clock, engine, online } = await startApp();
  await app.playRequest(requestOf('live', 'tv', 'tv.m3u8'));
  await clock.advance(A_MOMENT_MS);
  online.set(false);
  engine.answer = () => '404';
  // It isn't awaited, because the retry needs the clock to move, and that happens only in the
  // lines below.
  void app.player.retry();
  await vi.waitUntil(() => clock.advance(A_MOMENT_MS).then(() => app.player.getState().liveRetry), {
    interval: 1,
  });

  engine.answer = () => 'plays';
  // 100 ms later the stream already plays, which shows that the return of the network started it
  // rather than the waiting delay.
  online.set(true);
  await clock.advance(A_MOMENT_MS);
  expect(app.player.getState().status).toBe('playing');
});

// The second column is the state of the network, the third what the panel says of its connections:
// one allowed and one in use means that the account is taken.
test.each([
  ['there was no network', false, null],
  ['another device used the account', true, { max: 1, active: 1 }],
])('a channel that failed while %s is neither marked down nor skipped', async (_, isOnline, connections) => {
  const { app, clock, engine, services, online } = await startApp(({ playback }) => {
    vi.spyOn(playback, 'connectionsOf').mockResolvedValue(connections);
  });
  const line = (name: string) =>
    `#EXTINF:-1 group-title="France",FR: Canal ${name}\nhttp://tv.test/${name}.m3u8\n`;
  const read = async () => `#EXTM3U\n${['Un', 'Deux', 'Trois'].map(line).join('')}`;
  await app.addSource({ type: 'm3u-file', fileName: 'salon.m3u', read }, 'Salon');
  const channels = await services.library.liveChannels();
  const [first = expect.unreachable()] = channels;

  online.set(isOnline);
  // Only the first channel fails. The failure is chosen by title, so it holds for whichever of its
  // addresses is tried.
  engine.answer = ({ title }) => (title === first.name ? '404' : 'plays');
  void app.playChannel(first, channels);
  await clock.advance(MINUTE_MS);
  const [version] = await services.library.rankedVariants(first.id);
  // Zero attempts means that the failure wasn't held against this version of the channel.
  expect([app.player.getState().failure, version?.variant.attempts]).toEqual(['stream-unavailable', 0]);

  // One step forward and one back must land on the first channel again; had it been skipped,
  // another id would be loaded.
  app.zap(1);
  await clock.advance(1000);
  app.zap(-1);
  await clock.advance(1000);
  expect(app.player.getState().item?.id).toBe(first.id);
});

test('while the panel counts a film that Ivro has just read, no other device is named, nor a version marked down', async () => {
  const panel = new ScriptedPanel();
  panel.addFilm(1, 'FR - Titre 1');
  // The panel reports no connection until a film has been read, then one of the one allowed:
  // `Math.min(1, 0)` gives 0, and `Math.min(1, 3)` gives 1.
  panel.account = () => ({ max_connections: '1', active_cons: `${Math.min(1, panel.reads.length)}` });
  const adapters = { http: panel.http, sleep: async () => {} };
  const { app, clock, engine, services } = await startApp(undefined, undefined, adapters);
  const { importer, playback, store, vod, sourceHealth } = services;
  const { sourceId } = await importer.addSource(panelDraft(panel));
  // The audio of the film is read in the background after the import. Waiting for it ensures that
  // the panel counts a connection when the next import looks at the account.
  await importer.whenVodAudioIdle();
  expect(panel.reads).toEqual([1]);

  await importer.resync(sourceId);
  expect(await sourceHealth.homeNotice()).toBeNull();

  const [film = expect.unreachable()] = await vod.list('movie');
  // These are the numbers that, in the test before, stood for another device. Here
  // `connectionBlock` must stay null, because the connection counted is the app's own.
  vi.spyOn(playback, 'connectionsOf').mockResolvedValue({ max: 1, active: 1 });
  engine.answer = () => '404';
  void app.playRequest(await vod.movieRequest(film.id));
  await clock.advance(2000);
  expect(app.player.getState()).toMatchObject({ failure: 'stream-unavailable', connectionBlock: null });
  expect(await store.library.variant(`${sourceId}:xt_movie_1`)).toMatchObject({ attempts: 0 });
});

test('a channel that fails starts once an import brings a working address, and one that plays is left alone', async () => {
  const { app, clock, engine, services } = await startApp();
  // Each playlist holds the same channel name under another address, so the imports add addresses
  // to one channel and its id stays the same.
  const addPlaylist = async (address: string) => {
    const read = async () => PLAYLIST.replace('http://tv.test/1.m3u8', address);
    await app.addSource({ type: 'm3u-file', fileName: 'salon.m3u', read }, 'Salon');
    await clock.advance(1000);
  };
  await addPlaylist('http://former.test/1.m3u8');
  engine.answer = ({ url }) => (url.includes('former') ? '404' : 'plays');
  const [channel = expect.unreachable()] = await services.library.liveChannels();
  await app.playChannel(channel);
  await clock.advance(1000);
  expect(app.player.getState().status).toBe('error');

  await addPlaylist('http://new.test/1.m3u8');
  // Nothing was tapped since the failure: the end of the import alone started the channel again.
  expect(app.player.getState()).toMatchObject({ status: 'playing', item: { id: channel.id } });
  // Comparing the number of loads catches a restart that the player's status wouldn't show.
  const loads = engine.loads.length;
  await addPlaylist('http://third.test/1.m3u8');
  expect(engine.loads).toHaveLength(loads);
});

test('languages learnt just before the app ends leave no timer behind', async () => {
  let tellLearnt = () => {};
  const { clock, stop } = await startApp(({ importer }) => {
    // The listener is kept so that the test can announce learnt languages at a moment of its
    // choosing.
    importer.onVodAudio = (listener) => {
      tellLearnt = listener;
      return () => {};
    };
  });
  // The announcement sets off delayed work and `stop` follows at once, so any timer left over
  // would be counted here.
  tellLearnt();
  stop();
  expect(clock.pendingTimers).toBe(0);
});

test('the importer learns when playback holds the connection, and when the app is in front', async () => {
  const told = { isPlaying: false, isInFront: false };
  const { app, foreground, stop } = await startApp(({ importer }) => {
    importer.setPlaybackActive = (isPlaying) => Object.assign(told, { isPlaying });
    importer.setAppActive = (isInFront) => Object.assign(told, { isInFront });
  });
  // The importer was told of the foreground at the start, without waiting for a first change.
  expect(told).toEqual({ isPlaying: false, isInFront: true });
  await app.playRequest(requestOf('movie', 'film', 'film.mp4'));
  foreground.set(false);
  expect(told).toEqual({ isPlaying: true, isInFront: false });
  stop();
  // Stopping the runtime also frees the connection: the player is idle and the importer knows it.
  expect([told.isPlaying, app.player.getState().status]).toEqual([false, 'idle']);
});

test('on mobile data only the film on screen is read; the others follow on Wi-Fi', async () => {
  const panel = new ScriptedPanel();
  for (const id of [1, 2, 3]) panel.addFilm(id, `Titre ${id}`);
  panel.addSeries(7, 'Lumen', [[1, 1]]);
  const { device } = await createTestDownloads();
  const adapters = { http: panel.http, downloads: device.adapters, sleep: async () => {} };
  const { services } = await startApp(undefined, undefined, adapters);
  const { importer, store } = services;
  const readsOn = async (network: NetworkKind) => {
    await device.switchTo(network);
    await importer.whenVodAudioIdle();
    return [...panel.reads];
  };

  // The network changes before the import, otherwise the new films could be read on the first one.
  await device.switchTo('cellular');
  await importer.addSource(panelDraft(panel));
  const films = await store.vod.list('movie', ANY_WORK);
  // The films are found again by title because the library gives them ids of its own.
  const shown = films.flatMap(({ movie }) =>
    movie?.title === 'Titre 3' ? { kind: 'movie' as const, id: movie.id } : [],
  );
  importer.prioritizeVod(shown);
  expect(await readsOn('cellular')).toEqual([3]);
  expect(await readsOn('offline')).toEqual([3]);
  // The film on screen isn't read twice. The two others follow in order, and the episode comes
  // last.
  expect(await readsOn('wifi')).toEqual([3, 1, 2, 711]);
});

test('the changes of fifteen seconds reconcile the alerts once, and so do a return to the app and leaving it', async () => {
  const { app, clock, services, foreground } = await startApp();
  // The start causes a reconciliation of its own. These 20 s let it pass before the spy begins to
  // count.
  await clock.advance(20_000);
  const reconcile = vi.spyOn(services.alerts, 'reconcile');
  // The changes come at 0, 4 and 8 s, and the loop ends at 12 s, still within the fifteen.
  for (let change = 0; change < 3; change++) {
    app.refresh();
    await clock.advance(4000);
  }
  expect(reconcile).not.toHaveBeenCalled();
  await clock.advance(MINUTE_MS);
  // Nothing is waiting any more, so leaving the app adds no call, while the return adds the
  // second.
  foreground.set(false);
  expect(reconcile).toHaveBeenCalledOnce();
  foreground.set(true);
  expect(reconcile).toHaveBeenCalledTimes(2);

  // Android stops the timer of an app that is left.
  app.refresh();
  await clock.advance(A_MOMENT_MS);
  // A change is still waiting here, so leaving reconciles at once. The 20 s that follow prove that
  // its timer doesn't do it again.
  foreground.set(false);
  expect(reconcile).toHaveBeenCalledTimes(3);
  await clock.advance(20_000);
  expect(reconcile).toHaveBeenCalledTimes(3);
});

test('new episodes and titles are looked for soon after the start, half an hour after a change, and on each return', async () => {
  const { app, clock, services, foreground } = await startApp();
  const run = vi.spyOn(services.personalAlerts, 'run');
  const runsAfter = async (waitMs: number) => {
    await clock.advance(waitMs);
    return run.mock.calls.length;
  };
  // With the 100 ms of `startApp`, these waits end at 19.1 s and 20.1 s, on either side of the
  // twenty-second delay.
  expect([await runsAfter(19_000), await runsAfter(1000)]).toEqual([0, 1]);

  app.refresh();
  expect(await runsAfter(20 * MINUTE_MS)).toBe(1);
  // The second change comes 20 minutes after the first and doesn't restart the wait: nothing at 29
  // minutes, one run by 31. An hour later there is still no other.
  app.refresh();
  expect([await runsAfter(9 * MINUTE_MS), await runsAfter(2 * MINUTE_MS)]).toEqual([1, 2]);
  expect(await runsAfter(HOUR_MS)).toBe(2);

  foreground.set(false);
  foreground.set(true);
  expect(run).toHaveBeenCalledTimes(3);
});

test('in another time zone the app restarts where it was, once nothing is open, typed, imported or downloaded', async () => {
  const run = vi.fn(async (_route: string) => {});
  // The restart is due at every return, so only the circumstances below can hold it back.
  const restart = { isDue: () => true, run, hasHappened: () => false, takeRoute: () => null };
  const { app, clock, foreground, isUserBusy, services } = await startApp(undefined, { restart });
  // The number returned is the total since the start of the test, so it stays at 0 until the one
  // restart.
  async function comeBack(): Promise<number> {
    foreground.set(false);
    foreground.set(true);
    await clock.advance(2000);
    return run.mock.calls.length;
  }

  let finishImport = () => {};
  const importing = app.runImport('Salon', () => new Promise<void>((resolve) => (finishImport = resolve)));
  expect(await comeBack()).toBe(0);
  finishImport();
  await importing;

  // The answer holds for a single question, so the next return finds the user free again.
  isUserBusy.mockReturnValueOnce(true);
  expect(await comeBack()).toBe(0);

  const view = services.downloads.getView();
  // Only `activeId` differs from the real view, which is enough to pass for a running download.
  const getView = vi.spyOn(services.downloads, 'getView').mockReturnValue({ ...view, activeId: 'film' });
  expect(await comeBack()).toBe(0);
  getView.mockRestore();

  await app.playRequest(requestOf('live', 'tv', 'tv.m3u8'));
  expect(await comeBack()).toBe(0);
  await app.player.stop();
  expect(await comeBack()).toBe(1);
  // The route is the one that `startApp` put in `place`.
  expect(run).toHaveBeenCalledWith('/movies');
});

test('the envies are looked for in a new guide once its import has ended', async () => {
  const { app, services } = await startApp();
  const lookAhead = vi.spyOn(services.interests, 'lookAhead');
  await app.runImport('Salon', async (onProgress) => {
    onProgress({ stage: 'epg', done: 1, total: 1 });
    // The guide has been read at this point, but the import isn't over. A failure here rejects the
    // job, and with it the test.
    expect(lookAhead).not.toHaveBeenCalled();
  });
  expect(lookAhead).toHaveBeenCalledOnce();
});

test('old guides are renewed one by one, five seconds after the start or a return, then every minute', async () => {
  const renewed: string[] = [];
  let finishLast = () => {};
  const { context, app, clock, services, foreground } = await startApp();
  const lookAhead = vi.spyOn(services.interests, 'lookAhead');
  // A source is due until its guide has been renewed, so emptying `renewed` makes both due again.
  vi.spyOn(services.importer, 'sourcesToRenew').mockImplementation(async () =>
    ['un', 'deux'].filter((id) => !renewed.includes(id)),
  );
  // Each renewal stays pending until `finishLast` is called, which lets the test see whether a
  // second one starts beside it.
  vi.spyOn(services.importer, 'renewGuide').mockImplementation((id) => {
    renewed.push(id);
    return new Promise((resolve) => (finishLast = () => resolve(true)));
  });
  // With the 100 ms of `startApp`, the clock stands at 4.9 s here and at 5.1 s after the next
  // step.
  await clock.advance(4800);
  expect(renewed).toEqual([]);
  await clock.advance(200);
  expect(renewed).toEqual(['un']);

  // Left and opened again, the app still reads the first.
  foreground.set(false);
  foreground.set(true);
  // Several checks fall within these two minutes, and none may start a second renewal while the
  // first is pending.
  await clock.advance(2 * MINUTE_MS);
  expect(renewed).toEqual(['un']);
  finishLast();
  await clock.advance(A_MOMENT_MS);
  // The second guide follows as soon as the first is done, without waiting for the next minute,
  // and the finished one raised the version.
  expect([renewed, context.get().version]).toEqual([['un', 'deux'], app.version + 1]);
  expect(lookAhead).toHaveBeenCalledOnce();

  // This ends the second renewal. With the list emptied, the next check of the minute begins again
  // with the first source.
  finishLast();
  renewed.length = 0;
  await clock.advance(MINUTE_MS);
  expect(renewed).toEqual(['un']);
});

type Circumstance = (app: Awaited<ReturnType<typeof startApp>>, device: TestDevice) => unknown;

// Each row sets up one hindrance. The import of the last row never ends, so its promise is dropped
// with `void`: awaiting it would hang the test.
test.each<[string, Circumstance]>([
  ['without a network', ({ online }) => online.set(false)],
  ['on mobile data', (_, device) => device.switchTo('cellular')],
  ['behind another app', ({ foreground }) => foreground.set(false)],
  ['while something plays', ({ app }) => app.playRequest(requestOf('live', 'tv', 'tv.m3u8'))],
  ['during an import', ({ app }) => void app.runImport('Salon', () => new Promise(() => {}))],
])('no guide is renewed %s', async (_, prepare) => {
  const { device } = await createTestDownloads();
  const running = await startApp(undefined, undefined, { downloads: device.adapters });
  const { importer } = running.services;
  vi.spyOn(importer, 'sourcesToRenew').mockResolvedValue(['un']);
  const renewGuide = vi.spyOn(importer, 'renewGuide').mockResolvedValue(true);
  await prepare(running, device);
  // Two minutes cover both the first check after five seconds and those of every minute.
  await running.clock.advance(2 * MINUTE_MS);
  expect(renewGuide).not.toHaveBeenCalled();
});

test('the catalogue is indexed after a change, again after a failure, and not within six hours of a success', async () => {
  const { app, clock, services } = await startApp();
  const report = { embedded: 0, skipped: 0, removed: 0, failed: null };
  // The first run gives null, which counts as a failure; the later ones give a report without an
  // error.
  const index = vi.spyOn(services.cloudSearch, 'index').mockResolvedValueOnce(null).mockResolvedValue(report);
  const runsAfterChange = async (waitMs: number) => {
    await clock.advance(waitMs);
    app.refresh();
    await clock.advance(21_000);
    return index.mock.calls.length;
  };
  const runs = [];
  // The first run fails, so the next change runs again and succeeds. Five hours later the count
  // stays at 2; one more hour, with the 21 s waits added, passes six hours and gives 3.
  for (const waitMs of [0, 0, 5 * HOUR_MS, HOUR_MS]) runs.push(await runsAfterChange(waitMs));
  expect(runs).toEqual([1, 2, 2, 3]);
});

test('behind another app, news is polled only while something plays, and deals never', async () => {
  const { app, clock, services, foreground } = await startApp();
  const polls = [vi.spyOn(services.newsAlerts, 'poll'), vi.spyOn(services.dealAlerts, 'poll')];
  const counts = () => polls.map(({ mock }) => mock.calls.length);
  foreground.set(false);
  await clock.advance(5 * MINUTE_MS);
  expect(counts()).toEqual([0, 0]);
  await app.playRequest(requestOf('live', 'tv', 'tv.m3u8'));
  await clock.advance(5 * MINUTE_MS);
  // Five minutes of playback bring one poll of the news and none of the deals. The return to the
  // app then polls both at once.
  expect(counts()).toEqual([1, 0]);
  foreground.set(true);
  expect(counts()).toEqual([2, 1]);
});

test('expired downloads are announced once, and the next expiry is too', async () => {
  let summary: { line: string; count: number; freedBytes: number } | null = null;
  const { clock, toast } = await startApp(({ downloads }) => {
    const view = downloads.getView();
    Object.assign(downloads, {
      supported: true,
      // The view is built at each call, so it follows the changes that the loop makes to
      // `summary`.
      getView: () => ({ ...view, summary }),
      start: async () => {},
      sweep: async () => {},
    });
  });
  // The same line seen twice gives one toast, and the null between the two lines gives none.
  for (const line of ['Un', 'Un', null, 'Un autre']) {
    summary = line ? { line, count: 1, freedBytes: 0 } : null;
    await clock.advance(MINUTE_MS);
  }
  expect(toast.mock.calls).toEqual([['Un'], ['Un autre']]);
});

test('a downloaded film is judged as soon as it leaves the player', async () => {
  const { app, clock, services } = await startApp(({ downloads }) =>
    Object.assign(downloads, {
      supported: true,
      start: async () => {},
      // Only the first film is on the device. The other is played in the same way, and must not
      // cause a sweep.
      hasLocal: (id: string) => id === 'film',
    }),
  );
  const sweep = vi.spyOn(services.downloads, 'sweep');
  for (const id of ['film', 'other']) {
    await app.playRequest(requestOf('movie', id, `${id}.mp4`));
    await clock.advance(5000);
    app.player.stop();
    await clock.advance(2000);
  }
  expect(sweep).toHaveBeenCalledTimes(1);
});

test('the devices sync on a return to the app, and a moment after playback has ended', async () => {
  const { app, clock, services, foreground } = await startApp();
  // The spy works because `syncFor` gives the runtime and the test the same scheduler for the same
  // platform and services.
  const trigger = vi.spyOn(syncFor(app.platform, services).scheduler, 'trigger').mockResolvedValue();
  foreground.set(false);
  foreground.set(true);
  await app.playRequest(requestOf('movie', 'film', 'film.mp4'));
  await clock.advance(5000);
  app.player.stop();
  // Nothing more has been triggered 1.4 s after the stop; the playback sync has come by 1.6 s.
  await clock.advance(1400);
  expect(trigger.mock.calls).toEqual([['foreground']]);
  await clock.advance(200);
  expect(trigger.mock.calls).toEqual([['foreground'], ['playback']]);
});

// An address that opens a page shrinks the player to let it be seen. One that resumes or starts
// playback, or names no page, leaves it full.
test.each([
  ['quick action', '/envies', 'mini'],
  ['quick action', '/ouvrir?reprendre=1', 'full'],
  ['link', 'ivro://actus', 'mini'],
  ['link', 'ivro://chaine/tf1', 'full'],
  ['link', 'ivro://', 'full'],
])('after the %s %s, the full-screen player is %s', async (way, address, presentation) => {
  const onChosen = vi.fn<Launcher['onChosen']>(() => () => {});
  const launcher = { maxCount: 4, isSupported: async () => true, publish: async () => {}, onChosen };
  const { app, clock } = await startApp(undefined, { launcher });
  // `door` is shared by the whole module, so the function that `open` returns is run at the end of
  // each row.
  onTestFinished(door.open());
  await app.playRequest(requestOf('live', 'tv', 'tv.m3u8'));
  if (way === 'link') await redirectSystemPath({ path: address });
  else onChosen.mock.lastCall?.[0](address);
  await clock.advance(A_MOMENT_MS);
  expect(app.player.getState().presentation).toBe(presentation);
});
