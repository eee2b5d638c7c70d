import { Dice } from '@test/stand-ins/random';
import { fileDraft, openTestLibrary, panelDraft } from '@test/support/library';
import { fileSpeaking, matroska, track, tracks } from '@test/support/matroska';
import { ScriptedPanel } from '@test/support/scripted-panel';
import { ANY_WORK, FRENCH_WORKS } from '@test/support/store-rows';
import { describe, expect, test, vi } from 'vitest';
import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/core/base';
import { ImportService } from '@/core/import/import-service';
import type { VodFilter, VodKind } from '@/core/store';

const BACKOFF_KEY = 'vod-audio-backoff';
const PAUSES_KEY = 'vod-audio-pauses';

/** A panel with the films "Titre 1", "Titre 2"… imported, and nothing examined yet. Sleeping moves the clock. */
async function setUp(filmCount: number, prepare: (panel: ScriptedPanel) => unknown = () => {}) {
  const panel = new ScriptedPanel();
  for (let id = 1; id <= filmCount; id++) panel.addFilm(id, `Titre ${id}`);
  prepare(panel);
  const clock = { time: Date.UTC(2026, 0, 1) };
  const deps = await openTestLibrary({
    http: panel.http,
    now: () => clock.time,
    async sleep(durationMs) {
      clock.time += durationMs;
    },
  });
  const { store } = deps;
  await deps.importer.addSource(panelDraft(panel));
  const [{ id: sourceId = '' } = {}] = await store.sources.list();
  const importer = new ImportService(deps);
  return {
    ...deps,
    importer,
    panel,
    clock,
    sourceId,
    restart: () => new ImportService(deps),
    variantOf: (id: number) => `${sourceId}:xt_movie_${id}`,
    async run() {
      importer.kickVodAudioQueue();
      await importer.whenVodAudioIdle();
    },
    async works(kind: VodKind = 'movie', filter: VodFilter = ANY_WORK) {
      return (await store.vod.list(kind, filter)).map((item) => item.movie ?? item.series);
    },
  };
}

function panelAudio(tag: string, isDefault: boolean) {
  return { info: { audio: { tags: { language: tag }, disposition: { default: Number(isDefault) } } } };
}

describe('headers', () => {
  test('one ranged request brings a film into the French catalogue, where a new rating leaves it', async () => {
    const { panel, importer, sourceId, run, works } = await setUp(1, ({ files }) =>
      files.set(1, fileSpeaking('eng', 'fre')),
    );
    expect(await works('movie', FRENCH_WORKS)).toEqual([]);
    await run();
    expect(await works('movie', FRENCH_WORKS)).toMatchObject([{ audioLanguages: ['en', 'fr'] }]);
    expect(await importer.vodAudioProgress()).toEqual({ running: false, examined: 1, total: 1 });

    panel.films = [{ ...panel.films[0], rating_5based: 4 }];
    await importer.resync(sourceId);
    await importer.whenVodAudioIdle();
    expect(await works('movie', FRENCH_WORKS)).toMatchObject([{ rating: 8, audioLanguages: ['en', 'fr'] }]);
    expect([panel.reads, panel.asked]).toEqual([[1], []]);
  });

  test('a film that its name and group call French stays so when its file names no language', async () => {
    const { importer, panel, sourceId, run, works } = await setUp(0, (panel) => {
      panel.categories = [{ category_id: '1', category_name: 'FR | FILMS' }];
      panel.addFilm(1, 'FR - Léon', { category_id: '1' });
      panel.files.set(1, matroska(tracks(track(2))));
    });
    await run();
    expect(await works()).toMatchObject([{ language: 'fr', audioLanguages: ['en', 'fr'] }]);
    panel.films = [{ ...panel.films[0], rating_5based: 4 }];
    await importer.resync(sourceId);
    expect(await works()).toMatchObject([{ language: 'fr', rating: 8 }]);
  });

  test('playback aborts a read, which is made again once all has been quiet for a while', async () => {
    const { panel, importer, store, clock, variantOf, works } = await setUp(1, ({ files }) =>
      files.set(1, 'hang'),
    );
    importer.kickVodAudioQueue();
    await vi.waitUntil(() => panel.reads.length === 1);
    panel.files.set(1, fileSpeaking('fre'));
    importer.setPlaybackActive(true);
    await new Promise((resolve) => setTimeout(resolve, 20));
    expect([panel.reads, await store.library.headerProbeOf(variantOf(1))]).toEqual([[1], null]);

    const endedAt = clock.time;
    importer.setPlaybackActive(false);
    await importer.whenVodAudioIdle();
    expect(await store.library.headerProbeOf(variantOf(1))).toEqual({
      result: 'tracks',
      // The account is asked about first.
      at: endedAt + 20_500,
    });
    expect(await works('movie', FRENCH_WORKS)).toHaveLength(1);
  });

  test('a film has its language before the batch goes on to the next', async () => {
    const { panel, importer, works } = await setUp(2, ({ files }) =>
      files.set(1, fileSpeaking('fre')).set(2, 'hang'),
    );
    importer.kickVodAudioQueue();
    await vi.waitUntil(() => panel.reads.length === 2);
    expect(await works('movie', FRENCH_WORKS)).toMatchObject([{ title: 'Titre 1', audioLanguages: ['fr'] }]);
    importer.setPlaybackActive(true);
  });

  test('a row that a kill left behind its file is rebuilt at the next start', async () => {
    const { store, logs, run, restart, works } = await setUp(1, ({ files }) =>
      files.set(1, fileSpeaking('fre')),
    );
    vi.spyOn(store.vod, 'apply').mockRejectedValueOnce(new Error('killed'));
    await run();
    expect(logs().at(-1)).toMatchObject({ level: 'error', event: 'vod audio queue stopped' });
    expect(await works()).toMatchObject([{ audioLanguages: [] }]);
    await restart().finishInterruptedWork();
    expect(await works()).toMatchObject([{ audioLanguages: ['fr'] }]);
  });

  test('works on screen go first, and a run goes on until every film was read once', async () => {
    const { panel, importer, works } = await setUp(20);
    const shown = (await works()).filter(({ title }) => Number(title.slice(-2)) > 10);
    importer.prioritizeVod(shown.map(({ id }) => ({ kind: 'movie', id })));
    await importer.whenVodAudioIdle();
    expect(panel.reads.slice(0, 10).every((id) => id > 10)).toBe(true);
    expect(panel.reads.slice(10, 12)).toEqual([1, 10]);
    expect([panel.reads.length, new Set(panel.reads).size, panel.asked.length]).toEqual([20, 20, 20]);
  });

  test('a series is read through its first episode, once', async () => {
    const { panel, run, restart, works } = await setUp(0, (panel) => {
      panel.addSeries(7, 'Lumen', [
        [2, 1],
        [1, 2],
        [1, 3],
      ]);
      panel.files.set(712, fileSpeaking('fre'));
    });
    await run();
    await restart().enrichVodAudio();
    expect(await works('series', FRENCH_WORKS)).toMatchObject([{ audioLanguages: ['fr'] }]);
    expect(panel.reads).toEqual([712]);
  });

  test('nothing is read of a playlist, nor of the old server of an edited panel', async () => {
    const { panel, importer, secrets, sourceId, run } = await setUp(1);
    await importer.addSource(fileDraft([{ name: 'Autre (2020)', path: 'movie/jean/S3cret-99/5.mkv' }]));
    const key = `ivro.source.${sourceId}`;
    await secrets.set(key, `${await secrets.get(key)}`.replaceAll('panel.test', 'moved.test'));
    await run();
    expect(panel.reads).toEqual([]);
  });
});

describe('the panel', () => {
  test('is asked about the films whose header told nothing', async () => {
    const { panel, importer, store, run, variantOf, works } = await setUp(5, ({ files, details }) => {
      details.set(1, panelAudio('fre', true)).set(2, panelAudio('fre', false));
      files.set(4, fileSpeaking('eng')).set(5, 500);
    });
    await run();
    const stored = await Promise.all([1, 2, 3].map((id) => store.library.variant(variantOf(id))));
    expect(stored).toMatchObject([
      { language: 'fr', languageConfidence: 0.8, languageStatus: 'decided' },
      { language: 'fr', languageConfidence: 0.2, languageStatus: 'hint' },
      { language: 'und', languageStatus: 'unavailable' },
    ]);
    expect(await works('movie', FRENCH_WORKS)).toMatchObject([{ title: 'Titre 1', audioLanguages: ['fr'] }]);
    expect(panel.asked).toEqual([1, 2, 3]);
    expect(await importer.vodAudioProgress()).toMatchObject({ examined: 4, total: 5 });
  });
});

describe('an account with a single connection', () => {
  const using = (isUsed: boolean) => ({ max_connections: '1', active_cons: isUsed ? '1' : '0' });
  const EVENING_MS = HOUR_MS;

  test.each([
    ['that counts an ended stream for half a minute has all films read in an evening', 30_000, 1000, 1000],
    ['that counts it for a minute has most of them read', MINUTE_MS, 700, 1000],
    ['in use elsewhere has none read after 20 seconds, whatever people look at', EVENING_MS, 15, 25],
  ])('%s', async (_, countedMs, atLeast, atMost) => {
    const { panel, importer, clock, run, works } = await setUp(1000);
    const shown = (await works()).map((film) => ({ kind: 'movie' as const, id: film?.id ?? '' }));
    const endsAt = clock.time + EVENING_MS;
    const readAt: number[] = [];
    vi.spyOn(panel.files, 'get').mockImplementation(() => {
      readAt.push(clock.time);
      return undefined;
    });
    panel.account = () => using(clock.time < (readAt.at(-1) ?? 0) + countedMs);
    await run();
    for (; countedMs === EVENING_MS && clock.time < endsAt; clock.time += 30_000) {
      importer.prioritizeVod(shown.splice(0, 6));
      await importer.whenVodAudioIdle();
    }
    const reads = readAt.filter((time) => time < endsAt).length;
    expect(reads).toBeGreaterThanOrEqual(atLeast);
    expect(reads).toBeLessThanOrEqual(atMost);
  });

  test('is left to who watches elsewhere; then, a look at one film brings the rest', async () => {
    const { panel, importer, store, clock, run, works } = await setUp(4, (panel) =>
      panel.addSeries(7, 'Lumen', [[1, 1]]),
    );
    const [shown = expect.unreachable()] = await works();
    const look = async () => {
      importer.prioritizeVod([{ kind: 'movie', id: shown.id }]);
      await importer.whenVodAudioIdle();
    };
    clock.time += 6 * MINUTE_MS;
    let questions = 0;
    let isWatched = true;
    panel.account = () => {
      questions++;
      return using(isWatched);
    };
    await run();
    await look();
    expect([questions, panel.reads]).toEqual([1, []]);

    isWatched = false;
    clock.time += 20_000;
    await look();
    expect(panel.reads.toSorted()).toEqual([1, 2, 3, 4, 711]);
    expect(await store.kv.get(PAUSES_KEY)).toBeNull();

    clock.time += MINUTE_MS;
    questions = 0;
    await run();
    expect(questions).toBe(0);
  });

  test('is left to a television that cuts a read off when it is switched on', async () => {
    const { panel, run } = await setUp(4);
    let isWatched = false;
    panel.account = () => using(isWatched);
    vi.spyOn(panel.files, 'get').mockImplementationOnce(() => {
      isWatched = true;
      throw new Error('cut off');
    });
    await run();
    expect(panel.reads).toEqual([1]);
  });

  test('isn’t left alone for a film that fails again', async () => {
    const { panel, clock, run } = await setUp(2);
    vi.spyOn(panel.files, 'get').mockImplementation((id) => {
      if (id === 1) throw new Error('dead');
    });
    await run();
    clock.time += HOUR_MS;
    const startedAt = clock.time;
    await run();
    expect(panel.reads.toSorted()).toEqual([1, 1, 2]);
    expect(clock.time - startedAt).toBeLessThan(5000);
  });

  test.each([
    ['has ended', true, Buffer.from('\0\0\0 ftypisom')],
    ['was refused', false, 403],
    ['was cut off', false, 'cut off'],
    ['playback interrupted', true, 'hang'],
  ] as const)('may count a read that %s as a stream for a minute: %s', async (_, isCounted, file) => {
    const { panel, importer, clock, sourceId } = await setUp(1);
    vi.spyOn(panel.files, 'get').mockImplementation(() => {
      if (file === 'cut off') throw new Error(file);
      return file;
    });
    importer.kickVodAudioQueue();
    await vi.waitUntil(() => panel.reads.length === 1);
    if (file === 'hang') importer.setPlaybackActive(true);
    else await importer.whenVodAudioIdle();
    await expect.poll(() => importer.isCountedAsStream(sourceId)).toBe(isCounted);
    clock.time += MINUTE_MS;
    expect(importer.isCountedAsStream(sourceId)).toBe(false);
  });

  test('counts no film whose read was put off by playback, and then refused', async () => {
    const { panel, importer, sourceId, run } = await setUp(1);
    vi.spyOn(panel.files, 'get').mockReturnValue(403);
    panel.account = () => {
      panel.account = () => using(false);
      importer.setPlaybackActive(true);
      setTimeout(() => importer.setPlaybackActive(false), 20);
      return using(false);
    };
    await run();
    expect([panel.reads, importer.isCountedAsStream(sourceId)]).toEqual([[1], false]);
  });

  test.each([
    ['right after a film was read tells of no connection in use', 0, null],
    ['a minute later tells who watches elsewhere', MINUTE_MS, 1],
  ])('refreshed %s, however long its lists take', async (_, afterMs, activeConnections) => {
    const { panel, importer, store, clock, sourceId, run } = await setUp(1);
    await run();
    clock.time += afterMs;
    panel.account = () => {
      clock.time += 2 * MINUTE_MS;
      return using(true);
    };
    await importer.resync(sourceId);
    expect((await store.sources.get(sourceId))?.account).toMatchObject({
      maxConnections: 1,
      activeConnections,
    });
  });

  test('is asked again after a restart, since Ivro may have been ended while it played', async () => {
    const { panel, clock, run } = await setUp(4);
    const endsAt = clock.time + MINUTE_MS;
    panel.account = () => using(clock.time < endsAt);
    await run();
    expect(panel.reads).toHaveLength(4);
  });

  test('is asked about again when a viewing has interrupted a read', async () => {
    const { panel, importer, clock } = await setUp(1, ({ files }) => files.set(1, 'hang'));
    importer.kickVodAudioQueue();
    await vi.waitUntil(() => panel.reads.length === 1);
    importer.setPlaybackActive(true);
    clock.time += 2 * HOUR_MS;
    panel.account = () => using(true);
    importer.setPlaybackActive(false);
    await importer.whenVodAudioIdle();
    expect(panel.reads).toEqual([1]);
  });

  test('is asked about again when the app was left during the question', async () => {
    const { panel, importer, clock, run } = await setUp(1);
    panel.account = () => {
      panel.account = () => using(true);
      importer.setAppActive(false);
      setTimeout(() => {
        clock.time += 2 * HOUR_MS;
        importer.setAppActive(true);
      }, 20);
      return using(false);
    };
    await run();
    expect(panel.reads).toEqual([]);
  });

  test('stays in use while its panel doesn’t answer', async () => {
    const { panel, clock, run } = await setUp(1);
    panel.account = () => using(true);
    await run();
    clock.time += MINUTE_MS;
    panel.account = () => {
      throw new Error('no answer');
    };
    await run();
    expect(panel.reads).toEqual([]);
  });

  test('doesn’t keep the films and series of other panels from being read while it is in use', async () => {
    const { panel, importer, clock, run } = await setUp(2, (panel) => panel.addSeries(7, 'Lumen', [[1, 1]]));
    let isWatched = true;
    panel.account = (origin) => using(origin === panel.url && isWatched);
    panel.films = [];
    panel.series = [];
    const others = Array.from({ length: 9 }, (_, index) => 11 + index);
    for (const id of others) panel.addFilm(id, `Autre ${id}`);
    panel.addSeries(8, 'Marées', [[1, 1]]);
    await importer.addSource({ ...panelDraft(panel), server: 'http://other.test' });
    await run();
    expect(panel.reads.splice(0).toSorted()).toEqual([...others, 811]);
    isWatched = false;
    clock.time += MINUTE_MS;
    await run();
    expect(panel.reads).toEqual([1, 2, 711]);
  });

  test('doesn’t hold them up either while it may only be counting Ivro', async () => {
    const { panel, importer, clock, run } = await setUp(30, (panel) => panel.addSeries(7, 'Lumen', [[1, 1]]));
    panel.films = [];
    panel.series = [];
    for (let id = 101; id <= 120; id++) panel.addFilm(id, `Autre ${id}`);
    await importer.addSource({ ...panelDraft(panel), server: 'http://other.test' });
    const readAt = new Map<number, number>();
    vi.spyOn(panel.files, 'get').mockImplementation((id) => {
      readAt.set(id, clock.time);
      return undefined;
    });
    const isOther = (id: number) => id > 100 && id <= 120;
    const lastReadAt = (isMeant: (id: number) => boolean) =>
      Math.max(0, ...[...readAt].flatMap(([id, time]) => (isMeant(id) ? time : [])));
    panel.account = (origin) =>
      using(origin === panel.url && clock.time < lastReadAt((id) => !isOther(id)) + 5 * MINUTE_MS);
    const startedAt = clock.time;
    await run();
    expect(readAt.size).toBe(51);
    expect(lastReadAt(isOther) - startedAt).toBeLessThan(MINUTE_MS);
  });
});

describe('an account with several connections', () => {
  const using = (active: number, max: number) => ({ max_connections: `${max}`, active_cons: `${active}` });

  test('lets a second television be switched on: of 30 evenings, none has more than one cut-off', async () => {
    const { panel, clock, run } = await setUp(400);
    const dice = new Dice(1);
    let streams: string[] = [];
    let dark: { who: string; until: number }[] = [];
    let cutOffs = 0;
    // The panel takes every new stream, and drops the oldest of three.
    const connect = (who: string, at: number) => {
      streams.push(who);
      const dropped = streams.length > 2 && streams.shift();
      if (!dropped || dropped === 'Ivro') return;
      cutOffs++;
      dark.push({ who: dropped, until: at + dice.between(1000, 15_000) });
    };
    const catchUp = () => {
      for (;;) {
        const next = dark.sort((a, b) => b.until - a.until).pop();
        if (!next) return;
        if (next.until > clock.time) return void dark.push(next);
        connect(next.who, next.until);
      }
    };
    panel.account = () => {
      catchUp();
      return using(streams.length, 2);
    };
    vi.spyOn(panel.files, 'get').mockImplementation(() => {
      catchUp();
      connect('Ivro', clock.time);
      clock.time += dice.between(200, 800);
      catchUp();
      if (!streams.includes('Ivro')) throw new Error('cut off');
      streams = streams.filter((who) => who !== 'Ivro');
      return undefined;
    });

    const evenings: number[] = [];
    while (evenings.length < 30) {
      streams = ['bedroom'];
      dark = [{ who: 'kitchen', until: clock.time + dice.between(0, 5 * MINUTE_MS) }];
      cutOffs = 0;
      await run();
      evenings.push(cutOffs);
      clock.time += HOUR_MS;
    }
    expect(Math.max(...evenings)).toBeLessThanOrEqual(1);
    expect(panel.reads.length).toBeGreaterThan(100);
  });

  test.each([
    ['one after the other while nobody watches', 2, 0, 0],
    ['one after the other while somebody watches and two are left', 3, 1, 0],
    ['20 seconds apart while somebody watches and one is left', 2, 1, 20_000],
  ])('has films read %s', async (_, max, viewers, pauseMs) => {
    const { panel, clock, run } = await setUp(10);
    panel.account = () => using(viewers, max);
    const startedAt = clock.time;
    await run();
    expect(panel.reads).toHaveLength(10);
    const others = clock.time - startedAt - 10 * pauseMs;
    expect(others).toBeGreaterThanOrEqual(0);
    expect(others).toBeLessThan(30_000);
  });
});

test('on mobile data, works on screen that only lack a badge are left for later', async () => {
  const { panel, importer, works } = await setUp(1, (panel) => {
    panel.addFilm(2, 'FR - Léon');
    panel.addSeries(7, 'FR - Lumen', [[1, 1]]);
  });
  const shownOf = async (kind: VodKind) => (await works(kind)).map((work) => ({ kind, id: work?.id ?? '' }));
  importer.setOnMobileData(true);
  importer.prioritizeVod([...(await shownOf('movie')), ...(await shownOf('series'))]);
  await importer.whenVodAudioIdle();
  expect(panel.reads).toEqual([1]);
  importer.setOnMobileData(false);
  await importer.whenVodAudioIdle();
  expect(panel.reads).toEqual([1, 2, 711]);
});

test('a viewing during which the phone left the Wi-Fi is followed by no read', async () => {
  const { panel, importer } = await setUp(2, ({ files }) => files.set(1, 'hang'));
  importer.kickVodAudioQueue();
  await vi.waitUntil(() => panel.reads.length === 1);
  importer.setPlaybackActive(true);
  importer.setOnMobileData(true);
  panel.files.clear();
  importer.setPlaybackActive(false);
  await importer.whenVodAudioIdle();
  expect(panel.reads).toEqual([1]);
});

test('posters have the library queued once a minute, unless one is read; a kick always does', async () => {
  const { importer, store, clock, run, works } = await setUp(2, ({ files }) => files.set(1, 500));
  const shown = (await works()).map((film) => ({ kind: 'movie' as const, id: film?.id ?? '' }));
  const queue = vi.spyOn(store.library, 'forEachPendingMovie');
  const scroll = async (afterMs: number) => {
    clock.time += afterMs;
    queue.mockClear();
    importer.prioritizeVod(shown);
    await importer.whenVodAudioIdle();
    return queue.mock.calls.length;
  };
  await run();
  expect([await scroll(400), await scroll(400), await scroll(MINUTE_MS), await scroll(400)]).toEqual([
    0, 0, 1, 0,
  ]);

  importer.prioritizeVod(shown);
  importer.kickVodAudioQueue();
  importer.prioritizeVod(shown);
  await importer.whenVodAudioIdle();
  expect(queue).toHaveBeenCalledOnce();

  await scroll(HOUR_MS);
  await store.library.forgetHeaderProbeErrors();
  expect(await scroll(400)).toBe(1);
});

test.each([
  ['header', 'files', 'reads'],
  ['panel', 'details', 'asked'],
] as const)(
  'three failures pause the %s pass; later those films come last, once, without a pause',
  async (_, answers, requests) => {
    const { panel, store, clock, run } = await setUp(9);
    for (const id of [1, 2, 3]) panel[answers].set(id, 500);
    await run();
    expect(await store.kv.get(PAUSES_KEY)).toBe(1);
    expect(await store.kv.get(BACKOFF_KEY)).toBe(clock.time + 15 * MINUTE_MS);
    await run();
    expect(panel[requests]).toEqual([1, 2, 3]);

    clock.time += HOUR_MS;
    await run();
    expect(panel[requests].slice(3)).toEqual([4, 5, 6, 7, 8, 9, 1, 2, 3]);
    expect(await store.kv.get(PAUSES_KEY)).toBeNull();
  },
);

test('a pause that began while the clock ran weeks ahead is over once the clock is right', async () => {
  const { panel, clock, run } = await setUp(3, ({ files }) => {
    for (const id of [1, 2, 3]) files.set(id, 500);
  });
  clock.time += 30 * DAY_MS;
  await run();
  await run();
  expect(panel.reads).toEqual([1, 2, 3]);
  clock.time -= 30 * DAY_MS;
  await run();
  expect(panel.reads).toEqual([1, 2, 3, 1, 2, 3]);
});

test('a panel that is down doesn’t keep the others from being examined', async () => {
  const { panel, importer, store, sourceId, run } = await setUp(9);
  panel.films = [];
  for (let id = 11; id <= 19; id++) panel.addFilm(id, `Autre ${id}`);
  const other = await importer.addSource({ ...panelDraft(panel), server: 'http://other.test' });
  await importer.whenVodAudioIdle();
  panel.reads.length = 0;
  await store.library.forgetHeaderProbes('unsupported');
  // The one whose films come first is down: the ids of sources are random.
  const [down, up] = sourceId < other.sourceId ? [0, 10] : [10, 0];
  for (let id = 1; id <= 9; id++) panel.files.set(down + id, 500);
  await run();
  const filmsOf = (first: number, ids: number[]) => ids.map((id) => first + id);
  expect(panel.reads).toEqual([
    ...filmsOf(down, [1, 2]),
    ...filmsOf(up, [1, 2, 3, 4, 5, 6, 7, 8, 9]),
    ...filmsOf(down, [3, 4, 5]),
  ]);
});

test('series whose episodes cannot be loaded don’t stop the others', async () => {
  const { panel, logs, run } = await setUp(0, (panel) => {
    for (const id of [1, 2]) panel.addSeries(id, `Suite ${id}`, [[1, 1]]);
    panel.details.set(1, 500);
  });
  await run();
  expect(panel.reads).toEqual([211]);
  expect(logs().filter(({ event }) => event === 'series-episodes-failed')).toHaveLength(1);
});

test('kicks during a run give one more run, and every listener hears of both', async () => {
  const { importer } = await setUp(0);
  const listener = vi.fn();
  importer.onVodAudio(() => {
    throw new Error('broken screen');
  });
  importer.onVodAudio(listener);
  for (let kick = 0; kick < 5; kick++) importer.kickVodAudioQueue();
  await importer.whenVodAudioIdle();
  expect(listener).toHaveBeenCalledTimes(6);
});

test('a pause and negative results from before are forgotten, but only once', async () => {
  const { panel, store, clock, run, variantOf } = await setUp(1, ({ files }) => files.set(1, 404));
  await store.kv.set(BACKOFF_KEY, clock.time + HOUR_MS);
  await store.library.rememberHeaderProbe(variantOf(1), 'no-tracks', clock.time);
  await run();
  await run();
  expect(panel.reads).toEqual([1]);
});

test('playback teaches a film’s tracks and language, and spares its file the read', async () => {
  const { panel, importer, run, variantOf, works } = await setUp(1);
  const id = variantOf(1);
  const answers = await Promise.all([
    ...['und', 'FR', ''].map((language) => importer.notePlaybackAudio(id, language)),
    importer.notePlaybackAudio('gone', 'fr'),
    importer.notePlaybackAudio(id, 'fr'),
    importer.notePlaybackAudio(id, 'en'),
    importer.notePlaybackTracks(id, ['fra', 'de-AT', 'und'], []),
    importer.notePlaybackTracks(id, ['fr', 'de'], []),
  ]);
  expect(answers).toEqual([false, false, false, false, true, false, true, false]);
  expect(await works('movie', FRENCH_WORKS)).toMatchObject([
    { language: 'fr', audioLanguages: ['de', 'fr'] },
  ]);
  await run();
  expect(panel.reads).toEqual([]);
});

test('a film with a French track stays in the French catalogue when another one plays by default', async () => {
  const { importer, variantOf, works } = await setUp(1);
  await Promise.all([
    importer.notePlaybackTracks(variantOf(1), ['eng', 'fre'], []),
    importer.notePlaybackAudio(variantOf(1), 'en'),
  ]);
  expect(await works('movie', FRENCH_WORKS)).toMatchObject([{ audioLanguages: ['en', 'fr'] }]);
});
