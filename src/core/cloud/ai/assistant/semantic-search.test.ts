/*
 * Runs whole searches against a test store and compares the ids that come back, and mostly their
 * order. The shared setup stores a few films and channels, attaches an embedder or none, and
 * builds the index. Tests that need other works mostly store them as series and read only the
 * series, so the shared films don't get in the way. Works stored after the setup have no vectors
 * until the catalogue is indexed again. The last tests follow the life of the index itself, when
 * embedders are replaced or fail.
 */
import { FakeEmbedder } from '@test/support/fake-embedder';
import { storeFrenchWorks } from '@test/support/french-works';
import { openTestServices } from '@test/support/services';
import { channelRow, vodRow } from '@test/support/store-rows';
import { describe, expect, test } from 'vitest';
import { fold, MINUTE_MS } from '@/core/base';
import { EmbeddingRepository, type VodRow } from '@/core/store';
import type { SemanticHit } from './candidates';
import { SemanticSearch } from './semantic-search';

/**
 * The title is handed to vodRow as its first argument and is what the tests expect back as the id,
 * so titles must differ within a test.
 */
function film(
  title: string,
  year: number | null,
  minutes: number | null,
  genres: string[],
  rating: number,
  fields: Partial<VodRow> = {},
) {
  // A null length stays null and is not turned into 0, as the tests rely on films of unknown
  // length.
  const durationMs = minutes && minutes * MINUTE_MS;
  // The plot is left out of this text, so a word found only in a plot is not among the searchable
  // words built here.
  const searchText = [title, fields.credits ?? '', ...genres].map(fold).join(' | ');
  return vodRow(title, {
    year,
    durationMs,
    genres,
    rating,
    searchText,
    ...fields,
  });
}

/**
 * Each film tries a different rule against "années 80 de moins de 2h" or "horreur": one is too
 * long, one too recent, one has no data, one bears the genre in its title only. The adult one
 * would fit with the best rating, so it would top the list if it were let through.
 */
const FILMS = [
  film('La Cave', 1982, 95, ['Horreur'], 7),
  film('Le Lac', 1986, 110, ['Drame'], 8, { plot: 'Un pêcheur solitaire affronte une tempête.' }),
  film('La Fresque', 1984, 180, ['Drame'], 9),
  film('Minuit', 2019, 100, ['Horreur'], 6),
  film('Sans fiche', null, null, [], 9.5),
  film('Horreur de vacances', 2004, 90, ['Comédie'], 5),
  film('Nuit torride', 1985, 80, ['Horreur'], 9.9, { adult: true }),
];

/**
 * Without an argument the search has no embedder and works by words alone.
 */
async function setUp(embedder: FakeEmbedder | null = null) {
  const services = await openTestServices();
  await storeFrenchWorks(services.store, 'movie', FILMS);
  const channels = Array.from({ length: 12 }, (_, index) =>
    channelRow(`stade ${index}`, { category: 'sport' }),
  );
  // Makes thirteen channels: twelve for sport, more than a search returns, and one in English for
  // the test on foreign channels.
  await services.store.library.applyChannels([channelRow('stade', { language: 'en' }), ...channels], [], 0);
  // Attached before indexing, so that the build uses this embedder.
  services.search.attachEmbedder(embedder);
  await services.search.indexCatalogue();
  return services;
}

const idsOf = (hits: readonly SemanticHit<{ id: string }>[]) => hits.map(({ item }) => item.id);

// The block runs once by words alone and once with vectors, and the same results must come out.
// Factories give each test a fresh embedder.
describe.each([
  ['without an embedder', () => null],
  ['with an embedder', () => new FakeEmbedder()],
])('%s', (_, embedder) => {
  test('constraints alone give the films that fit, the best rated first, then those that may', async () => {
    const { search } = await setUp(embedder());
    const { movies, series, channels } = await search.semantic('un film des années 80 de moins de 2h');
    // "Sans fiche" has the best rating of the three but comes last, since neither its year nor its
    // length is known. "La Fresque" is out with its 180 minutes.
    expect([idsOf(movies), series, channels]).toEqual([['Le Lac', 'La Cave', 'Sans fiche'], [], []]);
  });

  test('a genre gives its films first and none of another, whatever their titles say', async () => {
    const { search } = await setUp(embedder());
    const ids = idsOf((await search.semantic('un film d’horreur')).movies);
    // Sorted first, because the order of the two horror films is left open.
    expect(ids.slice(0, 2).sort()).toEqual(['La Cave', 'Minuit']);
    // A film without genres may follow or be absent. "Horreur de vacances" may not appear, being
    // listed as a comedy.
    expect(ids.slice(2).filter((id) => id !== 'Sans fiche')).toEqual([]);
  });

  test('a wish for a genre and a period finds them behind any number of better films, and adds no others', async () => {
    const { search, store } = await setUp(embedder());
    // The 700 dramas are rated above the westerns that fit, so a search that kept only the best
    // rated works before looking at genre and year would lose those.
    const series = [
      ...Array.from({ length: 700 }, (_, index) => film(`Mélo ${index}`, 1965, 90, ['Drame'], 9)),
      film('Le Convoi', 1962, null, ['Western'], 4),
      film('La Piste', 1968, null, ['Aventure', 'Western'], 5),
      film('Le Shérif', 1971, null, ['Western'], 8),
      film('Les Requins', 1964, null, ['Drame'], 1),
      film('Sans année', null, null, ['Western'], 9.8),
    ];
    await storeFrenchWorks(store, 'series', series);
    const find = async (wish: string) => idsOf((await search.semantic(wish)).series);
    // The two westerns of the sixties come by rating, 5 then 4. The one without a year follows
    // despite its 9.8, and the one from 1971 is left out.
    expect(await find('un western des années 60')).toEqual(['La Piste', 'Le Convoi', 'Sans année']);
    expect(await find('une série avec des requins')).toEqual(['Les Requins']);
  });

  test('a wish for children or the family gives what is listed for them, then cartoons, whatever the titles say', async () => {
    const { search, store } = await setUp(embedder());
    // The numbered titles speak of family but have no genre, so they can't be sure fits, however
    // many and well rated they are.
    await storeFrenchWorks(store, 'series', [
      ...Array.from({ length: 700 }, (_, index) => film(`Toute la famille ${index}`, null, null, [], 9)),
      film('Petit Ours', 2001, null, ['Jeunesse'], 3),
      film('Les Cousins', 2002, null, ['Comédie', 'Famille'], 4),
      film('Robots', 2003, null, ['Animation'], 8),
      film('South Park (Ne convient pas aux enfants)', 1997, null, ['Animation'], 7),
      film('Les Enfants du phare', 1999, null, ['Drame'], 8),
      film('Noël au phare', 1998, null, ['Drame'], 1),
    ]);
    // Gives the series just stored their vectors when an embedder is attached.
    await search.indexCatalogue();
    const find = async (wish: string) => idsOf((await search.semantic(wish)).series);
    for (const wish of ['une série pour les enfants', 'une série pour toute la famille', 'en famille']) {
      // "Les Cousins" and "Petit Ours" are rated 4 and 3, yet they precede "Robots" with its 8,
      // because a family or youth genre counts for more than animation.
      expect((await find(wish)).slice(0, 3)).toEqual(['Les Cousins', 'Petit Ours', 'Robots']);
    }
    // A drama is neither for families nor against them, so it stays possible. Here a word of the
    // title, and below the year, must bring it up in spite of its rating of 1.
    expect(await find('une série de Noël en famille')).toContain('Noël au phare');
    expect(await find('une série de 1998 pour les enfants')).toContain('Noël au phare');
  });

  test('a work asked for by its whole title comes first, whatever year, length or genre it names', async () => {
    const { search, store } = await setUp(embedder());
    const titles = [
      film('24 heures chrono', 2001, null, ['Action'], 8),
      film('Nuits de 1985', 2020, null, ['Drame'], 4, { adult: true }),
      film('La Guerre des étoiles', 1977, null, ['Aventure', 'Science-Fiction'], 8),
      film('Western', 2017, null, ['Drame'], 6),
      film('Sœurs de guerre', 2010, null, ['Drame'], 6),
    ];
    await storeFrenchWorks(store, 'series', titles);
    const find = async (wish: string) => idsOf((await search.semantic(wish)).series);
    // The second title is matched too, but its series is adult, so the answer is empty.
    expect([await find('24 heures chrono'), await find('nuits de 1985')]).toEqual([['24 heures chrono'], []]);
    // "Western" alone is read as the genre, not as the title of a drama, and no series stored here
    // has that genre.
    expect([await find('la guerre des étoiles'), await find('western')]).toEqual([
      ['La Guerre des étoiles'],
      [],
    ]);
    // The wish spells out "oe" where the title has a ligature, and both must meet. The other title
    // with "guerre" stays out.
    expect(await find('soeurs de guerre')).toEqual(['Sœurs de guerre']);
  });
});

// A row holds a wish and then the whole expected answer in order. Where several works match
// equally well, the rating decides: "une comédie drôle" lists the comedies rated 3, 2, 1 and 0,
// and the word "drôle" does not lift the title that contains it.
test.each([
  ['une série avec Louis de Funès', 'Louis de Funès intime', 'Fantômas', 'Le Corniaud'],
  ['une série avec Bourvil et de Funès', 'Le Corniaud'],
  ['Fantômas de Funès', 'Fantômas'],
  ['la meilleure série de Gérard Oury avec Bourvil', 'Le Corniaud'],
  ['une série avec Jean Dupont', 'Sang'],
  ['une série avec Bourvil Funès', 'Le Corniaud'],
  ['une série avec un pont', 'Le Pont'],
  ['une série gore', 'Sang', 'Lac'],
  ['une comédie avec Bourvil', 'Le Corniaud'],
  ['une comédie drôle', 'Fantômas', 'Le Corniaud', 'Comédie au phare', 'Drôle de drame'],
  ['une comédie drôle avec Bourvil', 'Le Corniaud'],
  ['comédie Bourvil', 'Le Corniaud'],
  ['une belle comédie', 'Fantômas', 'Le Corniaud', 'Comédie au phare', 'Drôle de drame'],
  ['une série de comédie drôle', 'Fantômas', 'Le Corniaud', 'Comédie au phare', 'Drôle de drame'],
  ['une comédie des années 60 de Jean Vigo', 'Fantômas', 'Le Corniaud', 'Comédie au phare'],
  ['une série des années 60 de Jean Vigo', 'Comédie au phare'],
  ['Comédie au phare 1965', 'Comédie au phare'],
  ['un bon Bourvil', 'Le Corniaud'],
  ['le dernier Gérard Oury', 'Le Corniaud'],
  ['bonjour, une série drôle avec Louis de Funès stp', 'Fantômas', 'Le Corniaud'],
  ['une comédie avec mon Jean', 'Fantômas', 'Le Corniaud', 'Comédie au phare', 'Drôle de drame'],
  ['Le Corniaud, la comédie avec Louis de Funès', 'Le Corniaud', 'Fantômas'],
  ['un Bourvil de plus', 'Le Corniaud'],
  ['une jolie série de Gérard Oury avec vous', 'Le Corniaud'],
  ['une jolie série sur un pont', 'Le Pont'],
  ['une jolie série sur un pont avec les enfants', 'Le Pont'],
  ['Nouveau sang', 'Nouveau Sang', 'Sang'],
])('"%s" finds titles, then the works of those people', async (wish, ...expected) => {
  const { search, store } = await setUp();
  // The credits are full of traps. One surname is also a genre word and another an adjective, and
  // "Lac" has the first name and the surname of the person credited in "Sang", but on two
  // different people, so a wish for that person must find "Sang" alone.
  await storeFrenchWorks(store, 'series', [
    film('Le Corniaud', 1965, null, ['Comédie'], 2, { credits: 'Gérard Oury · Bourvil, Louis de Funès' }),
    film('Fantômas', 1964, null, ['Comédie'], 3, { credits: 'Jean Marais, Louis de Funès' }),
    film('Louis de Funès intime', 2007, null, ['Documentaire'], 1),
    film('Le Pont', 2011, null, ['Drame'], 4),
    film('Comédie au phare', null, null, ['Comédie'], 1, { credits: 'Jean Vigo' }),
    film('Drôle de drame', 1937, null, ['Comédie'], 0, { credits: 'Marcel Carné · Camilla Belle' }),
    film('Nouveau Sang', 2001, null, ['Drame'], 1),
    film('Sang', 2012, null, ['Horreur'], 9, { credits: 'Jean Dupont' }),
    film('Lac', 2013, null, ['Horreur'], 8, { credits: 'Martin Gore · Jean Marais, Louise Dupont' }),
  ]);
  // The comparison is exact, so an extra work fails the case just as a missing one does.
  expect(idsOf((await search.semantic(wish)).series)).toEqual(expected);
});

test('films whose length nobody tells come after those that fit, and before those of other genres', async () => {
  // Opened without the shared setup, because this test reads the films and the shared ones would
  // mix with its own.
  const { search, store } = await openTestServices();
  // The 700 films without data are rated 9, above the westerns of unknown length, to show that a
  // known genre counts for more than a rating.
  await storeFrenchWorks(store, 'movie', [
    ...Array.from({ length: 700 }, (_, index) => film(`Sans fiche ${index}`, null, null, [], 9)),
    film('Le Convoi', 1962, 95, ['Western'], 3),
    film('La Piste', 1968, null, ['Western'], 4),
    film('La Ruée', 1990, null, ['Western'], 5),
    film('Le Shérif', 1965, 170, ['Western'], 8),
    film('Le Juge', 1990, 95, ['Drame'], 8),
    film('Petit Ours', 2001, null, ['Jeunesse'], 3),
  ]);
  const find = async (wish: string) => idsOf((await search.semantic(wish)).movies);
  const westerns = await find('un western pas trop long');
  // "Le Convoi" leads with the lowest rating of the westerns because its 95 minutes are known to
  // fit. The two without a length follow by rating, 5 then 4.
  expect(westerns.slice(0, 3)).toEqual(['Le Convoi', 'La Ruée', 'La Piste']);
  expect(westerns).not.toContain('Le Shérif');
  // Its length is unknown, but its genre answers the wish, which puts it before films that fit in
  // length only.
  expect((await find('un film pas trop long pour les enfants'))[0]).toBe('Petit Ours');
  // "La Ruée" drops out of the first places here, as 1990 is known not to fit while a missing
  // length is merely unknown.
  expect((await find('un western des années 60 pas trop long')).slice(0, 2)).toEqual([
    'Le Convoi',
    'La Piste',
  ]);
});

test('where no series is rated, a wish for a genre gives the newest first', async () => {
  const { search, store } = await setUp();
  // The position in the array becomes addedAt, so "Cap" with 2 is the newest and must come first.
  const unrated = ['Abri', 'Brume', 'Cap'].map((title, addedAt) =>
    vodRow(title, { genres: ['Drame'], searchText: fold(title), addedAt }),
  );
  await storeFrenchWorks(store, 'series', unrated);
  expect(idsOf((await search.semantic('une série, un drame')).series)).toEqual(['Cap', 'Brume', 'Abri']);
});

test('the works of those who are asked for come first, whatever the index finds nearer', async () => {
  const { search, store } = await setUp(new FakeEmbedder());
  // The first two titles share words with the wish and are rated higher. "Fantômas" is tied to the
  // person by its credits alone.
  await storeFrenchWorks(store, 'series', [
    film('Comédie avec Louis', 1990, null, ['Comédie'], 9),
    film('La Comédie de Louise', 1991, null, ['Comédie'], 8),
    film('Fantômas', 1964, null, ['Comédie'], 3, { credits: 'Jean Marais, Louis de Funès' }),
  ]);
  await search.indexCatalogue();
  const { mode, series } = await search.semantic('une série, une comédie avec Louis de Funès');
  // The mode is checked as well, since a fallback to words would leave the index out of the test.
  expect([mode, idsOf(series)[0]]).toEqual(['semantic', 'Fantômas']);
});

test('a film found by its meaning says so; when the embedder fails, the words still answer', async () => {
  // Kept in a variable so that the test can make it fail once the index is built.
  const embedder = new FakeEmbedder();
  const { search, logs } = await setUp(embedder);
  // The reason appears only when the meaning ranked the film better than the words did. It quotes
  // the query without "un", "dans" and "une".
  expect(await search.semantic('un pêcheur dans une tempête', { limit: 1 })).toMatchObject({
    mode: 'semantic',
    movies: [{ item: { id: 'Le Lac' }, reason: 'Ressemble à votre recherche : pêcheur, tempête' }],
  });

  // The setup has already indexed the catalogue, so the failure strikes the search and not the
  // build.
  embedder.error = new Error('Hors ligne');
  expect(await search.semantic('minuit')).toMatchObject({
    mode: 'lexical',
    movies: [{ item: { id: 'Minuit' }, reason: null }],
  });
  // The fallback must leave a trace in the log, as the answer itself shows no error.
  expect(logs().at(-1)).toMatchObject({ event: 'fallback', fields: { error: 'Hors ligne' } });
});

test('a curated search has nothing adult or foreign, even with the lock open', async () => {
  const { search, adult, library, store } = await setUp();
  await store.library.applyChannels([channelRow('torride tv', { adult: true })], [], 0);
  // The language filter is switched off and the adult lock opened, so whatever is still held back
  // is held back by the curated flag.
  await library.updatePreferences({ hideOtherLanguages: false });
  await adult.setPin('1234');
  await adult.unlock('1234');
  // Gathers one list from three places where something unwanted could show up: adult films, adult
  // channels and channels in another language.
  const find = async (curated: boolean) => [
    ...idsOf((await search.semantic('torride', { curated })).movies),
    ...idsOf((await search.semantic('torride', { curated })).channels),
    ...idsOf((await search.semantic('stade', { curated })).channels),
  ];
  const unwanted = ['Nuit torride', 'stade', 'torride tv'];
  // Shows first that the three can be found at all. Without this, the empty result below would
  // prove nothing.
  expect(await find(false)).toEqual(expect.arrayContaining(unwanted));
  expect((await find(true)).filter((id) => unwanted.includes(id))).toEqual([]);
});

test('a wish for channels gives ten at most, and no film', async () => {
  const { search } = await setUp();
  // The setup stores more than ten channels and the limit asks for 50, so the ten come from a cap
  // on channels.
  const { channels, movies } = await search.semantic('une chaîne de sport', { limit: 50 });
  expect([channels.length, movies]).toEqual([10, []]);
});

test('a build held by playback still ends when its embedder was replaced meanwhile', async () => {
  const { store, vod, library } = await setUp();
  // A search of its own over the same store, with a sleep that returns at once, so that waiting
  // for playback to end takes no real time.
  const search = new SemanticSearch({ store, vod, library, sleep: async () => {} });
  search.attachEmbedder(new FakeEmbedder());
  search.setPlaybackActive(true);
  // Not awaited here: the build is held by playback, and the embedder has to be replaced before it
  // goes on.
  const held = search.indexCatalogue();
  search.attachEmbedder(new FakeEmbedder());
  search.setPlaybackActive(false);
  // The count depends on the rows stored by setUp, so adding a film or a channel there changes it
  // here and in the next test.
  expect(await held).toMatchObject({ embedded: 19, failed: null });
});

test('the vectors of the old model go only once the attached one has a complete index', async () => {
  const first = new FakeEmbedder();
  const { search, store } = await setUp(first);
  // The other modelId keeps its vectors apart from those of the first embedder, and the error
  // makes its first build fail.
  const second = Object.assign(new FakeEmbedder(16, new Error('Quota')), { modelId: 'second' });
  // Counts through a repository opened for the given model, whichever embedder the search has
  // attached.
  const countOf = ({ modelId, dimensions }: FakeEmbedder) =>
    new EmbeddingRepository(store.database, modelId, dimensions).count();

  search.attachEmbedder(second);
  expect((await search.indexCatalogue()).failed).toBe('Quota');
  // The index of the new model is incomplete, so the search answers by words, while the 19 old
  // vectors stay in place.
  expect((await search.semantic('tempête')).mode).toBe('lexical');
  expect(await countOf(first)).toBe(19);

  second.error = null;
  // Started without waiting, so that the first embedder is attached again before the build ends.
  // The overtaken build must not delete the vectors of the model now in use.
  const overtaken = search.indexCatalogue();
  search.attachEmbedder(first);
  await overtaken;
  expect(await countOf(first)).toBe(19);
  // Now the attached model has its complete index, and what the second one left behind is removed.
  await search.indexCatalogue();
  expect(await countOf(second)).toBe(0);

  // With no embedder, indexing reports a reason in its result instead of throwing.
  search.attachEmbedder(null);
  expect((await search.indexCatalogue()).failed).toBe(
    'Recherche sémantique indisponible : aucun modèle installé',
  );
});
