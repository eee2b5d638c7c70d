/*
 * Benches the home feed, the envies and a search on a large library, for two sizes of guide, with
 * and without JIT. The first process gets no input: it seeds one database for each size, then
 * starts this program on a copy of it for each engine, and that child does the measuring. Script
 * time is read from timeOutsideSqlite, which goes with the timed reads that open puts around the
 * database. The detailed measures of the feed and the envies run for the larger size only.
 */
import { copyFile } from 'node:fs/promises';
import { storeFrenchWorks } from '@test/support/french-works';
import { openNodeSqlite } from '@test/support/node-sqlite';
import { bundledInput } from '@test/support/run-bundled';
import { openTestServices } from '@test/support/services';
import { storeTelevisedChannels, type TelevisedChannel } from '@test/support/televised-library';
import { tempFolder } from '@test/support/temp-folder';
import { createTimeSlicer, HOUR_MS, hash53, MINUTE_MS } from '@/core/base';
import { listTeams } from '@/core/clubs';
import { HomeService } from '@/core/home';
import { guessKind } from '@/core/interests';
import { bestTimeMs, isJitless, report, runApart, timeWithHold } from './harness';
import { NOW, seededFilm, words } from './seeded-library';
import { timeOutsideSqlite, withTimedReads } from './timed-sqlite';

/**
 * With 70 programmes each, these channels make a guide of 350,000, and the usual 1500 make one of
 * 105,000.
 */
const CHANNELS = 5000;
const USUAL_CHANNELS = 1500;
const PROGRAMS_PER_CHANNEL = 70;
const FILMS = 150_000;
const WATCHED_FILMS = 30;
const CATEGORIES = ['Série', 'Magazine', 'Information', 'Divertissement', 'Jeunesse', 'Documentaire'];
/**
 * The list spans several lines, so the split also takes in the line break and the indentation
 * after a comma.
 */
const ENVIES =
  `PSG, OM, Real Madrid, Liverpool, Arsenal, Lille, Ligue 1, Ligue des champions, Top 14, NBA, Comédie,
  Horreur, Policier, Documentaire, Western, volcan, cuisine, Thalassa, Koh-Lanta, espace`.split(/,\s+/);

/**
 * The services read this variable through a function, so moving it forward moves their clock too.
 * It starts at the moment around which the guide and the history are seeded.
 */
let now = NOW;

type Services = Awaited<ReturnType<typeof openTestServices>>;

const ENGINE = isJitless ? ', no JIT' : '';

type Seeded = { path: string; channelCount: number };

const seeded = bundledInput<Seeded | null>();
await (seeded ? measure(seeded) : seedAndMeasure());

async function seedAndMeasure(): Promise<void> {
  using folder = tempFolder();
  for (const channelCount of [USUAL_CHANNELS, CHANNELS]) {
    const template = folder.file(`${channelCount}.db`);
    const services = await open(template);
    await seed(services, channelCount);
    // SQLite can keep recent writes in a file beside the database until the last connection
    // closes, so a copy made before this could lack some of the seeded rows.
    await services.store.close();
    for (const jitless of [false, true]) {
      // Each run works on its own copy, so what one writes can't speed up the next, and the
      // template stays as it was seeded.
      const path = folder.file(`${channelCount}-${jitless}.db`);
      await copyFile(template, path);
      await runApart('test/bench/home.bench.ts', { input: { path, channelCount }, jitless });
    }
  }
}

async function measure({ path, channelCount }: Seeded): Promise<void> {
  const size = `${(channelCount * PROGRAMS_PER_CHANNEL).toLocaleString('en')} programmes`;
  let services = await open(path);
  await reportScript(`Home: looking through a new guide for 20 envies, ${size}`, () =>
    services.interests.lookAhead(),
  );
  // Opening the database again gives services with nothing in memory, while what lookAhead wrote
  // is still in the file. The next figure is thus that of a restart after the guide was looked
  // through.
  await services.store.close();
  services = await open(path);
  const home = new HomeService(services.library, services.vod, services.interests);
  const loadFeed = async () => {
    const { modules } = await home.home();
    const view = modules.find((module) => module.kind === 'interests')?.view;
    // A feed without live programmes or films would be quick for the wrong reason, so it stops the
    // bench. A missing interests module ends here as well.
    if (!view?.live.length || !view.films.length) throw new Error('The envies found nothing');
  };
  // Beyond the usual size, most of it is memory that grows and titles that are read for the first time.
  const atMost = channelCount === USUAL_CHANNELS ? 700 : undefined;
  await reportScript(`Home: the feed, first call after a restart, ${size}`, loadFeed, atMost);
  if (channelCount === CHANNELS) {
    await measureHome(services, loadFeed);
    await measureEnvies(services);
  }
  await services.store.close();
}

function open(path: string) {
  const sql = withTimedReads(openNodeSqlite(path));
  return openTestServices({ sql, slicer: createTimeSlicer(), now: () => now });
}

async function measureHome({ interests }: Services, loadFeed: () => Promise<void>): Promise<void> {
  const calls = [];
  // loadFeed has already run once in this process, so these calls don't include the first reads
  // after a restart. The least time and the least hold are picked apart and may come from
  // different calls.
  for (let call = 0; call < 3; call++) calls.push(await timeWithHold(loadFeed, timeOutsideSqlite));
  report({
    what: `Home: the feed, 350,000 programmes, 150,000 films, 20 envies${ENGINE}`,
    figure: Math.min(...calls.map(({ elapsedMs }) => elapsedMs)),
    unit: 'ms',
    atMost: isJitless ? undefined : 1000,
  });
  report({
    what: `Home: longest hold outside SQLite${ENGINE}`,
    figure: Math.min(...calls.map(({ longestHoldMs }) => longestHoldMs)),
    unit: 'ms',
    atMost: 50,
  });
  const figure = await bestTimeMs(() => interests.home());
  report({ what: `Home: the envies alone${ENGINE}`, figure, unit: 'ms' });
}

async function measureEnvies({ interests, search }: Services): Promise<void> {
  const openings = [];
  for (let opening = 0; opening < 3; opening++) {
    // The shows of the guide are only remembered for a minute.
    now += 2 * MINUTE_MS;
    openings.push(await timeWithHold(() => interests.suggestions(), timeOutsideSqlite));
  }
  report({
    what: `Envies: first suggestions, longest hold outside SQLite${ENGINE}`,
    figure: Math.min(...openings.map(({ longestHoldMs }) => longestHoldMs)),
    unit: 'ms',
    atMost: 50,
  });
  let slowestMs = 0;
  // Each text is timed at its best of three runs to leave out noise, and the slowest text gives
  // the figure. The list covers an empty field, growing prefixes of one word and a text that is
  // unlikely to match.
  for (const typed of ['', 'p', 'ps', 'psg', 'la', 'zzz']) {
    slowestMs = Math.max(slowestMs, await bestTimeMs(() => interests.suggestions(typed)));
  }
  report({
    what: `Envies: suggestions while typing${ENGINE}`,
    figure: slowestMs,
    unit: 'ms',
    atMost: isJitless ? undefined : 150,
  });
  report({
    what: `Search: a wish without an embedder, 150,000 films${ENGINE}`,
    figure: await bestTimeMs(() => search.semantic('un film d’horreur')),
    unit: 'ms',
  });
}

/**
 * Both readings come from the same clock, so waiting for SQLite stays out of the figure and the
 * goal applies to the app's own code.
 */
async function reportScript(what: string, work: () => Promise<unknown>, atMost?: number): Promise<void> {
  const startedAt = timeOutsideSqlite();
  await work();
  const figure = timeOutsideSqlite() - startedAt;
  report({ what: `${what}, script${ENGINE}`, figure, unit: 'ms', atMost });
}

async function seed({ store, interests }: Services, channelCount: number): Promise<void> {
  await storeTelevisedChannels(
    store,
    Array.from({ length: channelCount }, (_, index) => channelAt(index)),
  );
  // Durations go from 70 minutes, at index 0, to 159 at index 89, and then start over.
  const films = Array.from({ length: FILMS }, (_, index) => ({
    ...seededFilm(index),
    durationMs: (70 + (index % 90)) * MINUTE_MS,
  }));
  await storeFrenchWorks(store, 'movie', films);
  // The first film was watched at NOW and each next one an hour earlier, so the thirtieth lies 29
  // hours back. The films are stored before the history that names their ids.
  for (const [rank, { id }] of films.slice(0, WATCHED_FILMS).entries()) {
    await store.history.record({
      itemType: 'movie',
      itemId: id,
      variantId: null,
      watchedAt: NOW - rank * HOUR_MS,
    });
  }
  for (const label of ENVIES) await interests.add({ kind: guessKind(label), label });
}

/** The worst case: every channel is French, and no two programmes share a title or a description. */
function channelAt(index: number): TelevisedChannel {
  const teams = listTeams();
  // The schedule starts 30 hours before NOW, and its 70 slots of one hour reach about 40 hours
  // past it, so each channel has past, current and coming programmes. The shift of 0, 5, 10 or 15
  // minutes keeps the channels from all changing programme at the same moment.
  const first = NOW - 30 * HOUR_MS + (index % 4) * 5 * MINUTE_MS;
  const shows = Array.from({ length: PROGRAMS_PER_CHANNEL }, (_, slot) => {
    const start = first + slot * HOUR_MS;
    const times = { start, end: start + HOUR_MS };
    // The roll depends on nothing but the channel and the slot, so the contents vary from one
    // programme to the next yet are the same in each run.
    const roll = hash53(`${index}:${slot}`);
    // One channel in twenty shows nothing but football. The away team stands 1 to 5 places after
    // the home team, and the list wraps at its end: slot 3 with a remainder of 2 pairs the teams
    // at places 3 and 6.
    if (index % 20 === 0) {
      const [home, away] = [slot, slot + 1 + (roll % 5)].map((place) => teams[place % teams.length]?.label);
      return { ...times, title: `Ligue 1 : ${home} - ${away}`, category: 'Football' };
    }
    const name = words(`${roll}`, 2);
    const hero = roll % 4 === 0 ? 'Jean-Pierre' : 'Hélène';
    return {
      ...times,
      title: roll % 3 === 0 ? `${name} - Le retour du héros` : name,
      category: CATEGORIES[roll % CATEGORIES.length],
      description: `Dans cet épisode, ${hero} découvre que ${name} n’est pas ce qu’il croyait. Avec ses amis, il part à la recherche de la vérité, mais le chemin est long et les dangers sont nombreux.`,
    };
  });
  return {
    name: `Chaîne ${index}`,
    popularity: Math.min(index, 1000),
    archiveDays: index % 2 === 0 ? 3 : 0,
    shows,
  };
}
