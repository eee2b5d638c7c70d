/*
 * Checks the catalogue's rules as plain functions, without rendering a page: reading and counting
 * filters, choosing and ordering the sections, the hero's label, and the texts for full and empty
 * catalogues. Small fixtures stand for the services' data, and each case overrides only the fields
 * it is about. One test goes further and sends stubbed services through `readCatalogue` into
 * `discoverySections`, so that the amounts read and the removal of repeats are checked together.
 */
import { poster } from '@test/support/posters';
import { describe, expect, test, vi } from 'vitest';
import type { IvroServices } from '@/core/services';
import type { CatalogueSummary, ContinueWatchingItem } from '@/core/vod';
import {
  activeFilterCount,
  type CatalogueFilter,
  emptyFilterCopy,
  filterFromParams,
  isFiltered,
  NO_FILTER,
} from './filter/catalogue-filter';
import { noFilmsCopy, noSeriesCopy, subLine } from './page/catalogue-copy';
import { type CatalogueData, readCatalogue } from './page/catalogue-data';
import { movieHeroLabel, seriesHeroAction } from './page/hero-actions';
import { discoverySections } from './page/sections';

// Vitest hoists these mocks above the imports, so the modules under test already get them. Each
// swaps a whole index for one module of rules or text helpers, which keeps the components of that
// index out of the test.
vi.mock('@/ui', () => import('@/ui/text/format'));
vi.mock('@/features/posters', () => import('@/features/posters/hero/hero-rules'));

const filterOf = (fields: Partial<CatalogueFilter>) => ({ ...NO_FILTER, ...fields });
/**
 * Makes one poster per character, so 'abc' is three posters with the ids a, b and c. The expected
 * strings below spell rails the same way.
 */
const posters = (ids: string) => [...ids].map((id) => poster(id));

const VIEW: CatalogueSummary = {
  count: 1200,
  versions: 1,
  episodes: 30,
  genres: [],
  waitingGenres: [],
  languages: [],
  needsResync: false,
  hidden: 0,
  toConfirm: 0,
  adult: { available: false, locked: true, count: 0 },
};

describe('the filter', () => {
  // A filter can narrow without counting: the search, `all` and `toConfirm` switch to the grid but
  // add nothing to the number on the filter button. Blanks alone are no search.
  test.each<[Partial<CatalogueFilter>, boolean, number]>([
    [{ query: '  ' }, false, 0],
    [{ query: 'a' }, true, 0],
    [{ all: true }, true, 0],
    [{ toConfirm: true }, true, 0],
    [{ sort: 'title' }, true, 1],
    [{ sort: 'year', genre: 'Drame', language: 'en', adult: true }, true, 4],
  ])('%o narrows: %s, and counts %i', (fields, narrows, count) => {
    expect([isFiltered(filterOf(fields)), activeFilterCount(filterOf(fields))]).toEqual([narrows, count]);
  });

  // The search wins over the other parameters, so the rating order of the first link is dropped.
  // An empty `q` is passed over, whereas an empty genre resets the filter. An unknown order gives
  // null, which leaves the page as it was.
  test.each([
    [{ q: 'mer', sort: 'rating' }, filterOf({ query: 'mer' })],
    [{ q: '', sort: 'recent' }, filterOf({ all: true })],
    [{ sort: 'rating' }, filterOf({ sort: 'rating', all: true })],
    [{ genre: 'Comédie' }, filterOf({ genre: 'Comédie', all: true })],
    [{ genre: '' }, NO_FILTER],
    [{ sort: 'longest' }, null],
  ])('follows the link %o', (params, expected) => {
    expect(filterFromParams(params)).toEqual(expected);
  });

  // These rows pair filters to fix which one the text speaks of: the search before `toConfirm`,
  // that before `adult`, that before the language, and the language before the genre.
  test.each([
    ['series', { toConfirm: true, adult: true }, 'Aucune série à confirmer', 'chaque série'],
    ['movie', { adult: true, language: 'en' }, 'Aucun film adulte', 'code saisi'],
    ['movie', { toConfirm: true, query: ' mer ' }, 'Aucun film pour «\u202fmer\u202f»', 'autre titre.'],
    ['movie', { query: 'mer', genre: 'Drame' }, 'Aucun film pour «\u202fmer\u202f»', 'Tout.'],
    ['movie', { query: 'mer', language: 'en' }, 'Aucun film pour «\u202fmer\u202f»', 'Vos langues'],
    [
      'movie',
      { language: 'en', genre: 'Drame' },
      'Aucun film Drame avec l’audio EN pour l’instant',
      'examen',
    ],
    ['series', { genre: 'Drame' }, 'Aucune série dans ce genre', 'Choisissez Tout'],
  ] as const)('explains an empty %s grid for %o', (kind, fields, title, text) => {
    expect(emptyFilterCopy(kind, filterOf(fields))).toEqual({ title, text: expect.stringContaining(text) });
  });
});

describe('the sections', () => {
  // The hero holds a, which also begins the picks, the trends and the additions, so each of them
  // has a repeat to lose.
  const DATA: CatalogueData = {
    view: { ...VIEW, waitingGenres: ['Guerre', 'Sport'] },
    heroes: posters('a'),
    forYou: { items: posters('abcd'), why: null },
    because: [
      { seed: poster('x'), items: posters('abc') },
      { seed: poster('y'), items: posters('ab') },
    ],
    unconfirmed: posters('u'),
    trends: posters('abcd'),
    recent: posters('abcdefg'),
    rails: [{ genre: 'Drame', count: 3, items: posters('abc') }],
    resume: [],
    progress: { running: true, examined: 3, total: 9 },
  };
  // Writes a rail as its title and ids, and other sections as their bare kind, so that order and
  // contents compare in one list.
  const outline = (...args: Parameters<typeof discoverySections>) =>
    discoverySections(...args).map((section) =>
      section.kind === 'rail'
        ? `${section.title}: ${section.items.map(({ id }) => id).join('')}`
        : section.kind,
    );

  test('come in order, and the picks, trends and additions don’t repeat what stands above', () => {
    // With a in the hero, the picks abcd keep bcd. The trends abchij then lose a, b and c and keep
    // hij, and the additions lose all of these and keep efgk. The rail for x still has a, and the
    // one for y is left out with its two titles.
    const more = { trends: posters('abchij'), recent: posters('abcdefghijk') };
    expect(outline('movie', { ...DATA, ...more })).toEqual([
      'Pour vous: bcd',
      'Parce que vous avez regardé «\u202fx\u202f»: abc',
      'Langue à confirmer: u',
      'Tendances dans mes sources: hij',
      'Récemment ajoutés: efgk',
      'Drame: abc',
      'note',
    ]);
  });

  test.each([
    ['the picks follow a taste', { items: posters('abcd'), why: 'd’après vos goûts : Drame' }],
    ['the picks are too few for a row', { items: posters('abc'), why: null }],
  ])('have all the trends where %s', (_, forYou) => {
    // Without the hero's a the trends are bcd. In the first case they stay whole although the
    // picks show the same three titles, because those picks carry a reason. In the second the
    // picks come down to b and c, are not shown, and so take nothing away.
    expect(outline('movie', { ...DATA, forYou })).toContain('Tendances dans mes sources: bcd');
  });

  test('have full rails of trends and additions, even where both begin with the same titles', async () => {
    // The picks take 18 to 35 and the trends 0 to 17, so the additions can only begin at 36.
    // Filling 18 places from there needs titles up to 53, hence a reading of at least 54 and a
    // fixture longer than that.
    const newest = Array.from({ length: 60 }, (_, index) => poster(`${index}`));
    const none = async () => [];
    const vod = {
      // A call without a limit gets nothing, so a rail can't be filled by a reading that forgot to
      // ask for an amount.
      list: async (_: string, { limit = 0 }) => newest.slice(0, limit),
      popular: async (_: string, limit: number) => newest.slice(0, limit),
      catalogue: async () => VIEW,
      forYou: async () => ({ items: newest.slice(18, 36), why: null }),
      continueWatching: none,
      spotlights: none,
      becauseYouWatched: none,
      genreRails: none,
      toConfirm: none,
    };
    const services = { vod, importer: { vodAudioProgress: async () => DATA.progress } };
    const data = await readCatalogue(services as unknown as IvroServices, 'movie', () => {});
    const rails = discoverySections('movie', data).filter((section) => section.kind === 'rail');
    expect(rails.map(({ key, items }) => [key, items.length, items[0]?.id])).toEqual([
      ['for-you', 18, '18'],
      ['trends', 18, '0'],
      ['recent', 18, '36'],
    ]);
  });

  test('leave out a rail that the hero brings below three titles', () => {
    // With a, b and e in the hero, the picks and the trends are both left with c and d, one short
    // of a rail.
    expect(outline('series', { ...DATA, heroes: posters('abe') }).join()).not.toMatch(
      /Pour vous|Tendances|Récemment/,
    );
  });

  test('tell how far the language check is, for films only', () => {
    // Looks the section up by key, since its place in the list depends on the other sections.
    const why = (kind: 'movie' | 'series') =>
      discoverySections(kind, DATA).find(({ key }) => key === 'unconfirmed');
    expect(why('movie')).toMatchObject({ why: 'Analyse de la langue… 3 / 9 films.' });
    expect(why('series')).toMatchObject({ why: expect.stringContaining('ces séries') });
  });
});

describe('the hero', () => {
  // The casts let these items carry just the few fields that the cases set.
  const film = (id: string, leftMin: number | null) =>
    ({ kind: 'movie', movie: { id }, resume: { leftMin } }) as ContinueWatchingItem;
  const episodeOf = (id: string, episode: number) =>
    ({ kind: 'episode', series: { id }, season: 2, episode }) as ContinueWatchingItem;

  // Film a has 12 minutes left in the last case too, but b comes before it in the list, and the
  // label is the plain "Lecture". An unknown remainder keeps "Reprendre" and drops the minutes.
  test.each([
    ['Reprendre · 12 min', [film('a', 12)]],
    ['Reprendre', [film('a', null)]],
    ['Lecture', [film('b', 5), film('a', 12)]],
  ])('of a film says "%s"', (label, resume) => {
    expect(movieHeroLabel('a', resume)).toBe(label);
  });

  test('of a series resumes its latest episode, or leads to them all', () => {
    // Unlike a film, series a is found behind another title. Of its two entries the first, episode
    // 5, is resumed. Series c has no entry, so `play` is null.
    const resume = [episodeOf('b', 1), episodeOf('a', 5), episodeOf('a', 4)];
    expect(seriesHeroAction('a', resume)).toEqual({
      label: 'Reprendre S2 É5',
      play: { season: 2, episode: 5 },
    });
    expect(seriesHeroAction('c', resume)).toEqual({ label: 'Épisodes', play: null });
  });
});

// `VIEW` supplies the fields that a row leaves out, such as its 30 episodes and 1 version. A null
// number of episodes drops that part of the line instead of reading as 0.
test.each([
  ['movie', {}, '1\u202f200 films dans vos langues · 1 version regroupée'],
  ['movie', { count: 0, toConfirm: 2 }, '0 film dans vos langues · 2 langues à confirmer'],
  ['series', { count: 2 }, '2 séries · 30 épisodes'],
  ['series', { count: 2, episodes: null }, '2 séries'],
] as const)('the %s page sums up %o', (kind, view, expected) => {
  expect(subLine(kind, { ...VIEW, ...view })).toBe(expected);
});

// The title about missing language tags needs all three conditions: other languages hidden,
// untagged titles hidden, and at least one title held back. Changing any one of them brings the
// general title back.
test.each([
  [true, false, 9, 'Aucune langue indiquée', 'Aucune langue indiquée'],
  [true, false, 0, 'Aucun film dans vos langues', 'Aucune série dans vos langues'],
  [true, true, 9, 'Aucun film dans vos langues', 'Aucune série dans vos langues'],
  [false, false, 0, 'Aucun film dans vos langues', 'Aucune série dans vos langues'],
])(
  'an empty catalogue, hiding other languages: %s, showing untagged titles: %s, %i hidden',
  (hides, shows, hidden, films, series) => {
    const policy = { hideOtherLanguages: hides, showUntaggedVod: shows };
    const progress = { running: true, examined: 0, total: 9 };
    expect(noFilmsCopy(policy, progress, { hidden })).toMatchObject({
      title: films,
      text: expect.stringMatching(/^Analyse/),
    });
    // A check that is running with a total of 0 has nothing to report, so the text must not begin
    // with its progress.
    expect(noFilmsCopy(policy, { ...progress, total: 0 }, { hidden }).text).not.toMatch(/^Analyse/);
    expect(noSeriesCopy(policy, { hidden }).title).toBe(series);
  },
);
