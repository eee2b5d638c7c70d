/*
 * Checks how films, series and episodes are listed, counted and searched, on a test store opened
 * before each test with one source, "a". Entries go in through the library and works through
 * `apply`; the two meet by canonical key, and the language policy judges a work by the entries
 * under its key. The first group covers that policy, the second a small catalogue whose works have
 * no entries, the last the episodes, which are entries themselves.
 */
import { openTestStore } from '@test/support/store';
import { ANY_WORK, entryRow, FRENCH_WORKS, newSource, vodRow } from '@test/support/store-rows';
import { beforeEach, describe, expect, test } from 'vitest';
import { fold } from '@/core/base';
import type { EntryRow, Store, VodFilter, VodListOptions, VodRepository } from '@/core/store';
import { vodWhere } from './visibility';

let store: Store;
let vod: VodRepository;
beforeEach(async () => {
  store = await openTestStore();
  vod = store.vod;
  await store.sources.insert(newSource('a'));
});

/**
 * One string checks both which films are listed and their order; it is empty when there are none.
 */
const listed = async (filter: VodFilter, options?: VodListOptions) =>
  (await vod.list('movie', filter, options)).map(({ movie }) => movie?.id).join(' ');
/**
 * The cases below put the confidence that decides a language above 0.2 and no higher than 0.3, so
 * the default counts as decided.
 */
const spoken = (language: string, languageConfidence = 0.5) => ({ language, languageConfidence });
/**
 * All share one canonical key unless `fields` gives another, so they are versions of a single
 * film.
 */
const version = (key: string, fields: Partial<EntryRow>) =>
  entryRow(key, { kind: 'movie', canonicalKey: 'mv:film', ...fields });

describe('the language policy', () => {
  // Each row gives the film's versions, what changes in the filter, and whether the film shows. A
  // version called VF but decided as English has the trait 64 (spoken), which is never accepted by
  // itself, and "<en>" isn't preferred: hidden. At 0.2 the hint is ignored, the trait is 4 (VF),
  // and the film shows. An order of only VF accepts 4 | 8 = 12, so VFQ (8) passes and MULTI (16)
  // doesn't.
  test.each<[string, Partial<EntryRow>[], Partial<VodFilter>, boolean]>([
    ['subtitled', [{ audioVersion: 'VOSTFR' }], {}, true],
    ['subtitled, not wanted', [{ audioVersion: 'VOSTFR' }], { includeVostfr: false }, false],
    [
      'dubbed beside a decided foreign version',
      [{ audioVersion: 'VF', ...spoken('fr') }, spoken('en')],
      {},
      true,
    ],
    ['called dubbed, but heard in English', [{ audioVersion: 'VF', ...spoken('en') }], {}, false],
    ['called dubbed, with a faint foreign hint', [{ audioVersion: 'VF', ...spoken('en', 0.2) }], {}, true],
    ['subtitled, its own language heard', [{ audioVersion: 'VOSTFR', ...spoken('en') }], {}, true],
    ['two preferred languages', [spoken('fr'), spoken('en')], { preferredLanguages: ['en', 'fr'] }, true],
    ['Québec dubbing for who takes VF', [{ audioVersion: 'VFQ' }], { audioVersionOrder: ['VF'] }, true],
    [
      'a version left out of the order',
      [{ audioVersion: 'MULTI', ...spoken('fr') }],
      { audioVersionOrder: ['VF'] },
      false,
    ],
    ['dubbed, for who does not want French', [{ audioVersion: 'VF' }], { preferredLanguages: ['en'] }, false],
    [
      'original in a preferred language',
      [{ audioVersion: 'VO', ...spoken('en', 0.3) }],
      { preferredLanguages: ['en'] },
      true,
    ],
    ['untagged', [{}], {}, false],
    ['untagged, wanted', [{}], { showUntagged: true }, true],
    ['untagged, wanted, beside a foreign version', [{}, spoken('en')], { showUntagged: true }, true],
    ['no preferred language', [spoken('fr')], { preferredLanguages: [] }, false],
    [
      'only untagged, without preferred language',
      [{}, spoken('en')],
      { preferredLanguages: [], onlyUntagged: true },
      true,
    ],
    ['only untagged, but dubbed', [{ audioVersion: 'VF' }], { onlyUntagged: true }, false],
    ['foreign, policy off', [spoken('en')], { hideOtherLanguages: false }, true],
  ])('%s', async (_, versions, change, isVisible) => {
    const filter = { ...FRENCH_WORKS, ...change };
    // An entry under another key, for which no work is applied: it must not count for the film.
    const other = version('other', { canonicalKey: 'mv:other', ...spoken('de') });
    await store.library.syncEntries(
      'a',
      [other, ...versions.map((fields, index) => version(`v${index}`, fields))],
      1,
    );
    await vod.apply('movie', [vodRow('film')], [], 1);
    // The rule is asked for three times and must agree: by `list`, by `getMatching`, and by the
    // bare condition on the movies table, where an unprefixed `canonical_key` has to mean the
    // work's and not an entry's.
    const { sql, params } = vodWhere(filter);
    expect({
      listed: (await listed(filter)) === 'film',
      matches: (await vod.getMatching('movie', ['film'], filter)).length === 1,
      withoutPrefix:
        (await store.database.driver.all(`SELECT 1 FROM movies WHERE ${sql}`, params)).length === 1,
    }).toEqual({ listed: isVisible, matches: isVisible, withoutPrefix: isVisible });
  });

  test('lists and remembered counts follow the entries at once, before any rebuild', async () => {
    const visibleAfter = async (change: () => Promise<unknown>) => {
      // These calls come before the change, so that anything they remember is there to go stale.
      // After it, the remembered list must equal one that is read anew.
      await vod.apply('movie', [vodRow('film')], [], 1);
      await vod.count('movie', FRENCH_WORKS);
      await vod.rememberedList('movie', FRENCH_WORKS, {});
      await change();
      expect(await vod.rememberedList('movie', FRENCH_WORKS, {})).toEqual(
        await vod.list('movie', FRENCH_WORKS),
      );
      return [await listed(FRENCH_WORKS), (await vod.count('movie', FRENCH_WORKS)).items];
    };
    const [shown, hidden] = [
      ['film', 1],
      ['', 0],
    ];
    const french = version('fr', { sourceId: 'b', ...spoken('fr') });
    const reading = { id: 'a:en', ...spoken('fr'), languageStatus: 'decided', audioVersion: null } as const;
    await store.sources.insert(newSource('b'));
    // Each step starts from what the one before left, so their order matters: the English version
    // alone hides the film, and the French one of source "b" shows it for as long as that source
    // exists and is enabled.
    expect(
      await visibleAfter(() => store.library.syncEntries('a', [version('en', spoken('en'))], 1)),
    ).toEqual(hidden);
    expect(await visibleAfter(() => store.library.syncEntries('b', [french], 1))).toEqual(shown);
    expect(await visibleAfter(() => store.sources.setEnabled('b', false))).toEqual(hidden);
    expect(await visibleAfter(() => store.sources.setEnabled('b', true))).toEqual(shown);
    expect(await visibleAfter(() => store.sources.remove('b'))).toEqual(hidden);
    // Only the English entry is left by now. Reading it as French is enough to show the film
    // again.
    expect(await visibleAfter(() => store.library.applyClassification([reading]))).toEqual(shown);
  });

  // A series entry and the episodes with its `seriesRef` form one listing, such as "a:1". Whether
  // an untagged entry counts is decided within each listing.
  const listing = (seriesRef: string, fields: Partial<EntryRow>) =>
    entryRow(`xt_series_${seriesRef}`, {
      kind: 'series',
      canonicalKey: 'sr:s',
      meta: { seriesRef },
      ...fields,
    });
  const episodeOf = (seriesRef: string, episode: number, fields: Partial<EntryRow> = {}) =>
    entryRow(`xt_ep_${seriesRef}${episode}`, {
      kind: 'series-episode',
      canonicalKey: 'sr:s',
      episode,
      meta: { seriesRef },
      ...fields,
    });
  // Listed in English with an untagged episode, the series has the traits 64 + 1 = 65, but the
  // highest of its only listing is 64, so the 1 is taken off and it doesn't wait. Listed twice,
  // once wholly untagged, the highest are 1 and 64: the 1 stays, and it waits.
  test.each<[string, EntryRow[], boolean]>([
    ['whose language nothing tells', [listing('1', {}), episodeOf('1', 1)], true],
    ['listed in English, its episodes untagged', [listing('1', spoken('en')), episodeOf('1', 1)], false],
    ['one of whose episodes is heard in French', [episodeOf('1', 1, spoken('fr')), episodeOf('1', 2)], false],
    ['listed as dubbed', [listing('1', { audioVersion: 'VF' }), episodeOf('1', 1)], false],
    [
      'one of whose episodes is heard in English',
      [listing('1', {}), episodeOf('1', 1, spoken('en')), episodeOf('1', 2)],
      false,
    ],
    [
      'that is also listed in English',
      [listing('1', {}), episodeOf('1', 1), listing('2', spoken('en')), episodeOf('2', 1, spoken('en'))],
      true,
    ],
  ])('an untagged series %s waits for its language to be confirmed: %s', async (_, entries, isWaiting) => {
    await store.library.syncEntries('a', entries, 1);
    await vod.apply('series', [vodRow('s', { canonicalKey: 'sr:s' })], [], 1);
    const found = await vod.list('series', { ...FRENCH_WORKS, onlyUntagged: true });
    expect(found).toHaveLength(isWaiting ? 1 : 0);
    // The two lists may not overlap: a series in both would stand here twice, while `showUntagged`
    // lists it once.
    const shown = [...found, ...(await vod.list('series', FRENCH_WORKS))];
    expect(await vod.list('series', { ...FRENCH_WORKS, showUntagged: true })).toEqual(shown);
  });
});

describe('a catalogue', () => {
  // "a" has no year, rating or duration, and comes last in both orders by year. The genre "Drame
  // social" and the language "fra" of "c" begin like "Drame" and "fr", so a match on part of a
  // value would wrongly list it. "x" is the only adult work.
  beforeEach(() =>
    vod.apply(
      'movie',
      [
        vodRow('a', {
          genres: ['Drame'],
          audioLanguages: ['en', 'fr'],
          searchText: '100% vrai',
          variantCount: 3,
        }),
        vodRow('b', {
          year: 1990,
          rating: 9,
          addedAt: 1,
          durationMs: 90,
          genres: ['Drame', 'Action'],
          audioLanguages: ['fr'],
        }),
        vodRow('c', {
          year: 2020,
          rating: 5,
          addedAt: 2,
          durationMs: 120,
          genres: ['Drame social'],
          audioLanguages: ['fra'],
        }),
        vodRow('x', { year: 2020, addedAt: 3, adult: true, genres: ['Adultes'] }),
      ],
      [],
      1,
    ),
  );
  const family = { ...ANY_WORK, includeAdult: false };

  test.each<[VodListOptions, string]>([
    [{}, 'a b c x'],
    [{ sort: 'recent' }, 'x c b a'],
    [{ sort: 'rating' }, 'b c a x'],
    [{ sort: 'year' }, 'x c b a'],
    [{ sort: 'year-asc' }, 'b c x a'],
    [{ genre: 'Drame' }, 'a b'],
    [{ language: 'fr' }, 'a b'],
    [{ language: 'fra' }, ''],
    [{ knownDuration: true }, 'b c'],
    [{ maxDurationMs: 90 }, 'b'],
    [{ terms: ['%', 'vrai'] }, 'a'],
  ])('%j lists "%s", in one page or in many', async (options, expected) => {
    expect(await listed(ANY_WORK, options)).toBe(expected);
    // Pages of one film, asked for together. "x c b a" has to give "c", "b", "a" and an empty
    // page, which is dropped, since the family filter leaves "x" out without leaving a gap.
    const pages = [0, 1, 2, 3].map((offset) => listed(family, { ...options, limit: 1, offset }));
    expect((await Promise.all(pages)).filter(Boolean)).toEqual(
      expected.split(' ').filter((id) => id && id !== 'x'),
    );
  });

  // The total isn't cut by the limit: "dune" with a limit of 2 lists two films and counts 3. A
  // ligature and its two letters find the same films, whichever of them was typed or stored.
  test.each([
    [['dune'], 2, 'd1 d2', 3],
    [['dune'], 9, 'd1 d2 d3', 3],
    [['dune', 'messie'], 2, 'd2', 1],
    [['arrakis'], 2, '', 0],
    [['coeur'], 2, 'c1 c2', 2],
    [['cœur'], 2, 'c1 c2', 2],
  ])('a search for %j that wants %d films lists "%s" and counts %d', async (terms, limit, listed, total) => {
    // "d3" goes in first, so a list in the order of insertion would fail.
    const texts = { d3: 'dune', d1: 'dune', d2: 'dune le messie', c1: 'cœurs', c2: 'coeurs' };
    const films = Object.entries(texts).map(([id, searchText]) => vodRow(id, { searchText }));
    await vod.apply('movie', films, [], 1);
    for (const filter of [family, ANY_WORK]) {
      const found = await vod.search('movie', filter, terms, limit);
      expect([found.found.map(({ item }) => item.movie?.id).join(' '), found.total]).toEqual([listed, total]);
    }
  });

  test('titles are in French order, whatever their accents, ligatures and capitals', async () => {
    const titles = ['À bout de souffle', 'abeilles', 'Ça', 'Dune', 'Été 85', 'Île', 'Œdipe', 'Oscar', 'Zoo'];
    // The ids run from 9 down to 1, against the expected order. The films share one year and none
    // sets `addedAt`, so the title has to settle the other two sorts as well.
    const films = titles.map((title, index) =>
      vodRow(`${9 - index}`, { title, searchText: fold(title), year: 3000 }),
    );
    // The keys in the third argument are removed in the same call, which leaves only the nine
    // titles to list.
    await vod.apply('movie', films, ['mv:a', 'mv:b', 'mv:c', 'mv:x'], 1);
    for (const sort of ['title', 'recent', 'year'] as const) {
      const listed = await vod.list('movie', ANY_WORK, { sort });
      expect(listed.map(({ movie }) => movie?.title)).toEqual(titles);
    }
  });

  test('adult works are listed alone only where they are allowed at all', async () => {
    expect(await listed(ANY_WORK, { adultOnly: true })).toBe('x');
    // Where adult works are excluded, `adultOnly` changes nothing instead of giving an empty list.
    // `adultCount` still counts the hidden one.
    expect(await listed(family, { adultOnly: true })).toBe('a b c');
    expect(await vod.adultCount('movie', family)).toBe(1);
    expect(await vod.adultIds('movie', ['a', 'x'])).toEqual(new Set(['x']));
  });

  test('is counted by genre and language, and counted anew once a work goes', async () => {
    // The versions are the 3 of "a" and one each for "b" and "c". In the tally below, "fra" isn't
    // counted as a language, neither by itself nor under "fr".
    expect(await vod.count('movie', family)).toEqual({ items: 3, versions: 5 });
    expect(await vod.tally('movie', family)).toEqual({
      items: 3,
      versions: 5,
      languages: [
        { code: 'fr', count: 2 },
        { code: 'en', count: 1 },
      ],
      genres: [
        { genre: 'Drame', count: 2 },
        { genre: 'Action', count: 1 },
        { genre: 'Drame social', count: 1 },
      ],
    });
    await vod.apply('movie', [], ['mv:b', 'mv:c'], 2);
    expect(await vod.genres('movie', family)).toEqual([{ genre: 'Drame', count: 1 }]);
    // What is left is "Drame" of "a" and "Adultes" of "x": the genres of a removed work go with
    // it.
    expect(await store.database.driver.all('SELECT 1 FROM vod_genres')).toHaveLength(2);
  });

  test('people make a work findable', async () => {
    expect((await vod.get('movie', 'b'))?.movie).not.toHaveProperty('cast');
    await vod.setPeople('movie', 'b', ['Agnès Varda'], []);
    // The name is found without its accent, and the duration shows that `setPeople` keeps the
    // other fields.
    expect((await vod.list('movie', ANY_WORK, { terms: ['agnes'] }))[0]?.movie).toMatchObject({
      id: 'b',
      directors: ['Agnès Varda'],
      durationMs: 90,
    });
  });

  test('a write that fails leaves the works as they were', async () => {
    // The id "c" already belongs to another key, so this row breaks a unique constraint. The same
    // call retitles "b" and removes "a", and neither change may last.
    const clash = vodRow('c', { canonicalKey: 'mv:twin' });
    await expect(vod.apply('movie', [vodRow('b', { title: 'z' }), clash], ['mv:a'], 2)).rejects.toThrow(
      /UNIQUE/,
    );
    expect(await listed(ANY_WORK)).toBe('a b c x');
  });
});

describe('episodes', () => {
  const episode = (number: number, meta: EntryRow['meta'], key = `xt_ep_${number}`) =>
    entryRow(key, { kind: 'series-episode', canonicalKey: 'sr:s', season: 1, episode: number, meta });

  // The Cyrillic case depends on paging. SQL can't rule out titles in another script, so all 20
  // decoys are candidates and come first by episode number. With a limit of 1 the pages hold 3, 12
  // and 48 rows, and the match is only reached in the third.
  test.each([
    [['depart'], 5, ['Le Départ', 'DÉPART (2)', 'De\u0301part à trois']],
    [['depart'], 1, ['Le Départ']],
    [['depart', 'trois'], 5, ['De\u0301part à trois']],
    [['œuvre'], 5, ['Œuvre']],
    [['œ'], 5, ['Œuvre']],
    [['oeuvre'], 5, ['Œuvre']],
    [['2'], 5, ['DÉPART (2)']],
    [['мир'], 1, ['МИР']],
    [[], 5, []],
  ])('searching %j, at most %d, finds %j', async (terms, limit, expected) => {
    // Their plot holds a searched word, which must not count, as only titles are searched.
    const decoys = Array.from({ length: 20 }, (_, index) =>
      episode(index, { episodeTitle: 'Другой', plot: 'le depart' }),
    );
    const titled = ['Le Départ', 'DÉPART (2)', 'De\u0301part à trois', 'Œuvre', 'МИР'].map(
      (episodeTitle, index) => episode(30 + index, { episodeTitle }),
    );
    // The entry "zz" is a second one of episode 30, which must still be found only once. Episode
    // 40 has no title at all and must not match or fail.
    await store.library.syncEntries(
      'a',
      [...decoys, ...titled, episode(30, { episodeTitle: 'Le Départ' }, 'zz'), episode(40, null)],
      1,
    );
    await vod.apply('series', [vodRow('s', { canonicalKey: 'sr:s' })], [], 1);
    expect((await vod.searchEpisodes(terms, ANY_WORK, limit)).map(({ title }) => title)).toEqual(expected);
    // Nothing tells that the series is in French, so the language policy hides its episodes too.
    expect(await vod.searchEpisodes(terms, FRENCH_WORKS, limit)).toEqual([]);
  });

  test("only a panel's episodes go when their series does, and are read again if they return", async () => {
    const series = entryRow('xt_series_1', { kind: 'series', canonicalKey: 'sr:s' });
    // "xtXepX3" would pass for a panel's key if the underscores of the prefix were taken as
    // wildcards. Without a `seriesRef`, an episode is in place as long as its source has any
    // series under the same key.
    const episodes = [episode(2, null), episode(1, null), episode(3, null, 'xtXepX3')];
    await store.library.syncEntries('a', [series, ...episodes], 1);
    expect(await vod.needsCatalogue()).toBe(true);
    expect(await vod.settleEpisodes({ sourceId: 'a' })).toEqual([]);
    expect((await vod.episodes('sr:s')).map(({ episode }) => episode)).toEqual([1, 2, 3]);
    for (const { id } of await vod.episodes('sr:s')) await store.library.rememberHeaderProbe(id, 'tracks', 1);
    // Without the series entry, episodes 1 and 2 have nowhere to belong. They are deleted, and
    // their shared key is returned once.
    await store.library.syncEntries('a', episodes, 1);
    expect(await vod.settleEpisodes({ sourceId: 'a' })).toEqual(['sr:s']);
    expect((await vod.episodes('sr:s')).map(({ episode }) => episode)).toEqual([3]);
    // The probes of the two deleted episodes are forgotten with them, so their files would be
    // examined again; that of episode 3 remains.
    expect((await store.library.headerProbeResults()).size).toBe(1);
  });
});
