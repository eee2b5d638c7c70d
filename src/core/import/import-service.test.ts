import { Content, type Fault, type StandIns, startStandIns } from '@test/stand-ins';
import { fileDraft, openTestLibrary, panelDraft, playlistOf, type TestLibrary } from '@test/support/library';
import { openNodeSqlite } from '@test/support/node-sqlite';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { failureCopy, systemTimers, type TimeSlicer, toFailureKind } from '@/core/base';
import { readSourceSecret } from '@/core/device';
import { createFetchHttpClient } from '@/core/sources';
import { openStore } from '@/core/store';
import { storedSourceIdOf } from './import-errors';

let provider: StandIns;
/**
 * Tests may replace this with another library on the same store. `sourceOf` and `channelNames`
 * look it up at each call, so they then ask the new one.
 */
let app: TestLibrary;

beforeEach(async () => {
  // The playlist of these 100 entries has 20 live channels, 50 films and 30 episodes, the numbers
  // that later expectations rely on.
  provider = await startStandIns({ entries: 100 });
  app = await openTestLibrary();
});
// Only this provider is closed here. A test that starts a second one has to close it itself.
afterEach(() => provider.close());

/**
 * A function and not a constant, because the address exists only once `beforeEach` has started the
 * provider.
 */
const linkDraft = () => ({ type: 'm3u-url', url: provider.playlistUrl() }) as const;
const sourceOf = (id: string) => app.store.sources.get(id);
/** Those of a panel that doesn't say when it added them. */
const undatedFilms = (change = {}) =>
  new (class extends Content {
    /**
     * `change` is spread last, so its fields win over those of the usual film and over the zero
     * date.
     */
    override film(index: number) {
      return { ...super.film(index), addedAt: 0, ...change };
    }
  })(100);
/**
 * Keeps the order of the library, so comparisons with it check the order of the channels too.
 */
const channelNames = async () => (await app.library.liveChannels()).map(({ name }) => name);
/**
 * Both handlers go to one `then`, so the error that `unreachable` throws after an unexpected
 * success isn't handed to the second one. It fails the test and doesn't pass for the failure that
 * was awaited.
 */
const failureOf = (operation: Promise<unknown>) =>
  operation.then(
    () => expect.unreachable(),
    (error: unknown) => error,
  );

describe('adding and removing', () => {
  test('two sources give one TF1, with its versions and programmes, that outlives either source', async () => {
    const { importer, library, secrets } = app;
    const link = (path: `/${string}`, names: string[]) => provider.serve(path, playlistOf(names));
    const epgUrl = provider.guideUrl();
    const first = await importer.addSource({
      type: 'm3u-url',
      url: link('/a.m3u', ['FR: TF1 HD', 'FR: M6']),
      epgUrl,
    });
    // This name has no country prefix and another quality than "FR: TF1 HD", yet both must end up
    // as versions of one channel.
    const second = await importer.addSource({ type: 'm3u-url', url: link('/b.m3u', ['TF1 FHD']), epgUrl });

    expect(await channelNames()).toEqual(['TF1', 'M6']);
    expect(second.counts).toMatchObject({ live: 1, kept: 2, hidden: 0 });
    const [hit] = await library.search('tf 1');
    const tf1 = hit?.channel ?? expect.unreachable();
    // The next programme has to start exactly when the present one ends, which ties the two to the
    // same guide.
    expect(tf1).toMatchObject({ name: 'TF1', variantCount: 2, next: { start: tf1.now?.end } });
    const versions = async () => (await library.rankedVariants(tf1.id)).map(({ variant }) => variant.rawName);
    // Sorted, as the ranking of the versions isn't what this test is about.
    expect((await versions()).sort()).toEqual(['FR: TF1 HD', 'TF1 FHD']);

    // M6 came from this source alone and goes with it. TF1 keeps its id and falls from two
    // versions to one.
    await importer.removeSource(first.sourceId);

    expect(await channelNames()).toEqual(['TF1']);
    expect(await library.channel(tf1.id)).toMatchObject({ variantCount: 1 });
    expect(await versions()).toEqual(['TF1 FHD']);
    expect(await readSourceSecret(secrets, first.sourceId)).toBeNull();
  });

  test('removing the newer of two sources with the same guide leaves now and next to the other', async () => {
    await app.importer.addSource(linkDraft());
    // The first import was completed, so the same link makes a second source. Had it been cut off,
    // the link would have gone on with the stored one.
    const newer = await app.importer.addSource(linkDraft());
    // Counts the channels that have a next programme.
    const lineups = async () => (await app.library.liveChannels()).filter(({ next }) => next).length;
    const before = await lineups();

    await app.importer.removeSource(newer.sourceId);

    // `before > 0` is checked as well, since a guide that never matched a channel would give zero
    // twice and pass.
    expect([before > 0, await lineups()]).toEqual([true, before]);
  });

  test('the phone gets the space of a removed source back, at the next start if it was too full', async () => {
    let isFull = true;
    const driver = openNodeSqlite();
    // Only the statement that gives space back fails, and only while `isFull` is true. The
    // deletions themselves go through, as they would on a phone that has no room left for the
    // clean-up.
    const exec = async (sql: string) => {
      if (isFull && sql.includes('incremental_vacuum')) throw new Error('database or disk is full');
      await driver.exec(sql);
    };
    const { importer, store } = await openTestLibrary({ store: await openStore({ ...driver, exec }) });
    // The number of pages that SQLite no longer uses but still keeps in its file.
    const freePages = () => store.database.driver.get('PRAGMA freelist_count');
    // Enough rows for their removal to empty whole pages. With a handful, the count of free pages
    // could be zero from the start.
    const names = Array.from({ length: 2000 }, (_, index) => `Chaîne ${index}`);
    const { sourceId } = await importer.addSource(fileDraft(names));

    // Resolves although the clean-up fails: the source is gone, and only its space is still to be
    // given back.
    await importer.removeSource(sourceId);
    expect(await freePages()).not.toEqual({ freelist_count: 0 });
    isFull = false;
    await importer.finishInterruptedWork();
    expect(await freePages()).toEqual({ freelist_count: 0 });
    // Nothing is left to do the second time, so it returns false and screens needn't reload.
    expect(await importer.finishInterruptedWork()).toBe(false);
  });

  test('the headings between a source’s channels are no channels', async () => {
    const headings = ['##### FRANCE #####', '----- CANAL+ -----', '★★★ CINÉMA ★★★', '═══ SPORT ═══', '-----'];
    const arte = { name: '=== Arte ===', tvgId: 'Arte.fr' };
    // The last three names are decorated much like the headings but have to stay channels, with
    // the decoration taken off.
    await app.importer.addSource(fileDraft([...headings, '*** TF1 ***', arte, 'M6 ---']));
    // Arte comes after M6 here although the playlist has it before, so this isn't simply the order
    // of the file.
    expect(await channelNames()).toEqual(['TF1', 'M6', 'Arte']);
  });

  test('a new source goes last, whatever was removed before it', async () => {
    const add = async (name: string) =>
      (await app.importer.addSource({ ...fileDraft(['TF1']), name })).sourceId;
    // The awaits in the array run one after the other, so A is stored before B.
    const removed = [await add('A'), await add('B')];
    await add('C');
    for (const id of removed) await app.importer.removeSource(id);
    // C was added third and is now the only source. A place worked out from the number of sources
    // would make D second, and so put it before C.
    await add('D');

    expect((await app.store.sources.list()).map(({ name }) => name)).toEqual(['C', 'D']);
  });

  describe('a first import that is killed at its guide', () => {
    /** Starts the app again, with the same stored data. */
    async function restart(): Promise<void> {
      // Marks the import that was under way as failed, as its status would otherwise still be that
      // of a running one. It comes before the new library opens on the store.
      await app.store.sources.settleInterrupted();
      // The new service has a queue of its own, so the run that hangs for good in the old one
      // doesn't hold up work on the same source.
      app = await openTestLibrary({ store: app.store, secrets: app.secrets });
    }

    async function kill(operation: () => Promise<unknown>): Promise<void> {
      const killed = Promise.withResolvers<void>();
      // Tells that the import has reached this step, then never settles, so nothing after it is
      // carried out. Only one call is replaced: the next import gets the usual method, unless it
      // is killed as well.
      vi.spyOn(app.store.library, 'setEpgLinks').mockImplementationOnce(
        () => new Promise(() => killed.resolve()),
      );
      // Not awaited, because this promise never settles.
      void operation();
      await killed.promise;
      await restart();
    }

    // Runs after the outer hook, so each test of this group begins with an import that was killed
    // once and an app that was started again.
    beforeEach(() => kill(() => app.importer.addSource(linkDraft())));

    test('has its counts once its work is finished, and is taken up at that start', async () => {
      // Has to come before the question below, which is meant to be asked after the unfinished
      // work. This step puts the counts right but leaves the status at "error", since the import
      // itself isn't complete.
      await app.importer.finishInterruptedWork();
      const [source = expect.unreachable()] = await app.importer.sourcesToTakeUp();
      expect(source).toMatchObject({ status: 'error', itemCounts: { live: 20, movies: 50 } });

      await app.importer.takeUpImport(source.id);

      expect(await sourceOf(source.id)).toMatchObject({ status: 'ok' });
      expect(await app.importer.sourcesToTakeUp()).toEqual([]);
    });

    test('is left to the user once it was killed twice more', async () => {
      for (let start = 0; start < 2; start++) {
        // The source must still be offered after one kill and after two. If it weren't, the
        // default value would throw here. After the third kill, the expectation below wants an
        // empty list.
        const [{ id } = expect.unreachable()] = await app.importer.sourcesToTakeUp();
        await kill(() => app.importer.takeUpImport(id));
      }
      expect(await app.importer.sourcesToTakeUp()).toEqual([]);
    });

    test('goes on when its link is typed again, also while it is being taken up', async () => {
      const [{ id } = expect.unreachable()] = await app.importer.sourcesToTakeUp();
      const begun = Promise.withResolvers<unknown>();
      // `begun.resolve` serves as the progress listener, so the first report shows that the import
      // is under way.
      const takeUp = app.importer.takeUpImport(id, begun.resolve);
      await begun.promise;

      // The typed link leads to the id of the interrupted source, and the service queues both
      // operations under that id. No second source appears beside the first.
      expect(await app.importer.addSource(linkDraft())).toMatchObject({ sourceId: id });
      await takeUp;
      expect(await app.library.sources()).toMatchObject([{ id, status: 'ok' }]);
    });
  });

  test('a picked file whose import was cut off waits for the user, who alone can open it', async () => {
    // The promise never settles, so the import stays unfinished for the rest of the test.
    vi.spyOn(app.store.library, 'setEpgLinks').mockImplementationOnce(() => new Promise(() => {}));
    void app.importer.addSource(fileDraft(['TF1']));
    // The import can't be awaited. That its source is listed shows it got far enough to be stored.
    await vi.waitUntil(async () => (await app.library.sources()).length > 0);
    await app.store.sources.settleInterrupted();

    expect(await app.importer.sourcesToTakeUp()).toEqual([]);
  });

  // A panel has no "parse" stage. It counts 3 series and no episodes, where the playlist counts 30
  // episodes and no series.
  test.each([
    ['playlist', linkDraft, ['download', 'parse'], { live: 20, movies: 50, series: 0, episodes: 30 }],
    ['panel', () => panelDraft(provider), ['download'], { live: 20, movies: 50, series: 3, episodes: 0 }],
  ])(
    'a %s is imported stage by stage, and its password stays out of store and logs',
    async (_, draft, firstStages, counts) => {
      // A set keeps one of each stage in the order of their first report, so repeated reports
      // don't matter but the order does.
      const stages = new Set<string>();
      const result = await app.importer.addSource(draft(), ({ stage }) => stages.add(stage));

      expect([...stages]).toEqual([...firstStages, 'normalize', 'dedup', 'index', 'epg', 'done']);
      expect(result).toMatchObject({ counts, epg: { matchedChannels: 10, failure: null } });
      expect(await sourceOf(result.sourceId)).toMatchObject({
        status: 'ok',
        itemCounts: counts,
        epg: { enabled: true },
      });
      // Whole tables are turned into text together with the logs, so the password would be found
      // in whatever column it had got into.
      const tables = ['sources', 'entries', 'kv'].map((table) =>
        app.store.database.driver.all(`SELECT * FROM ${table}`),
      );
      expect(JSON.stringify([await Promise.all(tables), app.logs()])).not.toContain(provider.password);
    },
  );

  test('only the very first source is imported with the larger time budget', async () => {
    const turns = { usual: 0, first: 0 };
    // A slicer that never gives way and only counts how often it is asked, under the given name.
    const counting = (name: keyof typeof turns): TimeSlicer => ({ maybeYield: () => void turns[name]++ });
    const { importer } = await openTestLibrary({
      slicer: { ...counting('usual'), withBudget: () => counting('first') },
    });

    await importer.addSource(fileDraft(['TF1']));
    // Copies both numbers between the two imports, as `turns` goes on counting during the second.
    const { usual, first } = turns;
    await importer.addSource(fileDraft(['M6']));

    // The first import asks only the slicer with the larger budget, so `usual` is still 0. The
    // second asks only the usual one: `turns.first` hasn't moved from its earlier number. The
    // service puts its first-import slicer away as soon as that import ends.
    expect([usual, first > 0, turns.usual > 0, turns.first]).toEqual([0, true, true, first]);
  });

  test('a failed download stores nothing', async () => {
    // Without a replacement the spy still calls the store of secrets, and merely records whether
    // it was used.
    const set = vi.spyOn(app.secrets, 'set');
    const error = await failureOf(app.importer.addSource({ ...panelDraft(provider), password: 'faux' }));

    // null, because the failure came before there was a stored source whose id the error could
    // carry.
    expect([toFailureKind(error), storedSourceIdOf(error)]).toEqual(['invalid-credentials', null]);
    expect(await app.library.sources()).toEqual([]);
    expect(set).not.toHaveBeenCalled();
  });

  test.each([
    ['the same draft', linkDraft],
    ['another draft that names it', (retryOf: string) => ({ ...panelDraft(provider), retryOf })],
  ])('after a failure past the download, %s goes on with the stored source', async (_, nextDraft) => {
    // Films are written after the source was stored, so this failure leaves a source behind and
    // its id travels with the error.
    vi.spyOn(app.store.vod, 'apply').mockRejectedValueOnce(new Error('disk full'));
    const error = await failureOf(app.importer.addSource(linkDraft()));
    const id = storedSourceIdOf(error) ?? expect.unreachable();
    expect(toFailureKind(error)).toBe('storage');
    expect(await sourceOf(id)).toMatchObject({ status: 'error' });

    const draft = nextDraft(id);
    const { counts } = await app.importer.addSource(draft);

    // One source with the former id: the retry took it over, even where it turned a playlist into
    // a panel.
    expect(await app.library.sources()).toMatchObject([{ id, status: 'ok', type: draft.type }]);
    expect(counts.episodes).toBe(draft.type === 'xtream' ? 0 : 30);
    // A row is a film, which can have several versions: the 50 film entries make 40 rows. The
    // retry must not add to them.
    expect(await app.store.database.driver.get('SELECT COUNT(*) AS films FROM movies')).toEqual({
      films: 40,
    });
  });

  test('removing a source ends its hanging refresh, which leaves nothing behind', async () => {
    const { sourceId } = await app.importer.addSource(linkDraft());
    provider.misbehave('playlist', 'hang');
    // The number of requests so far, by which the test can tell that a new one has reached the
    // provider. Removing earlier would not meet a hanging refresh.
    const asked = provider.requests.length;
    // Two refreshes of one source, so the second is asked for while the first still hangs. The
    // removal has to end both.
    const refreshes = [1, 2].map(() => failureOf(app.importer.resync(sourceId)));
    await vi.waitUntil(() => provider.requests.length > asked);

    await app.importer.removeSource(sourceId);

    expect(await Promise.all(refreshes)).toMatchObject(Array(2).fill({ message: 'Unknown source' }));
    expect([await sourceOf(sourceId), await readSourceSecret(app.secrets, sourceId)]).toEqual([null, null]);
    expect(await app.library.hasLibrary()).toBe(false);
  });
});

describe('refreshing', () => {
  test('changes only what the source changed, also when it goes back to an earlier list', async () => {
    const { sourceId } = await app.importer.addSource(fileDraft(['TF1', 'M6']));
    // Reads the file as if the user had picked it again with these names.
    const refresh = async (names: string[]) =>
      (await app.importer.refreshFile(sourceId, async () => playlistOf(names))).diff;

    expect(await refresh(['TF1', 'M6'])).toEqual({
      added: 0,
      updated: 0,
      removed: 0,
      unchanged: 2,
      touchedKeys: [],
    });
    expect(await refresh(['TF1', 'France 2'])).toMatchObject({ added: 1, removed: 1, unchanged: 1 });
    expect(await channelNames()).toEqual(['TF1', 'France 2']);
    // The same list as at first, but not as last time. M6 was removed in between, so it counts as
    // added again and France 2 as removed.
    expect(await refresh(['TF1', 'M6'])).toMatchObject({ added: 1, removed: 1, unchanged: 1 });
    // The app can't fetch a picked file by itself. `refreshFile` is given a reader for it, and
    // `resync` has none.
    await expect(app.importer.resync(sourceId)).rejects.toMatchObject({ kind: 'invalid-playlist' });
  });

  test('an unchanged list is analysed again by a new version of the app', async () => {
    const { sourceId } = await app.importer.addSource(linkDraft());
    // Makes every stored entry look as if other rules had analysed it, while the provider's list
    // stays the same.
    await app.store.database.driver.run(`UPDATE entries SET content_hash = 'older rules'`);
    const updated = await openTestLibrary({ store: app.store, secrets: app.secrets, appVersion: '2.0.0' });

    // The same version sees an unchanged list and leaves the entries alone, in spite of their odd
    // hashes. This has to run before the updated app, which renews all 100 of them.
    expect((await app.importer.resync(sourceId)).diff.updated).toBe(0);
    expect((await updated.importer.resync(sourceId)).diff.updated).toBe(100);
  });

  test('a film that an earlier version stored without a date gets one when its list is read again', async () => {
    const { sourceId } = await app.importer.addSource(linkDraft());
    const { driver } = app.store.database;
    // Puts the films in the state in which the earlier version left them.
    await driver.run('UPDATE movies SET added_at = NULL');
    await app.importer.resync(sourceId);

    // `added_at` is in milliseconds, hence the division. A film of 2021 has to be dated
    // 2021-01-01. With DISTINCT, a single row of 1 means that all films pass, as one film left
    // without a date would add a row with null.
    const dates = `SELECT DISTINCT strftime('%Y-%m-%d', added_at / 1000, 'unixepoch') = year || '-01-01' AS isDated`;
    expect(await driver.all(`${dates} FROM movies`)).toEqual([{ isDated: 1 }]);
  });

  test('a film whose year is still to come is only written again once that year has begun', async () => {
    // The library reads this variable through its clock, so assigning to it moves time forward.
    let now = Date.UTC(2026, 11, 31);
    const { importer, store } = await openTestLibrary({ now: () => now });
    const films = [{ name: 'Demain (2027)', path: 'movie/1.mkv' }];
    const { sourceId } = await importer.addSource(fileDraft(films));
    const refreshed = async () => {
      await importer.refreshFile(sourceId, async () => playlistOf(films));
      return store.database.driver.all('SELECT added_at AS addedAt, updated_at AS writtenAt FROM movies');
    };
    const addedOn = now;
    now += 1000;
    // A second has passed, but the film still carries the time of its first writing: the refresh
    // found nothing to change while 2027 hadn't begun.
    expect(await refreshed()).toEqual([{ addedAt: null, writtenAt: addedOn }]);
    now = Date.UTC(2027, 0, 2);
    // On 2 January the film gets the first day of its year as its date, not the day of the
    // refresh, and is written at the present time.
    expect(await refreshed()).toEqual([{ addedAt: Date.UTC(2027, 0, 1), writtenAt: now }]);
  });

  test('a language learnt from a film’s header survives a change of its entry', async () => {
    const film = { name: 'Dune (2021)', path: 'movie/1.mkv' };
    const { sourceId } = await app.importer.addSource(fileDraft([film]));
    const stored = async () =>
      (await app.store.vod.versions('mv:dune:2021', 'movie'))[0] ?? expect.unreachable();
    const learnt = { language: 'it', languageConfidence: 0.9, languageStatus: 'decided' } as const;
    // Stores the language directly, as though the film's header had been examined.
    await app.store.library.applyClassification([{ id: (await stored()).id, audioVersion: null, ...learnt }]);

    // The new logo makes this a changed entry, so its row is written again. With an identical
    // list, the test would prove nothing about the language.
    await app.importer.refreshFile(sourceId, async () =>
      playlistOf([{ ...film, logo: 'http://p.test/1.jpg' }]),
    );

    expect(await stored()).toMatchObject({ ...learnt, logoUrl: 'http://p.test/1.jpg' });
  });

  // Each pair is the failure kind that the source stores and the title shown for it. Both are
  // compared, so a change of wording has to be made here too.
  const UNREACHABLE = ['source-unavailable', 'La source ne répond pas'] as const;
  const REFUSED = [
    'invalid-credentials',
    'Le serveur n’accepte pas cet identifiant ou ce mot de passe.',
  ] as const;
  const UNREADABLE = ['invalid-playlist', 'Ivro ne parvient pas à lire cette playlist'] as const;
  const NO_GUIDE = ['epg-unavailable', 'Le guide TV n’a pas pu être actualisé.'] as const;
  const NO_FILMS = ['vod-unavailable', 'Le fournisseur n’a renvoyé aucun film cette fois-ci.'] as const;

  // With "error" the refresh rejects. With "partial" it succeeds and the source keeps a warning. A
  // panel's series or categories can fail without any warning, so those rows end in "ok".
  test.each([
    ['link', 'playlist', 'hang', 'error', UNREACHABLE],
    ['link', 'playlist', 'stall', 'error', UNREACHABLE],
    ['link', 'playlist', 'cut', 'error', UNREACHABLE],
    ['link', 'playlist', '401', 'error', REFUSED],
    ['link', 'playlist', 'empty', 'error', UNREADABLE],
    ['link', 'playlist', 'html', 'error', UNREADABLE],
    ['link', 'guide', 'stall', 'partial', NO_GUIDE],
    ['link', 'guide', 'cut', 'partial', NO_GUIDE],
    ['link', 'guide', '401', 'partial', NO_GUIDE],
    ['link', 'guide', 'empty', 'partial', NO_GUIDE],
    ['panel', 'panel', '401', 'error', REFUSED],
    ['panel', 'get_live_streams', 'stall', 'error', UNREACHABLE],
    ['panel', 'get_live_streams', 'cut', 'error', UNREACHABLE],
    ['panel', 'get_live_streams', 'empty', 'partial', UNREACHABLE],
    ['panel', 'get_vod_streams', 'cut', 'partial', NO_FILMS],
    ['panel', 'get_vod_streams', 'empty', 'partial', NO_FILMS],
    ['panel', 'get_series', 'cut', 'ok', null],
    ['panel', 'get_live_categories', '500', 'ok', null],
    ['panel', 'get_live_categories', 'empty', 'ok', null],
  ] as const)(
    '%s: "%s" answering "%s" ends in "%s" and loses nothing',
    async (type, target, fault: Fault, status, failure) => {
      // The first import gets a minute for its requests. Only the refresh under test is cut short.
      let limitMs = 60_000;
      const http = createFetchHttpClient(undefined, {
        ...systemTimers,
        // Ignores the delay that is asked for and takes `limitMs` at the time of the call, so
        // lowering it later affects the same client.
        after: (_, task) => systemTimers.after(limitMs, task),
      });
      app = await openTestLibrary({ http });
      const { sourceId } = await app.importer.addSource(type === 'link' ? linkDraft() : panelDraft(provider));
      const { driver } = app.store.database;
      const tables = ['entries', 'channels', 'movies', 'series'];
      // Whole rows are read, so an entry that was lost shows, and so does one that was altered.
      const contents = () =>
        Promise.all([
          app.store.epg.count(sourceId),
          ...tables.map((table) => driver.all(`SELECT * FROM ${table}`)),
        ]);
      const before = await contents();

      // These two faults end only when the time limit does, so one second replaces the minute.
      if (fault === 'hang' || fault === 'stall') limitMs = 1000;
      provider.misbehave(target, fault);
      // A panel's playlist can stand in for its film list. Left available, it would hide the
      // failure that these rows expect.
      if (type === 'panel') provider.misbehave('playlist', '404');
      const thrown = await app.importer.resync(sourceId).then(() => null, toFailureKind);

      const kind = (await sourceOf(sourceId))?.lastErrorKind ?? null;
      expect((await sourceOf(sourceId))?.status).toBe(status);
      expect(kind && [kind, failureCopy(kind).title]).toEqual(failure);
      // A partial refresh stores a kind too, but must not throw it.
      expect(thrown).toBe(status === 'error' ? kind : null);
      expect(await contents()).toEqual(before);
    },
  );

  // A warning appears only where the film list broke off and the playlist was refused. A slow
  // playlist still answers. An empty list is believed here, whereas in the table above it brings a
  // warning, because that source already had films.
  test.each([
    ['cut', '401', 'vod-unavailable'],
    ['cut', 'slow', null],
    ['empty', '401', null],
    ['401', '401', null],
  ] as const)(
    'a new panel without films, its film list answering "%s" and its playlist "%s", has the warning %s',
    async (listFault, playlistFault, warning) => {
      provider.content = new Content(1);
      provider.misbehave('get_vod_streams', listFault);
      provider.misbehave('playlist', playlistFault);
      const warningOf = async (id: string) => (await sourceOf(id))?.lastErrorKind;

      const { sourceId } = await app.importer.addSource(panelDraft(provider));
      expect(await warningOf(sourceId)).toBe(warning);
      await app.importer.resync(sourceId);
      expect(await warningOf(sourceId)).toBe(warning);

      // The third way to the same result: a source that began as a file becomes the panel, after
      // adding and refreshing have been checked.
      const file = await app.importer.addSource(fileDraft(['TF1']));
      await app.importer.updateSource(file.sourceId, { name: '', origin: panelDraft(provider) });
      expect(await warningOf(file.sourceId)).toBe(warning);
    },
  );

  test('a panel’s playlist stands in for its film list, and its short guides for its XMLTV guide', async () => {
    provider.misbehave('get_vod_streams', '500');
    provider.misbehave('guide', '404');
    const { sourceId, counts, epg } = await app.importer.addSource(panelDraft(provider));

    // All 50 films are there, and neither the refused guide nor the failed list leaves a trace in
    // the status.
    expect([counts.movies, epg?.failure, (await sourceOf(sourceId))?.status]).toEqual([50, null, 'ok']);
    expect((await app.library.liveChannels())[0]?.now).not.toBeNull();
  });

  test.each(['dated', 'undated'])(
    'known films, %s, keep their details while a playlist stands in for their list',
    async (dating) => {
      // Has to be set before the first import, so that the films are stored without a date from
      // the panel.
      if (dating === 'undated') provider.content = undatedFilms();
      const { sourceId } = await app.importer.addSource(panelDraft(provider));
      const films = () =>
        app.store.database.driver.all(
          'SELECT id, title, year, plot, rating, added_at, cast_json FROM movies',
        );
      const before = await films();

      provider.misbehave('get_vod_streams', '500');
      await app.importer.resync(sourceId);

      expect(await films()).toEqual(before);
    },
  );

  test('known films are updated by a panel that no longer says when they were added', async () => {
    const { sourceId } = await app.importer.addSource(panelDraft(provider));
    // The counterpart of the test before: films without a date still come from the panel's own
    // list here, so their new plot has to be taken over.
    provider.content = undatedFilms({ plot: 'Une nouvelle version.' });
    await app.importer.resync(sourceId);

    const plots = await app.store.database.driver.all('SELECT DISTINCT plot FROM movies');
    expect(plots).toEqual([{ plot: 'Une nouvelle version.' }]);
  });
});

describe('editing', () => {
  test('a rename asks nobody, and the form never gets the password', async () => {
    const { sourceId } = await app.importer.addSource(panelDraft(provider));
    const asked = provider.requests.length;

    // The form never receives the password, so it sends a blank one back. That must mean "keep it"
    // and not "erase it".
    const origin = { ...panelDraft(provider), password: '' };
    const result = await app.importer.updateSource(sourceId, { name: ' Salon ', origin });

    // No guide result, no stage and no request: only the name was written.
    expect([result.epg, result.stageMs, provider.requests.length]).toEqual([null, {}, asked]);
    // The whole object is compared, so a password that came along would fail the test. The name
    // has lost its outer spaces.
    expect(await app.importer.sourceDraft(sourceId)).toEqual({
      id: sourceId,
      name: 'Salon',
      type: 'xtream',
      server: provider.url,
      username: 'jean',
      fileName: null,
    });
  });

  test('a guide address given later brings now and next at once; a blank one removes it', async () => {
    const { sourceId } = await app.importer.addSource(fileDraft(['FR: TF1']));
    // "unchanged" leaves the playlist's origin alone, so only the guide address is edited.
    const setGuide = (epgUrl: string) =>
      app.importer.updateSource(sourceId, { name: '', origin: { type: 'unchanged' }, epgUrl });

    expect((await setGuide(provider.guideUrl({ gzip: true }))).epg).toMatchObject({ matchedChannels: 1 });
    expect((await app.library.liveChannels())[0]?.now).not.toBeNull();
    // An address of spaces only counts as blank, which removes the guide and doesn't fail as a
    // wrong address.
    expect((await setGuide(' ')).epg).toBeNull();
    expect(await sourceOf(sourceId)).toMatchObject({
      status: 'ok',
      epg: { displayUrl: null, enabled: false },
    });
  });

  test('after a move to another panel, even one that failed at first, nothing leads to the old host', async () => {
    const other = await startStandIns({ entries: 100, username: 'paul', password: 'Autre-42' });
    const { sourceId } = await app.importer.addSource(panelDraft(provider));
    const asked = provider.requests.length;

    // The last argument limits the fault to one request, so the edit fails and the refresh after
    // it gets through.
    other.misbehave('panel', '500', 1);
    await failureOf(app.importer.updateSource(sourceId, { name: '', origin: panelDraft(other) }));
    // A failing series list normally leaves the known series in place. After a move these would
    // still point to the old host, so they have to go even though nothing replaces them.
    other.misbehave('get_series', '500');
    const { epg } = await app.importer.resync(sourceId).finally(() => other.close());

    expect(epg?.failure).toBeNull();
    // The refresh must use the new address although the edit that brought it had failed.
    expect(provider.requests).toHaveLength(asked);
    expect(JSON.stringify(await app.store.database.driver.all('SELECT locator FROM entries'))).not.toContain(
      provider.url,
    );
    expect((await sourceOf(sourceId))?.epg.displayUrl).toContain(other.url);
  });

  test('a guide whose links were not made before a kill gets them at the next start', async () => {
    const { sourceId } = await app.importer.addSource(fileDraft(['FR: TF1']));
    // Fails when the links are written, after the guide itself was read, and only once, so the
    // next start can make them.
    vi.spyOn(app.store.library, 'setEpgLinks').mockRejectedValueOnce(new Error('killed'));
    const edit = { name: '', origin: { type: 'unchanged' }, epgUrl: provider.guideUrl() } as const;
    await failureOf(app.importer.updateSource(sourceId, edit));

    await app.importer.finishInterruptedWork();

    expect((await app.library.liveChannels())[0]?.now).not.toBeNull();
  });

  test('a panel that becomes a playlist loses its account', async () => {
    const { sourceId } = await app.importer.addSource(panelDraft(provider));
    expect((await app.store.sources.get(sourceId))?.account).toMatchObject({ status: 'active' });
    await app.importer.updateSource(sourceId, { name: '', origin: linkDraft() });
    expect((await app.store.sources.get(sourceId))?.account).toBeNull();
  });

  describe('on a phone that got the files of another one, and not its secrets', () => {
    // Passes the store and not the secrets, unlike `restart` above. The library then opens with
    // the sources known and their accounts gone.
    const moveToNewPhone = async () => {
      app = await openTestLibrary({ store: app.store });
    };

    test('a panel’s account typed again brings back its streams, films and guide under the same ids', async () => {
      const { sourceId } = await app.importer.addSource(panelDraft(provider));
      const { id = expect.unreachable() } = (await app.library.liveChannels())[0] ?? {};
      await app.store.favorites.add('live', id, 1);
      const filmCount = (await sourceOf(sourceId))?.itemCounts.movies;
      await moveToNewPhone();
      const form = await app.importer.sourceDraft(sourceId);
      // The address is still known from the store, while the user name went with the secrets.
      // `isLocked` tells the form to ask for the account again.
      expect(form).toMatchObject({ server: provider.url, username: null, isLocked: true });

      // With both ways to the films closed, they can only come from what is already stored.
      provider.misbehave('get_vod_streams', '500');
      provider.misbehave('playlist', '500');
      const wrong = { ...panelDraft(provider), password: 'faux' };
      // A wrong password first, to show that a refused attempt doesn't spoil the entries that the
      // right one has to bring back.
      await failureOf(app.importer.updateSource(sourceId, { name: '', origin: wrong }));
      const { epg } = await app.importer.updateSource(sourceId, { name: '', origin: panelDraft(provider) });

      expect(epg).toMatchObject({ failure: null, matchedChannels: 10 });
      expect((await sourceOf(sourceId))?.itemCounts.movies).toBe(filmCount);
      // The favourite was stored by channel id, so it is found again only if the channel kept that
      // id.
      expect((await app.library.favorites()).map((channel) => channel.id)).toEqual([id]);
      expect((await readSourceSecret(app.secrets, sourceId))?.streamCredentials?.password).toBe(
        provider.password,
      );
    });

    test('an account whose import is cut off doesn’t pass for working, and comes with the next refresh', async () => {
      const { sourceId } = await app.importer.addSource(panelDraft(provider));
      await moveToNewPhone();
      provider.misbehave('get_live_streams', 'hang');
      const begun = Promise.withResolvers<unknown>();
      const edit = { name: '', origin: panelDraft(provider) };
      // The hanging edit may still reject once the provider lets go of it. Without the empty
      // handler, that would count as an unhandled rejection.
      void app.importer.updateSource(sourceId, edit, begun.resolve).catch(() => {});
      await begun.promise;

      await app.store.sources.settleInterrupted();
      expect(await sourceOf(sourceId)).toMatchObject({ status: 'error' });
      provider.behave();
      // This time the secrets come along: it is the same phone, started again. The refresh can
      // only work if the typed account was kept before the import was cut off.
      app = await openTestLibrary({ store: app.store, secrets: app.secrets });
      await app.importer.resync(sourceId);
      const secret = await readSourceSecret(app.secrets, sourceId);
      expect(secret?.streamCredentials?.password).toBe(provider.password);
    });

    test('a playlist picked again keeps the guide that was typed for it', async () => {
      // Serves the guide at an address of its own, one that the user alone could have given.
      const epgUrl = provider.serve('/typed.xml', await (await fetch(provider.guideUrl())).text());
      const { sourceId } = await app.importer.addSource({ ...fileDraft(['FR: TF1']), epgUrl });
      await moveToNewPhone();
      // Nobody types the address again, and the new phone has no secrets, so the guide has to be
      // found from what the store kept.
      const { epg } = await app.importer.refreshFile(sourceId, async () => playlistOf(['FR: TF1']));
      expect(epg).toMatchObject({ matchedChannels: 1 });
    });

    test('another provider’s account takes no entry of the former one along', async () => {
      const other = await startStandIns({ entries: 100, username: 'paul', password: 'Autre-42' });
      const { sourceId } = await app.importer.addSource(panelDraft(provider));
      await moveToNewPhone();
      // The same two faults as for the returning account above, with the opposite result: the
      // stored films belong to another provider, so they must go though no new ones arrive.
      other.misbehave('get_vod_streams', '500');
      other.misbehave('playlist', '500');
      await app.importer.updateSource(sourceId, { name: '', origin: panelDraft(other) });
      await other.close();
      const locators = await app.store.database.driver.all('SELECT locator FROM entries');
      expect(JSON.stringify(locators)).not.toContain(provider.url);
    });
  });

  test('a playlist that becomes a panel loses its old films and episodes', async () => {
    const { sourceId } = await app.importer.addSource(linkDraft());
    provider.content = new Content(20);
    // For a panel that already had films, an empty list would keep them with a warning. Here the
    // old ones came from the playlist, so the empty list has to be taken at its word.
    provider.misbehave('get_vod_streams', 'empty');
    provider.misbehave('playlist', '404');

    const { counts } = await app.importer.updateSource(sourceId, { name: '', origin: panelDraft(provider) });

    // A fifth of the entries are live, so 20 entries give 4 channels.
    expect(counts).toMatchObject({ live: 4, movies: 0, episodes: 0 });
    expect(await app.store.database.driver.all('SELECT id FROM movies UNION SELECT id FROM series')).toEqual(
      [],
    );
    expect(await sourceOf(sourceId)).toMatchObject({ type: 'xtream', status: 'ok' });
  });
});
