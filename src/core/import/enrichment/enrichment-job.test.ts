import { fileDraft, openTestLibrary, panelDraft } from '@test/support/library';
import { fileSpeaking, matroska, track, tracks } from '@test/support/matroska';
import { ScriptedPanel } from '@test/support/scripted-panel';
import { ANY_WORK, FRENCH_WORKS } from '@test/support/store-rows';
import { describe, expect, test, vi } from 'vitest';
import { HOUR_MS, MINUTE_MS } from '@/core/base';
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
      at: endedAt + 20_000,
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
    const shown = (await works()).filter(({ title }) => title === 'Titre 7');
    importer.prioritizeVod(shown.map(({ id }) => ({ kind: 'movie', id })));
    await importer.whenVodAudioIdle();
    expect(panel.reads.slice(0, 3)).toEqual([7, 1, 10]);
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

  test('is left to who watches elsewhere: until they stop, only films on screen are read', async () => {
    const { panel, importer, store, clock, run, works } = await setUp(4, (panel) =>
      panel.addSeries(7, 'Lumen', [[1, 1]]),
    );
    const shown = (await works()).flatMap((film) => (film ? { kind: 'movie' as const, id: film.id } : []));
    let isWatched = true;
    const doneAtQuestions: { reads: number[]; asked: number[] }[] = [];
    panel.account = () => {
      doneAtQuestions.push({ reads: [...panel.reads], asked: [...panel.asked] });
      if (doneAtQuestions.length === 1) importer.prioritizeVod(shown.slice(3));
      return using(isWatched);
    };
    importer.prioritizeVod(shown.slice(2, 3));
    await importer.whenVodAudioIdle();
    const [third = 0, fourth = 0] = panel.reads;
    const both = [third, fourth];
    expect(doneAtQuestions).toEqual([
      { reads: [third], asked: [] },
      { reads: both, asked: both },
      { reads: both, asked: both },
    ]);

    clock.time += HOUR_MS;
    await run();
    expect(doneAtQuestions).toHaveLength(4);
    expect(panel.reads).toEqual(both);

    isWatched = false;
    clock.time += MINUTE_MS;
    await run();
    expect(panel.reads.toSorted()).toEqual([1, 2, 3, 4, 711]);
    expect(await store.kv.get(PAUSES_KEY)).toBeNull();

    clock.time += MINUTE_MS;
    doneAtQuestions.length = 0;
    await run();
    expect(doneAtQuestions).toEqual([]);
  });

  test('doesn’t keep the films and series of other panels from being read while it is in use', async () => {
    const { panel, importer, clock, run } = await setUp(2, (panel) => panel.addSeries(7, 'Lumen', [[1, 1]]));
    let isWatched = true;
    panel.account = (origin) => using(origin === panel.url && isWatched);
    panel.films = [];
    panel.series = [];
    for (const id of [11, 12]) panel.addFilm(id, `Autre ${id}`);
    panel.addSeries(8, 'Marées', [[1, 1]]);
    await importer.addSource({ ...panelDraft(panel), server: 'http://other.test' });
    await run();
    expect(panel.reads).toEqual([11, 12, 811]);
    isWatched = false;
    clock.time += MINUTE_MS;
    await run();
    expect(panel.reads).toEqual([11, 12, 811, 1, 2, 711]);
  });

  test('is free again half a minute after Ivro’s own last read, be it of a film on screen', async () => {
    const { panel, importer, clock, run, works } = await setUp(50);
    const [shown = expect.unreachable()] = (await works()).filter((film) => film?.title === 'Titre 9');
    const startedAt = clock.time;
    let lastReadAt = 0;
    vi.spyOn(panel.files, 'get').mockImplementation(() => {
      lastReadAt = clock.time;
      return undefined;
    });
    let fullAnswers = 0;
    panel.account = () => {
      const isCounted = clock.time < lastReadAt + 30_000;
      if (isCounted && ++fullAnswers === 2) importer.prioritizeVod([{ kind: 'movie', id: shown.id }]);
      return using(isCounted);
    };
    await run();
    expect(panel.reads).toHaveLength(50);
    expect(clock.time - startedAt).toBeLessThan(4 * MINUTE_MS);
  });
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
