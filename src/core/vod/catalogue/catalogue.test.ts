/*
 * Runs the catalogue as its callers do, on a store filled from short lists of works, and checks
 * what comes out of lists, searches and suggestions. Tests that need a catalogue open their own,
 * so a preference, favourite or open lock set in one doesn't reach the next. They change the lock
 * and the store directly, then ask the same vod again. Scores, twin rails and card lines are
 * checked by calling their functions alone.
 */
import { idsOf, CATALOGUE_NOW as NOW, openCatalogue, several, type TestWork } from '@test/support/catalogue';
import { expect, test } from 'vitest';
import { DAY_MS } from '@/core/base';
import { movieMeta, seriesMeta } from '@/core/vod/poster';
import { byCatalogueScore, catalogueScore } from './catalogue-score';
import { withoutTwinRails } from './genre-rails';

/**
 * Eight films: five that are shown by default, then one in another language, one with no version
 * tag and one adult work.
 */
const MIXED: TestWork[] = [
  ...several(3, 'drama', { genres: ['Drame'], variantCount: 2, audioLanguages: ['en', 'fr'] }),
  ...several(2, 'western', { genres: ['Western'] }),
  { id: 'english', version: null, language: 'en' },
  { id: 'untagged', version: null },
  { id: 'adult', adult: true, posterUrl: 'http://img.test/x.jpg' },
];

test('the summary counts what is shown, hidden and waiting', async () => {
  const { vod, store, lock } = await openCatalogue(MIXED);
  // The five shown are the dramas and westerns: three dramas of two versions and two westerns of
  // one make 8 versions. Three titles are enough for a genre, while two leave Western waiting.
  // Each drama counts under both of its languages.
  expect(await vod.catalogue('movie')).toEqual({
    count: 5,
    versions: 8,
    episodes: 0,
    genres: [{ genre: 'Drame', count: 3 }],
    waitingGenres: ['Western'],
    languages: [
      { code: 'en', count: 3 },
      { code: 'fr', count: 3 },
    ],
    needsResync: false,
    hidden: 2,
    toConfirm: 1,
    adult: { available: true, locked: true, count: 0 },
  });
  expect(await vod.genreRails('movie')).toMatchObject([{ genre: 'Drame', count: 3, items: { length: 3 } }]);

  // With both changes the untagged film goes from waiting to shown, which makes 6. The adult work
  // is counted apart and doesn't add to that number.
  lock.isOpen = true;
  await store.kv.updatePreferences({ showUntaggedVod: true });
  expect(await vod.catalogue('movie')).toMatchObject({
    count: 6,
    toConfirm: 0,
    adult: { locked: false, count: 1 },
  });
  expect(await vod.toConfirm('movie')).toEqual([]);
});

test('where no film is rated, the newest pass for the best', async () => {
  const unrated = [
    { id: 'a', rating: null, addedAt: 1 },
    { id: 'b', rating: null, addedAt: 2 },
  ];
  // Each call opens a new catalogue, so the works of one case don't mix with the next.
  const best = async (works: TestWork[]) =>
    idsOf(await (await openCatalogue(works)).vod.list('movie', { sort: 'rating' }));
  // With no rating at all the order is by date: b was added after a.
  expect(await best(unrated)).toEqual(['b', 'a']);
  // A single rated film is enough to keep the rating order. The unrated ones follow it, and a now
  // precedes b although b is newer.
  expect(await best([...unrated, { id: 'c', rating: 5 }])).toEqual(['c', 'a', 'b']);

  // The dates run against the ratings: the film rated 3 is added at 6, the one rated 9 at 0. Only
  // a true rating order puts 9 first, even though the films outside the adult list have no rating.
  const adult = [3, 9].map((rating) => ({ id: `${rating}`, rating, addedAt: 9 - rating, adult: true }));
  const { vod, lock } = await openCatalogue([...unrated, ...adult]);
  lock.isOpen = true;
  expect(idsOf(await vod.list('movie', { sort: 'rating', adult: true }))).toEqual(['9', '3']);
});

test('episodes are counted once those of every series are known', async () => {
  const series = { kind: 'series', episodeCount: 12 } as const;
  const { vod, store } = await openCatalogue([
    { id: 'a', ...series },
    { id: 'b', ...series, episodeCount: null },
  ]);
  // One unknown count makes the whole total unknown, rather than a misleading 12.
  expect((await vod.catalogue('series')).episodes).toBeNull();
  // Once b has its 3 episodes, the total is 12 + 3.
  await store.vod.setEpisodeCounts('b', 1, 3);
  expect((await vod.catalogue('series')).episodes).toBe(15);
});

test('a work that another language hides from lists opens, goes on and stays saved, unlike one behind the lock', async () => {
  const { vod } = await openCatalogue(MIXED);
  // Both works are saved in the same way, so any later difference between them comes from how they
  // are hidden.
  for (const id of ['english', 'adult']) {
    await vod.toggleFavorite('movie', id);
    await vod.saveProgress('movie', id, 600_000);
  }
  // A list leaves the film out even when asked for by name, yet opening it by id works and
  // playback resumes where it stopped.
  expect(idsOf(await vod.list('movie', { query: 'english' }))).toEqual([]);
  expect(await vod.movie('english')).toMatchObject({ movie: { id: 'english' } });
  expect(await vod.movieRequest('english')).toMatchObject({ startAtMs: 600_000 });
  // The adult film has progress and a favourite as well, but neither list gives it away while the
  // lock is closed.
  expect(await vod.continueWatching()).toMatchObject([{ movie: { id: 'english' } }]);
  expect(idsOf(await vod.saved('favorites'))).toEqual(['english']);
  expect([await vod.movie('adult'), await vod.movieRequest('adult')]).toEqual([null, null]);
});

test('adult works show only behind the open lock: in their own list without artwork, and in searches', async () => {
  const { vod, lock } = await openCatalogue(MIXED);
  // A function, so that the same three reads can run before and after the lock opens.
  const sightings = async () => [
    await vod.list('movie', { adult: true }),
    (await vod.search('adult')).movies,
    await vod.list('movie', { query: 'adult' }),
  ];
  expect(await sightings()).toEqual([[], [], []]);
  lock.isOpen = true;
  // MIXED gives this film a poster, so the null shows that the adult list removes it. The ordinary
  // list stays empty even with the lock open.
  expect(await sightings()).toMatchObject([[{ id: 'adult', posterUrl: null }], [{ id: 'adult' }], []]);
});

test('suggestions keep to the preferred languages even while others are listed', async () => {
  const { vod, store } = await openCatalogue(MIXED);
  await store.kv.updatePreferences({ hideOtherLanguages: false });
  // All but the adult film.
  expect(await vod.list('movie')).toHaveLength(7);
  for (const curated of [
    vod.list('movie', { curated: true }),
    vod.popular(),
    vod.recentlyAdded(),
    vod.moviesForYou(),
  ]) {
    // Back to the dramas and westerns: the films in another language or without a tag are listed,
    // but not suggested.
    expect(await curated).toHaveLength(5);
  }
  // The language asked for comes first in the badge.
  expect(await vod.list('movie', { language: 'en', limit: 1 })).toMatchObject([{ badge: 'EN · FR' }]);
});

test('recently added works are new for three days, unless they have a language to show', async () => {
  // The series is exactly three days old and still new; older is past the limit by one
  // millisecond. The dubbed film is new too, but its language badge isn't replaced.
  const { vod } = await openCatalogue([
    { id: 'undated' },
    { id: 'older', addedAt: NOW - 3 * DAY_MS - 1 },
    { id: 'series', kind: 'series', addedAt: NOW - 3 * DAY_MS },
    { id: 'dubbed', addedAt: NOW, audioLanguages: ['fr'] },
  ]);
  // A work without a badge prints as "null", so each expected string also shows that nothing was
  // added.
  const badges = (await vod.recentlyAdded()).map(({ id, badge }) => `${id} ${badge}`);
  expect(badges).toEqual(['dubbed FR', 'series Nouveau', 'older null', 'undated null']);
});

test('a search ranks what it lists and counts all that match', async () => {
  const { vod } = await openCatalogue([
    { id: 'a', title: 'Bel été' },
    { id: 'b', title: 'Dernier été', rating: 9 },
    { id: 'c', title: 'Un été' },
    { id: 'd', title: 'Hiver' },
  ]);
  // Case and accents don't matter, so three titles match. The limit of 2 cuts the list but not the
  // total, and the rating of 9 puts b first.
  expect(await vod.search('ETE', 2)).toMatchObject({
    movies: [{ id: 'b' }, { id: 'a' }],
    totals: { movies: 3, series: 0 },
  });
  // Punctuation alone finds nothing, rather than everything.
  expect((await vod.search('?!')).movies).toEqual([]);
  // A query of 7000 characters that repeats the same two words must still work and find just the
  // one title that holds both.
  const pastedText = 'Un été '.repeat(1000);
  expect(idsOf((await vod.search(pastedText)).movies)).toEqual(['c']);
});

test.each([
  ['titanic', 'Titanic', 'Titanic 666', 'Titanica'],
  ['TITANIC 666', 'Titanic 666'],
  ['ça', 'Ça'],
  ['spiderman', 'Spider-Man', 'Spider-Man 2'],
  ['spider man 2', 'Spider-Man 2'],
  ['la mer', 'La Mer', 'Sous la mer'],
  ['astérix et obélix', 'Astérix & Obélix'],
])(
  'a search for "%s" lists "%s" first, whatever is newer or earlier in the alphabet',
  async (query, ...first) => {
    // Ratings fall from 9 to 0 in this order, so Titanica is rated above Titanic and the sequel
    // above Spider-Man. The closeness of the title has to outweigh that. Without its apostrophe,
    // L’Américain starts with the same letters as "la mer".
    const known = ['Titanica', 'Titanic 666', 'Titanic', 'Ça', 'Spider-Man 2', 'Spider-Man'].concat([
      'L’Américain',
      'La Mer',
      'Sous la mer',
      'Astérix & Obélix',
    ]);
    // Thirty more titles hold the searched words, are added now, are rated 10 and come first in
    // the alphabet. They would fill the top if date, rating or alphabet decided.
    const { vod } = await openCatalogue([
      ...known.map((title, index) => ({ id: title, rating: 9 - index })),
      ...several(30, 'Abracadabra, la femme du Titanic et le spiderman ', { addedAt: NOW, rating: 10 }),
    ]);
    const { movies, totals } = await vod.search(query);
    // Only the start of the result is fixed; other matches may follow.
    expect(idsOf(movies).slice(0, first.length)).toEqual(first);
    expect(totals.movies).toBeGreaterThanOrEqual(movies.length);
    // The filtered list must know the same film, wherever it stands there.
    expect(idsOf(await vod.list('movie', { query }))).toContain(first[0]);
  },
);

// A season number is set aside when no title holds it, but it counts when one does: "koh-lanta
// saison 4" finds that title and not plain Koh-Lanta. A leading "série" asks for the kind, not for
// a word in the title.
test.each([
  ['Kaamelott, saison 2', 'Kaamelott'],
  ['koh-lanta saison 4', 'Koh-Lanta Saison 4'],
  ['saison 4', 'Koh-Lanta Saison 4'],
  ['hors saison', 'Hors saison'],
  ['série kaamelott', 'Kaamelott'],
  ['séries kaamelott saison 2', 'Kaamelott'],
  ['série koh-lanta saison 4', 'Koh-Lanta Saison 4'],
  ['série en thérapie', 'En thérapie'],
])('a search for "%s" finds "%s" alone', async (query, found) => {
  const titles = [
    'Kaamelott',
    'Koh-Lanta',
    'Koh-Lanta Saison 4',
    'Hors saison',
    'Hors-la-loi',
    'En thérapie',
  ];
  const series = titles.map((id) => ({ id, kind: 'series' }) as const);
  // The film also holds the name Kaamelott, so its absence shows that naming a season or a series
  // leaves films out.
  const { vod } = await openCatalogue([...series, { id: 'Kaamelott, premier volet' }]);
  const results = await vod.search(query);
  expect([idsOf(results.movies), idsOf(results.series)]).toEqual([[], [found]]);
  expect(idsOf(await vod.list('series', { query }))).toEqual([found]);
});

// The first rows pair digits, Roman numerals and number words. A year after a title narrows by
// release year, unless it belongs to the title, as in Blade Runner 2049. A row with only a query
// expects nothing: a bare year, a fragment such as "om" inside Roman, or a wish such as "film ce
// soir".
test.each([
  ['gladiator 2', 'Gladiator II'],
  ['les 7 mercenaires', 'Les Sept Mercenaires'],
  ['rocky cinq', 'Rocky V'],
  ['dune 2', 'Dune, deuxième partie'],
  ['dune deuxième partie', 'Dune, deuxième partie'],
  ['7', 'Se7en'],
  ['dune 2021', 'Dune'],
  ['blanche neige 2012', 'Blanche-Neige', 'Avant Blanche-Neige'],
  ['blancheneige 2012', 'Blanche-Neige'],
  ['les 3 frères', 'Les Trois Frères', 'Avant les Trois Frères'],
  ['roman 2026', 'Roman'],
  ['om 2026'],
  ['gladiator 2 2024', 'Gladiator II'],
  ['blade runner 2049', 'Blade Runner 2049'],
  ['2021'],
  ['film titanic', 'Titanic', 'Titanic, téléfilm'],
  ['films dune 2021', 'Dune'],
  ['film simpson', 'Les Simpson, le film'],
  ['film enfants'],
  ['film pour les enfants'],
  ['film ce soir'],
  ['film d’action'],
  ['série lupin'],
])('a search for "%s" finds the film "%s"', async (query, ...found) => {
  // Several titles are there to be near misses: "film enfants" must not find Pour les enfants, nor
  // "série lupin" the film Lupin III.
  const films: Record<string, number> = {
    'Gladiator II': 2024,
    'Les Sept Mercenaires': 1960,
    'Rocky V': 1990,
    'Dune, deuxième partie': 2024,
    Dune: 2021,
    Se7en: 1995,
    'Avant Blanche-Neige': 2012,
    'Blanche-Neige': 2012,
    'Avant les Trois Frères': 2014,
    'Les Trois Frères': 1995,
    Roman: 2026,
    'Blade Runner 2049': 2017,
    Titanic: 1997,
    'Titanic, téléfilm': 1996,
    'Les Simpson, le film': 2007,
    'Simpson Story': 2008,
    'Pour les enfants': 2000,
    'Ce soir au bal': 2001,
    'Mission d’action': 2002,
    'Lupin III': 1979,
  };
  const { vod } = await openCatalogue(Object.entries(films).map(([id, year]) => ({ id, year })));
  expect(idsOf((await vod.search(query)).movies)).toEqual(found);
});

test('the words of a wish only find what holds them as they are', async () => {
  const { vod } = await openCatalogue([{ id: 'Dune', year: 2021 }, { id: 'Gladiator II' }]);
  // Each wish succeeds only through some reading of its words: a year, the word for the kind, or 2
  // for II. With asTyped none of that applies, and nothing is found.
  for (const wish of ['dune 2021', 'film dune', 'gladiator 2']) {
    expect((await vod.search(wish)).movies).toHaveLength(1);
    expect((await vod.search(wish, 20, { asTyped: true })).movies).toEqual([]);
  }
});

test('a film’s page lists twelve other recent works of its first genre', async () => {
  // The film itself is left out, and so is the one that shares only its second genre. Of the
  // fourteen dramas, twelve are kept.
  const { vod } = await openCatalogue([
    { id: 'own', genres: ['Drame', 'Guerre'], addedAt: NOW },
    { id: 'a war', genres: ['Guerre'] },
    ...several(14, 'drama', { genres: ['Drame'] }),
  ]);
  // Five letters are enough to tell the three groups apart.
  expect(idsOf((await vod.movie('own'))?.similar ?? []).map((id) => id.slice(0, 5))).toEqual(
    Array(12).fill('drama'),
  );
});

// Six of 10 is exactly the allowed overlap of 0.6, so both rails stay; seven is above it, so the
// second goes.
test.each([
  [6, 2],
  [7, 1],
])('with %i of 10 works in common, %i of two rails stay', (shared, kept) => {
  // The second rail always has 18 works, so the shared ones are measured against the 10 of the
  // shorter rail.
  const rails = [several(10, 'a'), [...several(shared, 'a'), ...several(18 - shared, 'b')]];
  expect(withoutTwinRails(rails.map((items) => ({ items })))).toHaveLength(kept);
});

// Each row isolates a signal or two. A rating of 12 and 9 plays are capped at their full weight, a
// year before 1970 gives 0, and 2030 with 9 plays makes 0.1 + 0.05.
test.each([
  [{}, 0],
  [{ addedAt: NOW - 45 * DAY_MS }, 0.275],
  [{ addedAt: NOW + DAY_MS }, 0.55],
  [{ rating: 12 }, 0.3],
  [{ year: 1969 }, 0],
  [{ year: 1998 }, 0.05],
  [{ year: 2030, plays: 9 }, 0.15],
])('%j scores %d', (signals, score) => {
  expect(catalogueScore({ addedAt: null, rating: null, year: null, ...signals }, NOW)).toBeCloseTo(score);
});

test('equal scores go by addition time, then by French title', () => {
  const work = (title: string, addedAt: number | null = null) => ({
    title,
    addedAt,
    rating: null,
    year: null,
  });
  // A date of 1 is so old that its score is practically zero, a tie with the undated ones, and the
  // date then decides. A plain comparison of character codes would put Été after Zoo.
  const ranked = byCatalogueScore([work('Zoo'), work('Été'), work('Vieux', 1)], NOW);
  expect(ranked.map(({ title }) => title)).toEqual(['Vieux', 'Été', 'Zoo']);
});

// 6,240,000 ms make 104 minutes, while 29 seconds round to none and are left out. The genre shows
// here only where year and duration give nothing, and the seasons only where there are no episodes
// to count.
test('a card’s line tells what is known', () => {
  expect([
    movieMeta({ year: 2019, durationMs: 6_240_000, genres: ['Drame'] }),
    movieMeta({ year: null, durationMs: 29_000, genres: ['Drame'] }),
    seriesMeta({ year: 2020, seasonCount: 1, episodeCount: 1 }),
    seriesMeta({ year: null, seasonCount: 2, episodeCount: 0 }),
    seriesMeta({ year: null, seasonCount: null, episodeCount: null }),
  ]).toEqual(['2019 · 104 min', 'Drame', '2020 · 1 épisode', '2 saisons', '']);
});
