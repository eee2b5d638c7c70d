/*
 * Runs whole backups between simulated devices: one is filled, exported and previewed, and the
 * preview is restored on an empty device, a copied one or one in use. The assertions read the
 * stores back through the services, or compare raw tables where nothing may have changed. Several
 * tests restore twice to show that a second pass adds nothing. Others make the device fail or die
 * at one step after another, until an attempt gets through without a mishap.
 */
import { startStandIns } from '@test/stand-ins';
import { FragileDevice } from '@test/support/fragile-device';
import { fileDraft, panelDraft, playlistOf } from '@test/support/library';
import { nodeScrypt, QUICK_KDF } from '@test/support/node-scrypt';
import { ANY_WORK, entryRow, newSource, vodRow } from '@test/support/store-rows';
import { interest, movieId } from '@test/support/sync-device';
import { expect, onTestFinished, test } from 'vitest';
import { DAY_MS, HOUR_MS, itemIdOf } from '@/core/base';
import { NEWS_ALERTS_OFF } from '@/core/cloud';
import { PARENTAL_PIN_SECRET_KEY, readSourceSecret, secretKeyFor, writeSourceSecret } from '@/core/device';
import { resolveLocator } from '@/core/sources';
import { type BackupPreview, BackupService } from './backup-service';
import { summaryLines } from './summary';

const PASSPHRASE = 'un long été à Brest';
const PLAYER = { playerId: 'a'.repeat(32), nickname: 'Jean' };
/**
 * It expires a day after the run, so it is still open when restored, unlike the copy that
 * `exported` stores beside it.
 */
const ROOM = { code: 'ABC234', nickname: 'Jean', expiresAt: Date.now() + DAY_MS };
/**
 * The full list is compared with what the store lists after a restore, so both the order and
 * fields such as `notify` and `adult` count.
 */
const ENVIES = [
  interest('voile', { notify: true }),
  interest('minuit', { adult: true, createdAt: 2 }),
  interest('jazz', { createdAt: 3 }),
];
/**
 * February has one play but two hours, so that a device with more plays and fewer hours can show
 * how the two are merged.
 */
const WATCHED = [
  watched('2026-01', 'total', 'all', 9, 40),
  watched('2026-01', 'slot', '6-3', 3, 10),
  watched('2026-02', 'total', 'all', 1, 2),
];
const QUIET = { enabled: true, fromHour: 21, toHour: 9 };
/**
 * The rows of these tables are compared as they are stored, so a change that no service would show
 * is noticed too.
 */
const USER_TABLES = [
  'favorites',
  'watch_history',
  'playback_progress',
  'variant_overrides',
  'seen_items',
  'interests',
  'watch_months',
];

const newDevice = () => new FragileDevice().start();
/**
 * A new service is made for each call, so nothing can pass from export to restore except the bytes
 * or the preview.
 */
const backupOf = ({ services }: FragileDevice) =>
  new BackupService({ ...services, scrypt: nodeScrypt, kdf: QUICK_KDF });

function watched(month: string, dimension: string, key: string, plays: number, hours: number) {
  return { month, dimension, key, label: null, plays, watchedMs: hours * HOUR_MS };
}

/** Some months of viewing, with badges earned on the way and every kind of alert set. */
async function setUpStory({ services }: FragileDevice) {
  const { store, rewards, alerts, liveAlerts, personalAlerts, newsAlerts, dealAlerts } = services;
  await store.watchMonths.add(WATCHED);
  await store.kv.set('rewards.days', ['2026-01-05', '2026-01-06', '2026-01-07']);
  await rewards.addAdsBlocked(30);
  // The badges are checked once the days, months and blocked ads are in place, because they are
  // earned from these.
  await rewards.check();
  await alerts.setQuietHours(QUIET);
  await liveAlerts.setSettings({ goals: false });
  await personalAlerts.setSettings({ episodes: true, envies: false });
  await newsAlerts.setSettings({ mode: 'top', quietHours: QUIET });
  await dealAlerts.setSettings({ enabled: true, keywords: ['AirPods'] });
}

/**
 * The story is read through the services, so two devices are equal when they behave alike, even if
 * their stored rows differ.
 */
async function storyOf({ services }: FragileDevice) {
  const { store, rewards, alerts, liveAlerts, personalAlerts, newsAlerts, dealAlerts } = services;
  return {
    months: await store.watchMonths.between('2000-01', '2999-12'),
    facts: await rewards.facts(),
    adsLine: await rewards.adsLine(),
    alerts: [
      await alerts.quietHours(),
      await liveAlerts.settings(),
      await personalAlerts.settings(),
      await newsAlerts.settings(),
      await dealAlerts.settings(),
    ],
  };
}

/** A device in use, with a panel, a playlist link and a playlist file, and its backup. */
async function exported() {
  const provider = await startStandIns({ entries: 40 });
  // The provider stays open until the test ends, because restored devices still import from it.
  onTestFinished(() => provider.close());
  const device = await newDevice();
  const { importer, library, store, adult } = device.services;
  await importer.addSource({ ...panelDraft(provider), name: 'Abonnement' });
  const url = provider.serve(
    '/tv.m3u',
    '#EXTM3U\n#EXTINF:-1 group-title="FR",FR| Brest TV\nhttp://tv.example/1.ts\n',
  );
  // This source is disabled so that a restore has to bring back the switch and not only the
  // source.
  await store.sources.setEnabled(
    (await importer.addSource({ type: 'm3u-url', name: 'Liste', url })).sourceId,
    false,
  );
  // A playlist that came from a file has no address to fetch again. It is the third source here,
  // but only two are restored.
  await importer.addSource(fileDraft(['FR| Quimper TV']));

  // The channel has to come from the panel, the first source added, since a later test rebuilds
  // its variant id from the first restored source.
  const channel = (await library.liveChannels()).find(({ name }) => !/Brest|Quimper/.test(name));
  const movie = (await store.vod.list('movie', ANY_WORK))[0]?.movie;
  const series = (await store.vod.list('series', ANY_WORK))[0]?.series;
  const [variant] = await store.library.variantsOfChannel(channel?.id ?? '');
  // Without this, a provider that offers too little would surface as a confusing failure further
  // on.
  if (!channel || !movie || !series || !variant) throw new Error('The provider offers too little');
  await library.toggleFavorite(channel.id);
  await library.setPreferredVariant(channel.id, variant.id);
  await store.history.record({ itemType: 'live', itemId: channel.id, variantId: variant.id, watchedAt: 100 });
  const progress = {
    itemType: 'movie',
    itemId: movie.id,
    positionMs: 9,
    durationMs: null,
    updatedAt: 100,
  } as const;
  await store.history.saveProgress(progress);
  await store.kv.set('watchlist', [series.id, movie.id]);
  // The second id belongs to no film in the library, and has to survive the trip all the same.
  await store.seen.add([movie.id, 'mv_gone'], 100);
  for (const envie of ENVIES) await store.interests.upsert(envie);
  await store.kv.updatePreferences({ preferredLanguages: ['fr', 'br'] });
  await store.kv.set('picks.identity', PLAYER);
  // The second room expired long ago, and a restore must leave it out.
  await store.kv.set('picks.rooms', [ROOM, { ...ROOM, code: 'DEF567', expiresAt: 1 }]);
  await adult.setPin('1234');
  await setUpStory(device);

  const { bytes } = await backupOf(device).exportConfig(PASSPHRASE, undefined, { includeAdultPin: true });
  // The preview comes from the real bytes, so tests that restore it also depend on sealing,
  // opening and parsing.
  const preview = await backupOf(device).previewImport(bytes, PASSPHRASE);
  return { provider, bytes, preview, channel, movie, series, variant, progress };
}

/** What a cable brings from the old phone: its database, without its links and accounts. */
async function copiedDevice(preview: BackupPreview) {
  // The copy is made by a restore and an import, after which the secrets are deleted. What remains
  // is a full database whose sources cannot log in.
  const device = await newDevice();
  const { newSourceIds } = await backupOf(device).restore(preview);
  for (const id of newSourceIds) {
    await device.services.importer.resync(id);
    await device.secrets.delete(secretKeyFor(id));
  }
  return { device, sourceIds: newSourceIds };
}

/** All that a restore may touch. */
async function contentOf({ services, secrets }: FragileDevice) {
  // Secrets are only counted, apart from the PIN, so a test that cares about an account has to
  // read it itself.
  const tables = ['sources', 'kv', ...USER_TABLES];
  return {
    rows: await Promise.all(
      tables.map((table) => services.store.database.driver.all(`SELECT * FROM ${table}`)),
    ),
    secretCount: secrets.size(),
    pin: await secrets.get(PARENTAL_PIN_SECRET_KEY),
  };
}

test('an empty install gets the whole configuration, and plays once its sources are imported', async () => {
  const { provider, bytes, channel, movie, series, variant, progress } = await exported();
  // The provider's password must not be readable in the file.
  expect(Buffer.from(bytes).includes(provider.password)).toBe(false);
  const device = await newDevice();
  const { store, importer, library, playback, adult } = device.services;
  const preview = await backupOf(device).previewImport(bytes, PASSPHRASE);
  expect(summaryLines(preview.summary)).toEqual([
    '2 sources, 1 favori, 1 élément d’historique',
    '1 reprise de lecture',
    'Liste « À regarder » : 2',
    'Préférences d’affichage et de langues',
    'Code des contenus adultes',
    'Joueur des Pronostics (pseudo et salons)',
    '1 source fichier non incluse : réimportez le fichier M3U.',
  ]);
  // Entries carry a type and a canonical key, not just the id of this device.
  expect(preview.payload.watchlist).toMatchObject([
    { type: 'series', key: expect.stringMatching(/^sr:/) },
    { type: 'movie' },
  ]);

  const result = await backupOf(device).restore(preview);
  expect(result).toMatchObject({ adultPin: 'restored', picks: 'restored' });
  expect(await store.sources.list()).toMatchObject([
    { name: 'Abonnement', enabled: true },
    { name: 'Liste', enabled: false },
  ]);
  expect(await store.interests.list()).toEqual(ENVIES);
  // Until the sources are imported, the restored marks refer to a library that is still empty.
  for (const id of result.newSourceIds) await importer.resync(id);

  // A variant id contains the id of its source, and a restored source gets a new one. The expected
  // id is the old one with that part replaced.
  const variantId = variant.id.replace(variant.sourceId, result.newSourceIds[0] ?? '');
  expect(await store.history.recent('live')).toEqual([
    { itemType: 'live', itemId: channel.id, variantId, watchedAt: 100 },
  ]);
  expect(await store.variants.override(channel.id)).toBe(variantId);
  expect(await store.history.inProgress()).toEqual([progress]);
  // The id without a film is still there after the import.
  expect(await store.seen.ids()).toEqual([movie.id, 'mv_gone']);
  expect(await store.kv.get('watchlist')).toEqual([series.id, movie.id]);
  expect([...(await store.kv.withPrefix('picks.')).values()]).toEqual([PLAYER, [ROOM]]);
  // The note of the pending restore has to be gone once both sources are imported, or the marks
  // would be handled again later.
  expect(await store.kv.get('backup.pending_restore')).toBeNull();
  expect((await store.kv.preferences()).preferredLanguages).toEqual(['fr', 'br']);
  expect(await adult.check('1234')).toBe('ok');

  const [favorite] = await library.favorites();
  const [stream] = favorite ? (await playback.requestFor(favorite)).variants : [];
  const credentials = await playback.playerHooks().credentials(stream?.sourceId ?? '');
  // Fetching the stream proves that the locator and the restored credentials work together, which
  // stored rows alone cannot show.
  expect((await fetch(resolveLocator(stream?.locator ?? '', credentials))).status).toBe(200);

  const restored = await contentOf(device);
  // A second restore finds everything in place: no source is new, and the tables and secrets are
  // unchanged.
  expect((await backupOf(device).restore(preview)).newSourceIds).toEqual([]);
  expect(await contentOf(device)).toEqual(restored);
});

test('a new phone goes on with the year’s story, the badges and the alerts, however often it is restored', async () => {
  const old = await newDevice();
  await setUpStory(old);
  const { bytes } = await backupOf(old).exportConfig(PASSPHRASE);
  const device = await newDevice();
  // The second pass would double the hours and blocked ads if totals were added up instead of
  // compared.
  for (let time = 0; time < 2; time++) {
    await backupOf(device).restore(await backupOf(device).previewImport(bytes, PASSPHRASE));
    expect(await storyOf(device)).toEqual(await storyOf(old));
    // An empty answer means that the badges came with the backup and are not awarded a second
    // time.
    expect(await device.services.rewards.check()).toEqual([]);
  }
});

test('a phone in use keeps its alerts and its larger totals, and gets the days and badges that it lacks', async () => {
  const old = await newDevice();
  await setUpStory(old);
  const { bytes } = await backupOf(old).exportConfig(PASSPHRASE);
  const device = await newDevice();
  const { store, rewards, liveAlerts, newsAlerts } = device.services;
  // For February the device has 5 plays and 1 hour, the backup 1 play and 2 hours. Each number
  // keeps its larger value, which gives 5 plays and 2 hours. March exists only here and stays.
  await store.watchMonths.add([
    watched('2026-02', 'total', 'all', 5, 1),
    watched('2026-03', 'total', 'all', 1, 1),
  ]);
  // The 4th and 7th join the restored 5th, 6th and 7th, which makes a streak of four days that
  // neither device had alone.
  await store.kv.set('rewards.days', ['2026-01-04', '2026-01-07']);
  // A badge that the app does not know stays in the store, although a backup file could not bring
  // it in.
  await store.kv.set('rewards.badges', { retired: 2, noctambule: 3 });
  // The backup has 30 blocked ads. The result is 31, the larger count, and not 61.
  await rewards.addAdsBlocked(31);
  await liveAlerts.setSettings({ goals: true });
  // Alerts switched off are a choice like any other, so the backup's `top` mode must not replace
  // them.
  await newsAlerts.setSettings(NEWS_ALERTS_OFF);

  await backupOf(device).restore(await backupOf(device).previewImport(bytes, PASSPHRASE));
  expect(await storyOf(device)).toMatchObject({
    months: [
      ...(await storyOf(old)).months.slice(0, 2),
      watched('2026-02', 'total', 'all', 5, 2),
      watched('2026-03', 'total', 'all', 1, 1),
    ],
    facts: { adsBlocked: 31, bestStreak: 4 },
    adsLine: 'Ivro a bloqué 31 pubs cette semaine',
    alerts: [QUIET, { goals: true }, { episodes: true }, NEWS_ALERTS_OFF, { enabled: true }],
  });
  // The two badges of the device keep their levels, and the one it lacked comes from the backup.
  expect(await store.kv.get('rewards.badges')).toEqual({ retired: 2, noctambule: 3, 'chasseur-de-pubs': 1 });
});

test('what is watched while a restore writes takes no restored day away', async () => {
  const old = await newDevice();
  await setUpStory(old);
  const { bytes } = await backupOf(old).exportConfig(PASSPHRASE);
  const device = await newDevice();
  const { store, rewards } = device.services;
  const preview = await backupOf(device).previewImport(bytes, PASSPHRASE);
  // Without new sources, the restore only reads the clock while it writes.
  let noted: Promise<void> | undefined;
  // The first reading of the clock starts a viewing note in the middle of the restore, and `??=`
  // keeps later readings from starting another. Both then write the list of days at about the same
  // time.
  const now = () => {
    noted ??= rewards.noteWatching();
    return Date.now();
  };
  await new BackupService({ ...device.services, scrypt: nodeScrypt, now }).restore(preview);
  // The note may finish after the restore, so it is awaited before the days are counted.
  await noted;
  // Three restored days and today make four. Fewer would mean that one writer had overwritten the
  // other.
  expect(await store.kv.get('rewards.days')).toHaveLength(4);
});

test('a phone filled from the old one by cable gets its accounts back, and no source a second time', async () => {
  const { preview, channel, provider } = await exported();
  const { device, sourceIds } = await copiedDevice(preview);
  const { store, importer, library } = device.services;
  // The order is reversed so that a restore which reset the priorities would show up in the
  // compared rows.
  await store.sources.setPriorities(sourceIds.toReversed());
  const before = await contentOf(device);
  const versions = await store.library.variantsOfChannel(channel.id);

  // The ids returned are those of the sources already there: they got their accounts back and need
  // an import, but no row was added.
  expect((await backupOf(device).restore(preview)).newSourceIds).toEqual(sourceIds);
  // Only the rows are compared, because the number of secrets is meant to change.
  expect((await contentOf(device)).rows).toEqual(before.rows);
  expect(await readSourceSecret(device.secrets, sourceIds[0] ?? '')).toMatchObject({
    streamCredentials: { password: provider.password },
  });
  // An import that adds and removes nothing shows that the entries kept their identity, so the
  // marks on them still hold.
  for (const id of sourceIds)
    expect((await importer.resync(id)).diff).toMatchObject({ added: 0, removed: 0 });
  expect(await store.library.variantsOfChannel(channel.id)).toEqual(versions);
  expect((await library.favorites()).map(({ id }) => id)).toEqual([channel.id]);
  // Now that the accounts are present, nothing is left to give back and the list is empty.
  expect((await backupOf(device).restore(preview)).newSourceIds).toEqual([]);
});

test('a source without its account gets that of the same time of creation, and no other source does', async () => {
  const device = await newDevice();
  const { store } = device.services;
  // The server name serves as user name and password too, so an account read back tells which
  // source it came from.
  const sourceAt = (server: string, createdAt: number) => {
    const account = { username: server, password: server };
    const origin = { kind: 'xtream', baseUrl: `http://${server}`, ...account } as const;
    const secret = { origin, streamCredentials: account, epgUrl: null };
    const identity = { name: server, type: 'xtream', displayLocation: server } as const;
    return { ...identity, createdAt, secret, epgDisplayUrl: null, enabled: true };
  };
  // Two sources share the creation time 2, so the time alone cannot tell them apart and the server
  // has to decide.
  for (const [server, createdAt] of [
    ['edited', 1],
    ['a', 2],
    ['b', 2],
    ['moved', 3],
  ] as const)
    await store.sources.insert(newSource(server, sourceAt(server, createdAt)));
  // Only this source has its account, as if the user had entered it again after the copy.
  await writeSourceSecret(device.secrets, 'edited', sourceAt('edited', 1).secret);
  const { bytes } = await backupOf(device).exportConfig(PASSPHRASE);
  const preview = await backupOf(device).previewImport(bytes, PASSPHRASE);
  // The payload is replaced in memory. `former` shares its time with a source that has an account,
  // `b` and `a` come in the opposite order, and `other` matches `moved` by time but not by server.
  preview.payload.sources = [sourceAt('former', 1), sourceAt('b', 2), sourceAt('a', 2), sourceAt('other', 3)];

  const { newSourceIds } = await backupOf(device).restore(preview);
  // `former` becomes a new source, since the one of its time lacks nothing. The three others are
  // matched to existing ones, in the order of the payload.
  expect(newSourceIds).toEqual([expect.stringMatching(/^src_/), 'b', 'a', 'moved']);
  const accountOf = async (id: string) => (await readSourceSecret(device.secrets, id))?.streamCredentials;
  expect(await Promise.all(['edited', 'a', 'b'].map(accountOf))).toMatchObject([
    { username: 'edited' },
    { username: 'a' },
    { username: 'b' },
  ]);
  // Its entries are still those of the server it moved to.
  expect(await accountOf('moved')).toBeNull();
  // The source keeps its own name but takes the location from the backup, and its status is an
  // error until it is imported again.
  expect(await store.sources.get('moved')).toMatchObject({
    name: 'moved',
    displayLocation: 'other',
    status: 'error',
  });
});

test.each(['fails', 'dies'] as const)(
  'a restore that %s at any step leaves a copied phone its sources, and can be done again',
  async (mishap) => {
    const { preview } = await exported();
    const { device, sourceIds } = await copiedDevice(preview);
    const before = await contentOf(device);
    const restore = () => backupOf(device).restore(preview);
    // A failing restore rejects, which is expected here and would otherwise end the loop. A death
    // is left to `suffer`.
    const attempt = mishap === 'fails' ? () => restore().catch(() => {}) : restore;
    // Each round puts the mishap one step later. The loop ends with the first attempt that meets
    // none, so that one has completed.
    for (let step = 0; await device.suffer(mishap, step, attempt); step++) {
      // Only a failure can be undone on the spot. After a death some secrets may already be
      // written, so just the list of sources is checked.
      if (mishap === 'fails') expect(await contentOf(device)).toEqual(before);
      expect((await device.services.store.sources.list()).map(({ id }) => id)).toEqual(sourceIds);
      // Secrets that the attempt left are removed, so the next round starts again from a copy
      // without accounts.
      for (const id of sourceIds) await device.secrets.delete(secretKeyFor(id));
    }
    // These accounts come from the last attempt, the one that ran to its end.
    for (const id of sourceIds) expect(await readSourceSecret(device.secrets, id)).not.toBeNull();
  },
);

test('a film begun again since the backup that holds it as seen is still offered', async () => {
  const { preview, progress } = await exported();
  const device = await newDevice();
  const { store, importer, vod } = device.services;
  const { createdAt } = preview.payload;
  // The progress is one millisecond later than the backup, which lists the same film as seen. The
  // later act has to win.
  await store.history.saveProgress({ ...progress, positionMs: 60_000, updatedAt: createdAt + 1 });
  for (const id of (await backupOf(device).restore(preview)).newSourceIds) await importer.resync(id);
  expect(await vod.continueWatching()).toMatchObject([{ movie: { id: progress.itemId } }]);
});

test('marks find a film whose year has appeared since the backup', async () => {
  const device = await newDevice();
  const { favorites, kv, library, seen, sources, vod, watchMonths } = device.services.store;
  await sources.insert(newSource('a'));
  // An import is played in two parts: the entry is filed under the new key, then the film is
  // written while the former key is given as gone. The entry id stays `film`, which links the old
  // film to the new one.
  async function refresh(title: string, goneKeys: string[], now: number): Promise<string> {
    const canonicalKey = `mv:${title}`;
    await library.syncEntries(
      'a',
      [entryRow('film', { kind: 'movie', canonicalKey, rawName: 'Amélie' })],
      now,
    );
    await vod.apply('movie', [vodRow(movieId(title), { canonicalKey })], goneKeys, now);
    return movieId(title);
  }
  const formerId = await refresh('amelie', [], 0);
  await favorites.add('movie', formerId, 1);
  await kv.set('watchlist', [formerId]);
  await seen.add([formerId], 1);
  await watchMonths.add([watched('2026-01', 'movie', formerId, 1, 2)]);
  const { bytes } = await backupOf(device).exportConfig(PASSPHRASE);

  // The film's key changes from `mv:amelie` to `mv:amelie:2001`, and its id with it. The backup
  // knows only the former.
  const id = await refresh('amelie:2001', ['mv:amelie'], 1);
  // The marks are cleared from the new id, so those found at the end can only come from the
  // restore.
  await favorites.remove('movie', id);
  await kv.set('watchlist', []);
  await seen.remove([id]);
  await backupOf(device).restore(await backupOf(device).previewImport(bytes, PASSPHRASE));
  expect(await favorites.has('movie', id)).toBe(true);
  expect([await kv.get('watchlist'), await seen.ids()]).toEqual([[id], [id]]);
  // The month was not cleared. The restored total has to land on the new id and merge with it: one
  // row with 1 play, not two rows or 2 plays.
  expect(await watchMonths.between('2026-01', '2026-01')).toEqual([watched('2026-01', 'movie', id, 1, 2)]);
});

test.each([
  ['move to the new provider’s film, once the old account has failed', false, 'mv:dune'],
  ['wait for the film’s own source', true, 'mv:dune:2021'],
])('the marks of a film that a restored library lacks %s', async (_, isAlive, key) => {
  const provider = await startStandIns({ entries: 1 });
  onTestFinished(() => provider.close());
  // The title is part of the address, so each film has its own playlist and one can be broken
  // without the other.
  const serve = (name: string) =>
    provider.serve(`/${encodeURIComponent(name)}.m3u`, playlistOf([{ name, path: 'movie/1.mkv' }]));
  const former = await newDevice();
  for (const name of ['Dune', 'Dune (2021)'])
    await former.services.importer.addSource({ type: 'm3u-url', url: serve(name) });
  // The mark is on the dated film, which only the second playlist offers.
  const marked = itemIdOf('mv:dune:2021');
  await former.services.store.favorites.add('movie', marked, 1);
  await former.services.store.seen.add([marked], 1);
  await former.services.store.kv.set('watchlist', [marked]);
  const { bytes } = await backupOf(former).exportConfig(PASSPHRASE);

  const device = await newDevice();
  const { importer, store } = device.services;
  const { newSourceIds } = await backupOf(device).restore(
    await backupOf(device).previewImport(bytes, PASSPHRASE),
  );
  // Serving an empty text makes the import of the old account's playlist fail, while the other
  // still works.
  if (!isAlive) provider.serve(`/${encodeURIComponent('Dune (2021)')}.m3u`, '');
  // The failed import must not end the test, as that failure is what lets the marks move to the
  // film without a year.
  for (const id of newSourceIds) await importer.resync(id).catch(() => {});

  const id = itemIdOf(key);
  expect(await store.favorites.list('movie')).toMatchObject([{ itemId: id }]);
  // The three kinds of mark have to end on the same id, and each only once.
  expect([await store.kv.get('watchlist'), await store.seen.ids()]).toEqual([[id], [id]]);
});

test('a file that cannot be opened gives its sentence, and changes nothing', async () => {
  const { bytes } = await exported();
  const device = await newDevice();
  const before = await contentOf(device);
  const damaged = 'Phrase de passe incorrecte, ou fichier endommagé. Rien n’a été modifié.';
  const foreign = 'Ce fichier n’est pas une sauvegarde Ivro. Rien n’a été modifié.';
  // Byte 200 lies past the 38-byte header, so flipping it damages the encrypted part. Dropping the
  // last byte cuts the tag. A file of 53 bytes is one short of header and tag, and a logN of 30
  // exceeds the memory limit, so both are refused before decryption.
  const cases = [
    [bytes, 'une autre phrase', damaged],
    [bytes.map((byte, index) => (index === 200 ? byte ^ 1 : byte)), PASSPHRASE, damaged],
    [bytes.subarray(0, -1), PASSPHRASE, damaged],
    [bytes.subarray(0, 53), PASSPHRASE, foreign],
    [bytes.with(7, 30), PASSPHRASE, foreign],
  ] as const;
  for (const [file, passphrase, sentence] of cases) {
    await expect(backupOf(device).previewImport(file, passphrase)).rejects.toThrow(sentence);
  }
  // None of the five attempts may leave a trace in the tables or the secrets.
  expect(await contentOf(device)).toEqual(before);
});

test('what the device already has stays, unless the backup is later', async () => {
  const { preview, channel, movie, series, progress } = await exported();
  const device = await newDevice();
  const { store, adult } = device.services;
  // The source takes a priority of its own, and those from the backup must be listed after it.
  await store.sources.insert(newSource('own', { priority: 4 }));
  await store.variants.setOverride(channel.id, 'own:1');
  // This view is one unit older than the one in the backup, which is at 100, so the backup's
  // replaces it.
  await store.history.record({ itemType: 'live', itemId: channel.id, variantId: 'own:1', watchedAt: 99 });
  // At 101 this progress is later than the backup's, so position 77 stays.
  await store.history.saveProgress({ ...progress, positionMs: 77, updatedAt: 101 });
  // One film is in both lists and must appear once. The entry that only the device has comes after
  // those of the backup.
  await store.kv.set('watchlist', ['mv_own', movie.id]);
  // Two interests exist on both sides under the same names. The device keeps its own versions, and
  // only `jazz` is added.
  const ownEnvies = [
    interest('voile', { terms: ['regate'], createdAt: 4 }),
    interest('minuit', { createdAt: 5 }),
  ];
  for (const envie of ownEnvies) await store.interests.upsert(envie);
  // The device has a room but no player. That is enough to keep its side whole: the backup's
  // identity is not mixed in.
  await store.kv.set('picks.rooms', [ROOM]);
  await adult.setPin('9999');

  expect(await backupOf(device).restore(preview)).toMatchObject({ adultPin: 'kept', picks: 'kept' });
  expect((await store.sources.list()).map(({ name }) => name)).toEqual(['own', 'Abonnement', 'Liste']);
  expect(await store.variants.override(channel.id)).toBe('own:1');
  expect(await store.history.recent('live')).toMatchObject([{ watchedAt: 100 }]);
  expect(await store.history.inProgress()).toMatchObject([{ positionMs: 77 }]);
  expect(await store.kv.get('watchlist')).toEqual([series.id, movie.id, 'mv_own']);
  expect(await store.interests.list()).toEqual([ENVIES[2], ...ownEnvies]);
  expect(await store.kv.get('picks.identity')).toBeNull();

  const replace = (currentPin: string) =>
    backupOf(device).restore(preview, { replaceAdultPin: { currentPin } });
  // The backup's own PIN does not authorize the change; the one in force on this device does.
  await expect(replace('1234')).rejects.toMatchObject({ code: 'pin-wrong' });
  expect((await replace('9999')).adultPin).toBe('replaced');
  // After the replacement, the code from the backup is the one that opens.
  expect(await adult.check('1234')).toBe('ok');
});

test('a restore that fails at any step changes nothing', async () => {
  const { preview } = await exported();
  const device = await newDevice();
  // With a PIN to replace, the failures also strike the steps that change it.
  await device.services.adult.setPin('9999');
  const before = await contentOf(device);
  const failures: unknown[] = [];
  // The message is collected instead of thrown, and each failed attempt adds one, so the index in
  // `failures` equals the step.
  const restore = () =>
    backupOf(device)
      .restore(preview, { replaceAdultPin: { currentPin: '9999' } })
      .catch(({ message }) => failures.push(message));

  for (let step = 0; await device.suffer('fails', step, restore); step++) {
    expect(failures[step]).toBe('La restauration a échoué. Rien n’a été modifié.');
    // Each failure has to be undone in full, which also lets the next round use the same device.
    expect(await contentOf(device)).toEqual(before);
  }
  // A loop that ended early would pass without testing much, so a minimum number of failing steps
  // is required.
  expect(failures.length).toBeGreaterThan(15);
  // The attempt that ended the loop met no failure and restored both sources.
  expect(await device.services.store.sources.list()).toHaveLength(2);
});

test('after a kill at any step, no source lacks its credentials and the restore can be done again', async () => {
  const { preview } = await exported();
  const survivorCounts = new Set<number>();
  // Each round takes a fresh device, because a death can leave part of the restore behind and
  // would change the next round.
  for (let step = 0, hasDied = true; hasDied; step++) {
    const device = await newDevice();
    hasDied = await device.suffer('dies', step, () => backupOf(device).restore(preview));
    const { store } = device.services;
    const sources = await store.sources.list();
    survivorCounts.add(sources.length);
    // A source in the table must have its secret at whatever moment the restore stops, or it could
    // never be imported.
    for (const { id } of sources) expect(await readSourceSecret(device.secrets, id)).not.toBeNull();

    // Restoring over what the death left has to complete the work without doubling a source or a
    // favorite.
    await backupOf(device).restore(preview);
    expect(await store.sources.list()).toHaveLength(2);
    expect(await store.favorites.list('live')).toHaveLength(1);
  }
  // A set keeps the order of insertion. The three counts show that deaths struck before the first
  // source, between the two and after both.
  expect([...survivorCounts]).toEqual([0, 1, 2]);
});

test('an export needs eight characters, and only carries a PIN that exists and is asked for', async () => {
  const device = await newDevice();
  const { adult } = device.services;
  const hasPin = async (includeAdultPin: boolean) =>
    (await backupOf(device).exportConfig(PASSPHRASE, undefined, { includeAdultPin })).summary.adultPin;
  // Seven characters are one below the minimum.
  await expect(backupOf(device).exportConfig('1234567')).rejects.toMatchObject({ code: 'passphrase-short' });
  // This stores adult settings without any PIN, so asking for one in the export still finds none.
  await adult.setTimeoutMin(5);
  expect(await hasPin(true)).toBe(false);
  await adult.setPin('1234');
  // Once a PIN exists, it is carried only when the option asks for it.
  expect([await hasPin(true), await hasPin(false)]).toEqual([true, false]);
});
