/*
 * Plays out syncs between whole devices that share one test cloud, each with its own store and
 * secrets. A test changes one store, lets the devices run in turn, and reads the stores again, so
 * it checks what a user would find there. The order of the runs is part of each scenario: a change
 * must be sent before another device can receive it, and a further run shows whether anything
 * bounces back. Faults are set on the cloud or the device, and duringCall slips an action into a
 * run that is under way.
 */
import { fileDraft, playlistOf } from '@test/support/library';
import { channelRow, entryRow, newSource, vodRow } from '@test/support/store-rows';
import {
  channelId,
  interest,
  movieId,
  SYNC_PHRASE,
  SyncDevice,
  seriesId,
  startSyncCloud,
} from '@test/support/sync-device';
import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { episodeId, HOUR_MS, itemIdOf, MINUTE_MS, parseJson } from '@/core/base';
import { toUtf8 } from './crypto/bytes';
import { editWatchlist, readWatchlist } from './items/watchlist';
import { SyncLocalStore } from './local/sync-local-store';
import { SYNC_SECRET_KEY } from './membership';
import { parseSpace, sealSyncBlob } from './space/sync-space';

async function twoDevices() {
  const cloud = await startSyncCloud();
  const a = await SyncDevice.joined(cloud, 'Salon');
  const b = await SyncDevice.joined(cloud, 'Cuisine');
  // The devices run strictly one after another, with a second between them on the cloud's clock. A
  // run that fails ends the test here, so tests that expect a failure call run themselves.
  const runInTurn = async (...devices: SyncDevice[]) => {
    for (const device of devices) {
      cloud.advance(1000);
      expect(await device.run()).toEqual({ ok: true });
    }
  };
  /** Puts documents in the mailbox, as another version of the app might. */
  const deposit = async (...docs: object[]) => {
    // The document must be sealed with the key and id of the space that the devices joined, or
    // they couldn't open it.
    const space = parseSpace(await a.secrets.get(SYNC_SECRET_KEY));
    if (!space) throw new Error('No space');
    for (const doc of docs) {
      // The document is spread last, so it can replace any of these fields, as one test does with
      // the version.
      const text = JSON.stringify({ v: 1, device: { id: 'x', name: 'Autre' }, at: 1, ...doc });
      const body = JSON.stringify({ space: space.spaceId, blob: await sealSyncBlob(toUtf8(text), space) });
      await fetch(`${cloud.url}/v1/sync/push`, {
        method: 'POST',
        body,
        headers: { 'x-ivro-key': cloud.key },
      });
    }
  };
  return { cloud, mailbox: cloud.subjects.mailbox, a, b, runInTurn, deposit };
}

describe('a run', () => {
  test('tells what it applied, and which devices it has heard of', async () => {
    const { a, b, runInTurn } = await twoDevices();
    const applied = vi.fn();
    b.sync.onApplied(applied);
    // Once the spaces are collapsed the name has 54 characters, of which 40 remain: 9 for "Le
    // grand " with its space, 30 for six times "salon", and one s.
    await a.sync.setDeviceName(`  Le   grand ${'salon'.repeat(9)}`);
    // Both preferences change here, but only haptics may travel: the other device must go on
    // hiding adult titles.
    await a.store.kv.updatePreferences({ haptics: false, hideAdult: false });
    // A position for a film that the other library lacks is planned at every run, but written once.
    await b.store.vod.apply('movie', [], ['mv:amelie'], 0);
    const progress = {
      itemType: 'movie',
      itemId: movieId('amelie'),
      positionMs: 5,
      durationMs: null,
      updatedAt: 9,
    } as const;
    await a.store.history.saveProgress(progress);
    // The second run of the receiver finds the same position still without a film, and must not
    // report it as a change again.
    await runInTurn(a, b, b);

    expect(applied.mock.calls).toEqual([[{ changed: true, prefsChanged: true }]]);
    expect(await b.store.history.progress('movie', movieId('amelie'))).toEqual(progress);
    expect(await b.store.kv.preferences()).toMatchObject({ haptics: false, hideAdult: true });
    expect(b.sync.status()).toMatchObject({
      phase: 'idle',
      usage: { blobs: 2 },
      devices: [
        { name: 'Cuisine', self: true },
        { name: `Le grand ${'salon'.repeat(6)}s`, self: false },
      ],
    });
  });

  test('keeps the position of whoever went on with a film, though the other device has a fast clock', async () => {
    const { cloud, a, runInTurn } = await twoDevices();
    // This device stamps its changes an hour later than the other one does.
    const fast = await SyncDevice.joined(cloud, 'Train', () => cloud.now() + HOUR_MS);
    const watchTo = ({ services }: SyncDevice, minute: number) =>
      services.vod.saveProgress('movie', movieId('amelie'), minute * MINUTE_MS, 2 * HOUR_MS);
    await watchTo(fast, 20);
    await runInTurn(fast, a);
    // Merging prefers the later time, so if this viewing had only the right clock's time, the 20
    // minutes stamped an hour ahead would win over the 50.
    await watchTo(a, 50);
    await runInTurn(a, fast);
    for (const { store } of [a, fast])
      expect(await store.history.progress('movie', movieId('amelie'))).toMatchObject({
        positionMs: 50 * MINUTE_MS,
      });
  });

  // Each row gives the fault, the phase and message shown, and the wait passed to the scheduler. A
  // page that isn't the service's counts as offline even with status 200, so it is neither taken
  // for a success nor blamed on the service.
  test.each([
    ['401', 'error', 'La clé du service Ivro est refusée.', 30 * MINUTE_MS],
    ['429', 'quota', 'Limite du jour atteinte. La synchronisation reprendra demain.', 120_000],
    ['html', 'offline', 'Hors connexion. Ivro réessaiera tout seul.', undefined],
    [{ status: 404, json: {} }, 'error', 'Le service a répondu de façon inattendue.', undefined],
    [
      { status: 413, json: { error: 'space_full' } },
      'error',
      'L’espace de synchronisation est plein.',
      HOUR_MS,
    ],
    [
      { status: 200, json: 'Connectez-vous' },
      'offline',
      'Hors connexion. Ivro réessaiera tout seul.',
      undefined,
    ],
  ] as const)(
    'keeps its changes for later when the push gets %j',
    async (fault, phase, message, retryAfterMs) => {
      const { cloud, a, b, runInTurn } = await twoDevices();
      await a.like('amelie');
      cloud.misbehave('/v1/sync/push', fault);
      expect(await a.run()).toEqual({ ok: false, retryAfterMs });
      expect(a.sync.status()).toMatchObject({ phase, message });

      cloud.behave();
      // Nothing is liked again here: the change has to outlive the failed run and go out with the
      // first push that works.
      await runInTurn(a, b);
      expect(a.sync.status()).toMatchObject({ phase: 'idle', message: null });
      expect(await b.liked()).toEqual(['amelie']);
    },
  );

  test.each(['fails', 'dies'] as const)(
    'that %s at any step removes nothing from any device',
    async (mishap) => {
      const { mailbox, a, b, runInTurn } = await twoDevices();
      // With one blob to a page, the receiver needs several calls to catch up, which gives the
      // mishap more places to strike.
      mailbox.blobsPerPage = 1;
      let hasSuffered = true;
      // Each round moves the mishap one step further into the run. The loop ends with the first
      // run that finishes before its step comes.
      for (let step = 0; hasSuffered; step++) {
        // Two runs put the two changes in separate blobs, so the receiver can be interrupted
        // between the older and the newer.
        for (const label of ['first', 'second']) {
          await a.store.interests.upsert(interest(`${label} ${step}`));
          await a.store.kv.updatePreferences({ preferredLanguages: [`${label} ${step}`] });
          await runInTurn(a);
        }
        // The interrupted device also has a change of its own to send, which must not be lost
        // either.
        await b.store.interests.upsert(interest(`own ${step}`));
        hasSuffered = await b.suffer(mishap, step, () => b.run());
        await runInTurn(b, a, b);
        for (const { store } of [a, b]) {
          // Each round adds three interests: two from the first device and one from the second.
          // After step 2 there must be nine, on both.
          expect(await store.interests.list()).toHaveLength(3 * (step + 1));
          // The older value from the first blob must not survive, nor may the interrupted device
          // send back the value it had before.
          expect((await store.kv.preferences()).preferredLanguages).toEqual([`second ${step}`]);
        }
      }
    },
  );

  test('keeps a favourite channel that got another id on one device only, until the user removes it', async () => {
    const { a, b, runInTurn } = await twoDevices();
    const { favorites, library, sources } = a.store;
    const isLiked = () => b.store.favorites.has('live', channelId('amelie'));
    await sources.insert(newSource('a'));
    await library.syncEntries('a', [entryRow('amelie')], 0);
    await favorites.add('live', channelId('amelie'), 1);
    await runInTurn(a, b);

    // The same entry now has a key with a country, so the channel changes its id here, while the
    // other device still knows the former one.
    await library.syncEntries('a', [entryRow('amelie', { canonicalKey: 'ch:fr:amelie' })], 1);
    const newId = channelId('fr:amelie');
    await library.applyChannels([channelRow(newId, { canonicalKey: 'ch:fr:amelie' })], ['ch:amelie'], 1);
    await runInTurn(a, b, a);
    // Each device has the favourite under its own id: the change of id was not sent as a removal.
    expect([await favorites.has('live', newId), await isLiked()]).toEqual([true, true]);
    // Another source may still have it under its former id.
    await library.applyChannels([channelRow(channelId('amelie'), { canonicalKey: 'ch:amelie' })], [], 2);
    // The former id is back in the library without being a favourite there, which must not be read
    // as the user having removed it.
    await runInTurn(a, b);
    expect(await isLiked()).toBe(true);

    // The removal is made under the new id, but has to reach the device that only knows the former
    // one.
    await favorites.remove('live', newId);
    await runInTurn(a, b);
    expect(await isLiked()).toBe(false);
  });

  test.each([
    ['film', 'year', 'movie', 'mv:solaris:1972', 'Solaris (1972)', 'Solaris'],
    ['channel', 'country', 'live', 'ch:fr:zouk', 'FR: Zouk', 'Zouk'],
  ] as const)(
    'keeps a favourite %s whose %s goes, and comes back on one version only',
    async (_, __, type, key, fullName, bareName) => {
      const { a, b, runInTurn } = await twoDevices();
      const { importer, store } = a.services;
      // Each name gets a path of its own, so two equal names make two versions of one title.
      const linesOf = (...names: string[]) =>
        names.map((name, place) => ({ name, path: `${type}/${place}${type === 'movie' ? '.mkv' : '.ts'}` }));
      const { sourceId } = await importer.addSource(fileDraft(linesOf(fullName, fullName)));
      const refresh = (...names: string[]) =>
        importer.refreshFile(sourceId, async () => playlistOf(linesOf(...names)));
      await store.favorites.add(type, itemIdOf(key), 1);
      await runInTurn(a, b);

      // First both versions lose the year or country, then only one gets it back. What was one
      // title is now two, and the favourite could end up on either, on both or on neither.
      await refresh(bareName, bareName);
      await refresh(bareName, fullName);
      await runInTurn(a, b, a);

      // The list must hold one entry here, while the other device, whose library never changed,
      // keeps the original id.
      expect(await store.favorites.list(type)).toHaveLength(1);
      expect(await b.store.favorites.has(type, itemIdOf(key))).toBe(true);
    },
  );

  test('keeps a favourite film that lost its year here and got it back with a new provider, and brings new ones', async () => {
    const { a, b, runInTurn } = await twoDevices();
    const id = itemIdOf('mv:dune:2021');
    const linesOf = (...names: string[]) => names.map((name) => ({ name, path: 'movie/1.mkv' }));
    const { importer, store } = b.services;
    await a.services.importer.addSource(fileDraft(linesOf('Dune (2021)')));
    const { sourceId } = await importer.addSource(fileDraft(linesOf('Dune (2021)')));
    await a.store.favorites.add('movie', id, 1);
    await runInTurn(a, b);

    // The film loses its year and then its whole source, so this library no longer tells which
    // film the favourite meant.
    await importer.refreshFile(sourceId, async () => playlistOf(linesOf('Dune')));
    await importer.removeSource(sourceId);
    // Either of the two may be the one without a year.
    await importer.addSource(
      fileDraft([...linesOf('Dune (2021)'), { name: 'Dune (1984)', path: 'movie/2.mkv' }]),
    );
    // This device runs first, so a removal wrongly drawn from its changed library would reach the
    // other one at once.
    await runInTurn(b, a);
    expect(await a.store.favorites.has('movie', id)).toBe(true);

    // The first pass removes the favourite and the second adds it again, with a run of both after
    // each. The new addition must arrive although this library has two films called Dune.
    for (let toggles = 0; toggles < 2; toggles++) {
      await a.store.favorites.toggle('movie', id, a.now());
      await runInTurn(a, b);
    }
    expect(await store.favorites.has('movie', id)).toBe(true);
  });

  test('with nothing to do compares nothing, but notices what is done while it waits', async () => {
    const { a, b, runInTurn } = await twoDevices();
    await a.like('cyrano');
    // Two rounds let both devices settle, so that nothing is left to send or apply when the spy is
    // set.
    await runInTurn(a, b, a, b);
    // The spy sits on the prototype because the devices make their own instances. It is removed
    // even when an assertion fails.
    const snapshot = vi.spyOn(SyncLocalStore.prototype, 'snapshot');
    onTestFinished(() => snapshot.mockRestore());
    const beganAt = a.now();
    await runInTurn(a, b);
    expect(snapshot).not.toHaveBeenCalled();
    // Comparing nothing still counts as a sync, and the time shown to the user moves on.
    expect(a.sync.status().lastSyncAt).toBeGreaterThan(beganAt);

    // The like comes while the run waits for the service, after it could have decided that nothing
    // had changed. One run of each device must be enough to deliver it.
    a.duringCall = () => a.like('amelie');
    await runInTurn(a);
    a.duringCall = null;
    await runInTurn(b);
    expect(await b.liked()).toEqual(['amelie', 'cyrano']);
  });

  test('brings what another device did with a film under its former id, and takes away what it took back', async () => {
    const { a, b, runInTurn } = await twoDevices();
    const { favorites, history, kv, library, sources, vod } = a.store;
    const film = (canonicalKey: string) =>
      entryRow('film', { kind: 'movie', canonicalKey, rawName: 'Amélie' });
    const formerId = movieId('amelie');
    const newId = movieId('amelie:2001');
    await sources.insert(newSource('a'));
    await library.syncEntries('a', [film('mv:amelie')], 0);
    await a.like('amelie');
    await editWatchlist(kv, [formerId]);
    await runInTurn(a, b);

    // The film gains a year, and so a new id, on this device only. From here on, one title goes by
    // two ids.
    await library.syncEntries('a', [film('mv:amelie:2001')], 1);
    await vod.apply('movie', [vodRow(newId, { canonicalKey: 'mv:amelie:2001' })], ['mv:amelie'], 1);
    const progress = {
      itemType: 'movie',
      positionMs: 600_000,
      durationMs: null,
      updatedAt: b.now(),
    } as const;
    // The other device saves its position under the only id it knows; it is expected below under
    // the new one.
    await b.store.history.saveProgress({ ...progress, itemId: formerId });
    await runInTurn(a, b, a);
    // The change of id must not look like a removal to the device that kept the former id.
    expect(await b.liked()).toEqual(['amelie']);
    expect(await readWatchlist(b.store.kv)).toContain(formerId);
    expect(await history.progress('movie', newId)).toMatchObject(progress);

    await b.store.favorites.remove('movie', formerId);
    await editWatchlist(b.store.kv, [], [formerId]);
    await runInTurn(b, a);
    // A removal made under the former id clears the favourite and the watchlist entry, which this
    // device holds under the new id.
    expect([await favorites.has('movie', newId), await readWatchlist(kv)]).toEqual([false, []]);
  });

  test('is shared by those who ask during it, and does nothing while paused', async () => {
    const { cloud, a } = await twoDevices();
    const before = cloud.requests.length;
    // Both calls come before the first run has ended, so they share it.
    await Promise.all([a.run(), a.run()]);
    a.duringCall = () => a.sync.setEnabled(false);
    await a.run();
    expect(a.sync.status()).toMatchObject({ enabled: false, joined: true, phase: 'off' });
    expect(await a.run()).toEqual({ ok: true });
    // Four calls to run make two requests: one for the shared run and one for the run that is
    // paused midway. The last makes none.
    expect(cloud.requests.length - before).toBe(2);
  });

  test('compacts a mailbox of 100 blobs into one that a new device can start from', async () => {
    const { cloud, a, runInTurn, deposit } = await twoDevices();
    await a.like('cyrano');
    // With these 97, the mailbox reaches 99 after the run, one short of the number at which it is
    // compacted.
    await deposit(...Array(97).fill({}));
    await runInTurn(a);
    expect(a.sync.status().usage?.blobs).toBe(99);
    await deposit({});
    await runInTurn(a);
    expect(a.sync.status().usage?.blobs).toBe(1);
    // The favourite came in one of the blobs that were replaced, so a newcomer can only get it
    // from the compacted one.
    expect(await (await SyncDevice.joined(cloud, 'Train')).liked()).toEqual(['cyrano']);
  });

  test('skips what it cannot take, and does not remove it for the others', async () => {
    const { cloud, a, runInTurn, deposit } = await twoDevices();
    const added = { add: 5, del: 0 };
    const episode = '["series-episode","sr:cyrano",1,2]';
    // The stamp is later than the local ones, so a preference that stays unchanged was refused for
    // its content and not for its age.
    const at = cloud.now() + 1;
    // The first document has a version that this app doesn't read, and is skipped whole. The
    // second is read, but holds an episode as a favourite, an interest that isn't taken, a text
    // where haptics needs a boolean, and hideAdult, which isn't taken from others.
    await deposit(
      { v: 2, state: { favorites: { '["movie","mv:amelie"]': added } } },
      {
        state: {
          favorites: { [episode]: added },
          interests: { 'person:x': { ...added, value: { kind: 'person', label: 'x' } } },
          prefs: {
            haptics: { value: 'true', at },
            hideAdult: { value: false, at },
            matchNight: { value: false, at },
          },
        },
      },
    );
    // The second run matters: it compares the store with what was received, and must not take the
    // missing entries for removals.
    await runInTurn(a, a);

    expect(await a.liked()).toEqual([]);
    expect(await a.store.interests.list()).toEqual([]);
    expect(await a.store.kv.preferences()).toMatchObject({
      haptics: true,
      hideAdult: true,
      matchNight: false,
    });
    // The entries remain in the replica with del at 0, so they still stand for devices that can
    // use them.
    expect(await a.store.kv.get('sync.replica')).toMatchObject({
      favorites: { [episode]: added },
      interests: { 'person:x': added },
    });
  });
});

describe('the first sync', () => {
  test.each([
    ['an answer that is no page', 'html', 0],
    ['more pages than a run reads', null, 25],
  ] as const)('takes the preferences of the space, despite %s', async (_, fault, blobsBefore) => {
    const { cloud, mailbox, a, runInTurn, deposit } = await twoDevices();
    // Emptying the mailbox lets the blobs deposited next come before the preference, so a run that
    // stops early hasn't reached it yet.
    mailbox.spaces.clear();
    mailbox.blobsPerPage = 1;
    await deposit(...Array(blobsBefore).fill({}));
    await a.store.kv.updatePreferences({ preferredLanguages: ['ar'] });
    await runInTurn(a, a);

    if (fault) cloud.misbehave('/v1/sync/pull', fault, 1);
    // The newcomer starts with default languages. If it sent them before it had read the whole
    // mailbox, they would be newer than "ar" and replace it everywhere, which is why both devices
    // are checked.
    const late = await SyncDevice.joined(cloud, 'Train');
    await runInTurn(late, a);
    for (const { store } of [a, late])
      expect((await store.kv.preferences()).preferredLanguages).toEqual(['ar']);
  });

  test('does not undo a preference changed after a push that failed', async () => {
    const cloud = await startSyncCloud();
    cloud.misbehave('/v1/sync/push', '500', 1);
    const device = await SyncDevice.joined(cloud, 'Salon');
    // The change comes while the values from the failed push still wait to be sent. The next run
    // must not put those back.
    await device.store.kv.updatePreferences({ haptics: false });
    await device.run();
    expect((await device.store.kv.preferences()).haptics).toBe(false);
  });
});

describe('what stays on a device', () => {
  test('is whatever is adult or unknown to its library, without counting as a removal', async () => {
    const { a, b, runInTurn } = await twoDevices();
    await a.like('amelie');
    await editWatchlist(a.store.kv, [seriesId('cyrano')]);
    await runInTurn(a, b);
    // Both titles leave this library while they are still marked. The other device must keep its
    // marks, since the user removed nothing.
    await a.store.vod.apply('movie', [], ['mv:amelie'], 0);
    await a.store.vod.apply('series', [], ['sr:cyrano'], 0);
    await a.like('nuit');
    await editWatchlist(a.store.kv, [seriesId('nuit')]);
    await a.store.interests.upsert(interest('nuit', { adult: true }));
    for (const itemId of [episodeId(seriesId('nuit'), 1, 1), 'replay:1']) {
      await a.store.history.record({ itemType: 'series-episode', itemId, variantId: null, watchedAt: 5 });
    }
    await runInTurn(a, b, a);

    expect([await a.liked(), await b.liked()]).toEqual([['amelie', 'nuit'], ['amelie']]);
    expect(await readWatchlist(b.store.kv)).toEqual([seriesId('cyrano')]);
    // The lists alone wouldn't show an entry that was received but couldn't be applied, so the
    // replica is searched as well.
    expect(JSON.stringify(await b.store.kv.get('sync.replica'))).not.toMatch(/nuit|replay/);
  });

  test('is a title marked again while its library lacks it, until it can be sent', async () => {
    const { a, b, runInTurn } = await twoDevices();
    // Marks the film in both places, since favourites and the watchlist must behave alike.
    const mark = () => Promise.all([a.like('amelie'), editWatchlist(a.store.kv, [movieId('amelie')])]);
    const marksOf = async (device: SyncDevice) => [
      await device.liked(),
      await readWatchlist(device.store.kv),
    ];
    await mark();
    await runInTurn(a, b);
    await a.store.vod.apply('movie', [], ['mv:amelie'], 0);
    await b.store.favorites.toggle('movie', movieId('amelie'), b.now());
    await editWatchlist(b.store.kv, [], [movieId('amelie')]);
    await runInTurn(b, a);
    // The removal takes effect even though this library no longer has the film.
    expect(await marksOf(a)).toEqual([[], []]);

    // As a restore does, before its sources are imported.
    await mark();
    // The new marks can't be sent yet, and the removal received earlier must not take them away
    // again.
    await runInTurn(a);
    await a.store.vod.apply('movie', [vodRow(movieId('amelie'), { canonicalKey: 'mv:amelie' })], [], 0);
    await runInTurn(a, b);
    for (const device of [a, b]) expect(await marksOf(device)).toEqual([['amelie'], [movieId('amelie')]]);
  });

  test('is an adult envie, which neither takes nor removes the ordinary one of the same id', async () => {
    const { a, b, runInTurn } = await twoDevices();
    // The terms tell this interest apart from the ordinary one, so a mix-up shows even though the
    // ids are equal.
    const adult = interest('charme', { adult: true, terms: ['x'] });
    await a.store.interests.upsert(adult);
    await b.store.interests.upsert(interest('charme'));
    // The first device runs twice: once to receive the ordinary interest, which it can't store
    // beside its own, and once more to show that its absence isn't sent as a removal.
    await runInTurn(b, a, a, b);
    expect([await a.store.interests.list(), await b.store.interests.list()]).toEqual([
      [adult],
      [interest('charme')],
    ]);

    // Removing the adult one must not be taken for a removal of the ordinary one with the same id.
    await a.store.interests.remove(adult.id);
    await runInTurn(a, b);
    expect(await b.store.interests.list()).toEqual([interest('charme')]);
  });

  test('is the clearing of its history, even of what a device with a fast clock watched', async () => {
    const { a, b, runInTurn } = await twoDevices();
    // Each viewing is stamped a minute ahead of the device's clock.
    const watch = (title: string) =>
      b.store.history.record({
        itemType: 'live',
        itemId: channelId(title),
        variantId: null,
        watchedAt: b.now() + MINUTE_MS,
      });
    await watch('amelie');
    await runInTurn(b, a);
    // The viewing bears a later time than the clearing, so comparing the two times alone would let
    // it return. The second pass clears again after a run has already dealt with the first.
    for (let clearings = 0; clearings < 2; clearings++) {
      await a.services.library.clearHistory();
      await runInTurn(a);
    }
    await watch('cyrano');
    await runInTurn(b, a);
    expect(await a.store.history.ids('live')).toEqual([channelId('cyrano')]);
    // The other device keeps both viewings: a clearing isn't passed on.
    expect(await b.store.history.ids('live')).toHaveLength(2);
  });
});

describe('the space', () => {
  test('is joined by a code however it is typed, and only a code is shown again', async () => {
    const { sync, secrets } = await SyncDevice.open(await startSyncCloud(), 'Salon');
    // The text has 12 characters as typed but only 10 once its spaces are collapsed, so it is too
    // short.
    expect(await sync.join('onze  signe ')).toEqual({
      ok: false,
      reason:
        'Saisissez le code à 24 caractères affiché sur votre autre appareil, ou une phrase d’au moins 12 caractères.',
    });
    // A refused secret must leave nothing behind.
    expect(secrets.size()).toBe(0);

    const code = sync.newPairingCode();
    // Six groups of four make 24 characters, none of them 0, 1, I, L or O.
    expect(code).toMatch(/^([2-9A-HJKMNP-Z]{4}-){5}[2-9A-HJKMNP-Z]{4}$/);
    await sync.join(` ${code.toLowerCase()}`);
    expect(await sync.pairingCode()).toBe(code);
    await sync.join(SYNC_PHRASE);
    // A passphrase isn't shown again, so there is no code to give.
    expect(await sync.pairingCode()).toBeNull();
  });

  test('is refused to a code that another device should share, but that none does', async () => {
    const cloud = await startSyncCloud();
    const [first, second] = [await SyncDevice.open(cloud, 'Salon'), await SyncDevice.open(cloud, 'Cuisine')];
    const code = first.sync.newPairingCode();
    await first.sync.join(code);
    const joinSecond = (text: string) => second.sync.join(text, { mustBeInUse: true });
    // The first device has joined but not yet run, so the mailbox holds nothing for this code.
    expect(await joinSecond(code)).toEqual({
      ok: false,
      reason: 'Aucun appareil n’utilise ce code. Vérifiez-le, ou ouvrez Ivro sur l’autre appareil.',
    });
    expect(second.secrets.size()).toBe(0);

    await first.run();
    expect(await joinSecond(code)).toEqual({ ok: true });
    // Nobody uses this phrase either, yet it is accepted: only a code is refused for being unused.
    expect(await joinSecond(SYNC_PHRASE)).toEqual({ ok: true });
    cloud.misbehave('/v1/sync/pull', '500');
    // While the service fails, nothing proves that the code is unused, so the user isn't turned
    // away.
    expect(await joinSecond(first.sync.newPairingCode())).toEqual({ ok: true });
  });

  test('keeps its records when joined again, and lends none to another, even during a run', async () => {
    const { a, runInTurn } = await twoDevices();
    // Doubled spaces give the same secret once it is normalized, so this is the same space and its
    // records stay.
    await a.sync.join(SYNC_PHRASE.replaceAll(' ', '  '));
    expect(a.sync.status().lastSyncAt).not.toBeNull();

    const joins: Promise<unknown>[] = [];
    a.duringCall = async () => {
      // The join is kept for later and not awaited: if it waits for the run to end, awaiting it
      // within that run would block both. The pause gives it time to begin.
      joins.push(a.sync.join('une tout autre phrase'));
      await new Promise((resolve) => setTimeout(resolve, 100));
    };
    await runInTurn(a);
    await Promise.all(joins);
    // The run began in the former space and ended after the join was asked for. Its records must
    // not be left for the new space.
    expect(await a.store.kv.get('sync.meta')).toBeNull();
    expect(parseJson(await a.secrets.get(SYNC_SECRET_KEY))).toMatchObject({
      secret: 'une tout autre phrase',
    });
  });

  test('goes on, whole, when the devices change to another service', async () => {
    const { cloud, a, b, runInTurn } = await twoDevices();
    await a.like('amelie');
    await runInTurn(a, b);
    const { endpoint } = await startSyncCloud();
    // The devices read the address from this getter, so from now on they all talk to the second,
    // empty service.
    vi.spyOn(cloud, 'endpoint', 'get').mockReturnValue(endpoint);
    await a.like('cyrano');
    await runInTurn(a, b);
    const late = await SyncDevice.joined(cloud, 'Train');
    // The first favourite had only been sent to the former service. A newcomer finds it here only
    // if the devices send everything again.
    for (const device of [b, late]) expect(await device.liked()).toEqual(['amelie', 'cyrano']);
  });

  test('erased by one device, keeps the preferences it began with when a newcomer brings the defaults', async () => {
    const cloud = await startSyncCloud();
    const a = await SyncDevice.open(cloud, 'Salon');
    await a.store.kv.updatePreferences({ haptics: false });
    await a.sync.join(SYNC_PHRASE);
    await a.run();
    // A third device erases the space, then a newcomer with default preferences starts it anew.
    // The first device, still joined, must not take those defaults for a choice of the user.
    await (await SyncDevice.joined(cloud, 'Train')).sync.deleteRemote();
    await SyncDevice.joined(cloud, 'Cuisine');
    await a.run();
    expect(await a.store.kv.preferences()).toMatchObject({ haptics: false });
  });

  test('erased by one device, isn’t refilled by another that comes from a version that named no service', async () => {
    const { cloud, a, b, runInTurn } = await twoDevices();
    await a.like('amelie');
    await runInTurn(a, b);
    await a.sync.deleteRemote();
    // Removes the service's name from the stored records, but leaves the cursor and the rest as
    // they were.
    await b.store.kv.update('sync.meta', (meta) => ({ ...(meta as object), service: undefined }));
    await b.like('cyrano');
    await runInTurn(b);
    // Only the favourite added after the erasure is in the mailbox. The device still has the
    // earlier one, but must not send it again.
    expect(await (await SyncDevice.joined(cloud, 'Train')).liked()).toEqual(['cyrano']);
  });

  test('is only left once the service has erased it, and no run brings it back', async () => {
    const { cloud, mailbox, a } = await twoDevices();
    const config = await a.store.kv.get('sync.config');
    cloud.misbehave('/v1/sync/delete', '500', 1);
    expect(await a.sync.deleteRemote()).toEqual({
      ok: false,
      reason: 'Hors connexion. Ivro réessaiera tout seul.',
    });
    // The service hasn't erased anything, so the device stays joined and the user can try again.
    expect((await a.sync.load()).joined).toBe(true);

    await a.like('amelie');
    // The erasure is asked for while a run with something to send is under way, and another run
    // follows it. Neither may leave a blob in the mailbox.
    const running = a.run();
    const erasing = a.sync.deleteRemote();
    await running;
    expect(await Promise.all([erasing, a.run()])).toEqual([{ ok: true }, { ok: true }]);
    expect(mailbox.spaces.size).toBe(0);
    expect(a.sync.status()).toMatchObject({ joined: false, phase: 'off', usage: null, devices: [] });
    // The replica, the outbox and the other records are gone. Only the settings remain, as they
    // were but switched off.
    expect([...(await a.store.kv.withPrefix('sync.'))]).toEqual([
      ['sync.config', { ...(config as object), enabled: false }],
    ]);
    // Leaving the space takes nothing from the user's own library.
    expect(await a.liked()).toEqual(['amelie']);
  });
});
