/*
 * Checks the rows built from playlist entries: those of entries, channels, films and series, and
 * the languages shown for them. `rowOf` sends a raw entry through the real `normalizeEntry` and
 * `toEntryRow`, and `variantOf` adds the fields of a stored variant, so that a test names only
 * what it is about. `vodRowFrom` is given `NOW` as its clock, which keeps the expected dates the
 * same whenever the tests run.
 */
import { describe, expect, test } from 'vitest';
import { normalizeEntry } from '@/core/catalogue';
import type { RawEntry } from '@/core/sources';
import type { Variant } from '@/core/store';
import { audioLanguagesOf, languageBadge, languageCodes } from './audio-languages';
import { channelRowFrom } from './channel-row';
import { toEntryRow } from './entry-row';
import { vodRowFrom } from './vod-row';

const NOW = Date.UTC(2026, 0, 1);

const RAW: RawEntry = {
  key: 'k',
  kind: 'live',
  name: 'Zorglub',
  group: null,
  locator: 'http://tv.test/1.ts',
  logoUrl: null,
  tvgId: null,
  tvgName: null,
  language: null,
  country: null,
  channelNumber: null,
  extra: {},
};

const rowOf = (raw: Partial<RawEntry> = {}) => toEntryRow('src', normalizeEntry({ ...RAW, ...raw }));

/**
 * `fields` comes last and wins over everything. The row isn't built again from it, so
 * `contentHash` stays that of the plain entry.
 */
const variantOf = (fields: Partial<Variant>): Variant => ({
  ...rowOf(),
  id: 'src:k',
  archiveDays: 0,
  sourcePriority: 0,
  attempts: 0,
  successes: 0,
  lastStartupMs: null,
  audioLanguages: null,
  subtitleLanguages: null,
  trackOrigin: null,
  ...fields,
});

describe('entry rows', () => {
  test('the hash changes with the content, and only with it', () => {
    const changes = [{}, {}, { logoUrl: 'l' }, { group: 'g' }, { extra: { archive_days: '3' } }];
    // Five rows but four hashes: the first two are the same entry built twice.
    expect(new Set(changes.map((change) => rowOf(change).contentHash)).size).toBe(4);
  });

  test.each<[RawEntry['extra'], unknown]>([
    [{}, null],
    [
      { 'user-agent': 'a', referrer: 'r' },
      { 'User-Agent': 'a', Referer: 'r' },
    ],
    [{ 'user-agent': 'a', 'http-user-agent': 'b' }, { 'User-Agent': 'b' }],
  ])('%o gives the headers %o', (extra, headers) => {
    expect(rowOf({ extra }).headers).toEqual(headers);
  });

  test('only a channel has catch-up days', () => {
    const extra = { archive_days: '3' };
    // For a film the field is missing, not 0.
    expect([rowOf({ extra }), rowOf({ extra, kind: 'movie' })].map((row) => row.archiveDays)).toEqual([
      3,
      undefined,
    ]);
  });
});

test('a channel is found by four other names at most, and has no language below 0.3', () => {
  // "Aa" is the channel's name, which leaves five others. The search text takes four of them, so
  // "Ff" is the one that can't be found.
  const names = ['Aa', 'Aa', 'Bb', 'Cc', 'Dd', 'Ee', 'Ff'];
  const variants = names.map((displayName) =>
    variantOf({ displayName, language: 'fr', languageConfidence: 0.29 }),
  );
  const row = channelRowFrom('ch:und:aa', variants);

  expect(row).toMatchObject({ name: 'Aa', language: 'und', variantCount: 7 });
  expect(names.filter((name) => !row?.searchText.includes(name.toLowerCase()))).toEqual(['Ff']);
});

describe('film and series rows', () => {
  test('a film takes the best of each of its versions', () => {
    const film = (fields: Partial<Variant>) => variantOf({ kind: 'movie', displayName: 'Léon', ...fields });
    const versions = [
      film({ audioVersion: 'VOSTFR', meta: { rating: 8, addedAt: 1, genres: ['Drame'], durationMs: 0 } }),
      film({ audioVersion: 'VF', language: 'fr', languageConfidence: 0.7, logoUrl: 'poster' }),
      film({
        meta: {
          rating: 6,
          addedAt: 2,
          genres: ['Action', 'Drame'],
          durationMs: 9,
          cast: ['J'],
          credits: 'Jo',
        },
      }),
    ];
    const row = vodRowFrom('movie', 'mv:leon', versions, NOW);

    // The rating is the higher of 8 and 6, the date the later of 1 and 2, and the duration of 0
    // gives way to 9. The poster and the language come from the second version, the only one to
    // tell them.
    expect(row).toMatchObject({
      posterUrl: 'poster',
      language: 'fr',
      audioVersions: ['VOSTFR', 'VF'],
      rating: 8,
      addedAt: 2,
      durationMs: 9,
      cast: ['J'],
      seasonCount: null,
      variantCount: 3,
      searchText: 'leon | jo | drame | action',
    });
    // No version names a director, so the key itself is missing, which `toMatchObject` wouldn't
    // show.
    expect(row).not.toHaveProperty('directors');
  });

  // `NOW` is the very first moment of 2026, so the second case is the edge at which a year counts
  // as begun.
  test.each([
    ['its year', 2016, undefined, Date.UTC(2016, 0, 1)],
    ['the year that has begun', 2026, undefined, NOW],
    ['nothing for a year still to come', 2050, undefined, null],
    ['nothing without a year', null, undefined, null],
    ['what its source tells', 2026, 5, 5],
  ])('a title was added according to %s', (_, year, addedAt, expected) => {
    const film = variantOf({ kind: 'movie', year, meta: addedAt ? { addedAt } : null });
    expect(vodRowFrom('movie', 'mv:x', [film], NOW)?.addedAt).toBe(expected);
  });

  // The file's number is added to the start of the year as milliseconds: 1404038 is about 23
  // minutes, which sorts films within a year. 99999999999 would be more than three years, so it is
  // ignored.
  const YEAR_2016 = Date.UTC(2016, 0, 1);
  test.each<[string, string[], Partial<Variant>, number | null]>([
    ['its year and number', ['movie/u/p/1404038.mp4'], { year: 2016 }, YEAR_2016 + 1_404_038],
    ['its highest number', ['movie/u/p/7.mkv?token=9', 'movie/u/p/5.mkv'], { year: 2016 }, YEAR_2016 + 7],
    ['its number alone, without a year', ['movie/u/p/7.mkv'], {}, 7],
    ['nothing for a year still to come', ['movie/u/p/7.mkv'], { year: 2050 }, null],
    ['its year, as a title is no number', ['films/1917.mkv'], { year: 2016 }, YEAR_2016],
    [
      'its year, as the number would lead out of it',
      ['movie/u/p/99999999999.mkv'],
      { year: 2016 },
      YEAR_2016,
    ],
    ['what its source tells', ['movie/u/p/7.mkv'], { year: 2016, meta: { addedAt: 5 } }, 5],
  ])('a film was added according to %s', (_, paths, fields, expected) => {
    const versions = paths.map((path) =>
      variantOf({ kind: 'movie', locator: `http://tv.test/${path}`, ...fields }),
    );
    expect(vodRowFrom('movie', 'mv:x', versions, NOW)?.addedAt).toBe(expected);
  });

  test('a playlist’s series was added with its last episode, a panel’s according to its year', () => {
    const episodes = [8, 9].map((number) =>
      variantOf({ kind: 'series-episode', year: 2016, locator: `http://tv.test/series/u/p/${number}.mkv` }),
    );
    // This address ends without a file, so it has no number to offer.
    const listed = variantOf({ kind: 'series', year: 2016, locator: 'http://tv.test/series/{{u}}/{{p}}/' });
    const addedAt = (variants: Variant[]) => vodRowFrom('series', 'sr:x', variants, NOW)?.addedAt;
    // The episodes alone give their highest number, 9, although they have a year. Once the series
    // itself is listed, the year counts and the numbers don't.
    expect([addedAt(episodes), addedAt([listed, ...episodes])]).toEqual([9, YEAR_2016]);
  });

  test('an adult film has the one genre', () => {
    const film = variantOf({ kind: 'movie', adult: true, meta: { genres: ['Drame'] } });
    expect(vodRowFrom('movie', 'mv:x', [film], NOW)?.genres).toEqual(['Adultes']);
  });

  // The tens are the season and the units the episode: 21 is the first episode of season 2.
  const episodeOf = (code: number, logoUrl: string | null = null) =>
    variantOf({ kind: 'series-episode', season: Math.floor(code / 10), episode: code % 10, logoUrl });

  test('a series known only by its episodes counts them once each', () => {
    // Episode 12 is there in two versions and counts once: three episodes in two seasons.
    const episodes = [11, 12, 12, 21].map((code) => episodeOf(code));

    expect(vodRowFrom('series', 'sr:zorglub', episodes, NOW)).toMatchObject({
      title: 'Zorglub',
      seasonCount: 2,
      episodeCount: 3,
      variantCount: 1,
    });
    // Episodes alone don't make a film.
    expect(vodRowFrom('movie', 'mv:zorglub', episodes, NOW)).toBeNull();
  });

  // Pictures are counted by episode, not by version: three versions of episode 11 give "still" one
  // vote. Two episodes of four are enough for a poster, two of five are not, and a tie between "a"
  // and "b" goes to "a".
  test.each<[string, string, string | null]>([
    ['what most episodes name', '11 still, 12 poster, 21 poster, 22', 'poster'],
    ['no still, however many versions have it', '11 still, 11 still, 11 still, 12 other', null],
    ['none where most episodes have stills', '11 pilot, 12 pilot, 13 c, 14 d, 15 e', null],
    ['the same one of two, in any order', '11 b, 12 b, 21 a, 22 a', 'a'],
  ])('without a picture of its own, a series takes %s', (_, pictures, expected) => {
    const episodes = pictures.split(', ').map((text) => {
      // "22" has no second word, so `logoUrl` is undefined here and becomes null through the
      // default of `episodeOf`.
      const [code, logoUrl] = text.split(' ');
      return episodeOf(Number(code), logoUrl);
    });
    const listed = (logoUrl: string | null) => variantOf({ kind: 'series', logoUrl });
    const posterOf = (variants: Variant[]) => vodRowFrom('series', 'sr:x', variants, NOW)?.posterUrl;

    // Three arrangements of the same episodes must agree, the last with a listed series that has
    // no picture.
    expect([episodes, episodes.toReversed(), [listed(null), ...episodes]].map(posterOf)).toEqual(
      Array(3).fill(expected),
    );
    // The series' own picture wins over any that its episodes share.
    expect(posterOf([listed('cover'), ...episodes])).toBe('cover');
  });
});

describe('audio languages', () => {
  // 0.79 and 0.8 lie on either side of the confidence needed. "MULTI" adds French by itself, while
  // French on a subtitled version counts only if an audio track says so, as in the last case.
  test.each<[Partial<Variant>, string[]]>([
    [{ language: 'en', languageConfidence: 0.79, audioVersion: 'VOSTFR' }, []],
    [{ language: 'it', languageConfidence: 0.8, audioVersion: 'MULTI' }, ['fr', 'it']],
    [{ audioLanguages: ['und', 'fre', 'es', 'de'] }, ['de', 'es']],
    [{ language: 'fr', languageConfidence: 0.9, audioVersion: 'VOSTFR' }, []],
    [
      { language: 'en', languageConfidence: 0.9, audioVersion: 'VOSTFR', audioLanguages: ['fr'] },
      ['en', 'fr'],
    ],
  ])('%o speaks %o', (fields, languages) => {
    expect(audioLanguagesOf([variantOf(fields)])).toEqual(languages);
  });

  test.each([
    [[], null],
    [['en', 'de', 'fr'], 'FR · DE · EN'],
    [['de', 'en', 'es', 'fr', 'it'], 'FR · DE · EN +2'],
  ])('the badge of %o is %s', (languages, badge) => {
    expect(languageBadge(languages, ['fr'])).toBe(badge);
  });

  test('tags become distinct codes', () => {
    // "fre" and "fr" are one language, "en-US" loses its region, and "und" gives no code.
    expect(languageCodes(['fre', 'und', 'en-US', 'fr'])).toEqual(['fr', 'en']);
  });
});
