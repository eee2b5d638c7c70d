import { storeFrenchWorks } from '@test/support/french-works';
import { openNodeSqlite } from '@test/support/node-sqlite';
import { openTestServices } from '@test/support/services';
import { storeTelevisedChannels, type TelevisedChannel } from '@test/support/televised-library';
import { tempFolder } from '@test/support/temp-folder';
import { createTimeSlicer, HOUR_MS, hash53, MINUTE_MS } from '@/core/base';
import { HomeService } from '@/core/home';
import { listTeams } from '@/core/import';
import { guessKind } from '@/core/interests';
import { bestTimeMs, report, timeMs, timeWithHold } from './harness';
import { NOW, seededFilm, words } from './seeded-library';
import { timeOutsideSqlite, withTimedReads } from './timed-sqlite';

const CHANNELS = 5000;
const PROGRAMS_PER_CHANNEL = 70;
const FILMS = 150_000;
const WATCHED_FILMS = 30;
const CATEGORIES = ['Série', 'Magazine', 'Information', 'Divertissement', 'Jeunesse', 'Documentaire'];
const ENVIES =
  `PSG, OM, Real Madrid, Liverpool, Arsenal, Lille, Ligue 1, Ligue des champions, Top 14, NBA, Comédie,
  Horreur, Policier, Documentaire, Western, volcan, cuisine, Thalassa, Koh-Lanta, espace`.split(/,\s+/);

using folder = tempFolder();
const { store, library, vod, interests, search } = await openTestServices({
  sql: withTimedReads(openNodeSqlite(folder.file('ivro.db'))),
  slicer: createTimeSlicer(),
  now: () => NOW,
});
await seed();

const home = new HomeService(library, vod, interests);
report({ what: 'Home: the feed, first call', figure: await timeMs(loadFeed), unit: 'ms' });
const calls = [];
for (let call = 0; call < 3; call++) calls.push(await timeWithHold(loadFeed, timeOutsideSqlite));
report({
  what: 'Home: the feed, 350,000 programmes, 150,000 films, 20 envies',
  figure: Math.min(...calls.map(({ elapsedMs }) => elapsedMs)),
  unit: 'ms',
  atMost: 1000,
});
report({
  what: 'Home: longest hold outside SQLite',
  figure: Math.min(...calls.map(({ longestHoldMs }) => longestHoldMs)),
  unit: 'ms',
  atMost: 50,
});
report({ what: 'Home: the envies alone', figure: await bestTimeMs(() => interests.home()), unit: 'ms' });

report({
  what: 'Envies: mining the shows of the guide',
  figure: await timeMs(() => interests.minedShows()),
  unit: 'ms',
});
let slowestMs = 0;
for (const typed of ['', 'p', 'ps', 'psg', 'la', 'zzz']) {
  slowestMs = Math.max(slowestMs, await bestTimeMs(() => interests.suggestions(typed)));
}
report({ what: 'Envies: suggestions while typing', figure: slowestMs, unit: 'ms', atMost: 150 });
report({
  what: 'Search: a wish without an embedder, 150,000 films',
  figure: await bestTimeMs(() => search.semantic('un film d’horreur')),
  unit: 'ms',
});
await store.close();

async function loadFeed(): Promise<void> {
  const { modules } = await home.home();
  const view = modules.find((module) => module.kind === 'interests')?.view;
  if (!view?.live.length || !view.films.length) throw new Error('The envies found nothing');
}

async function seed(): Promise<void> {
  await storeTelevisedChannels(
    store,
    Array.from({ length: CHANNELS }, (_, index) => channelAt(index)),
  );
  const films = Array.from({ length: FILMS }, (_, index) => ({
    ...seededFilm(index),
    durationMs: (70 + (index % 90)) * MINUTE_MS,
  }));
  await storeFrenchWorks(store, 'movie', films);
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
  const first = NOW - 30 * HOUR_MS + (index % 4) * 5 * MINUTE_MS;
  const shows = Array.from({ length: PROGRAMS_PER_CHANNEL }, (_, slot) => {
    const start = first + slot * HOUR_MS;
    const times = { start, end: start + HOUR_MS };
    const roll = hash53(`${index}:${slot}`);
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
