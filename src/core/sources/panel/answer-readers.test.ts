/*
 * Checks the readers that turn a panel's answers into accounts, archive windows, audio weights,
 * credits and episode titles. Tables feed them values as texts, as numbers and in unusable forms,
 * since the same field may come as any of these. The replay tests share one programme,
 * `LATE_SHOW`, and the last test limits the time spent on very long texts.
 */
import { expect, test } from 'vitest';
import { accountOf } from './account';
import { normalizeXtreamBase } from './addresses';
import { archiveDaysOf, timeshiftDurationMinutes, xtreamTimeshiftLocators } from './archive';
import { audioProbeOf } from './audio-probe';
import { episodeEntriesOf } from './episodes';
import { ficheOf, youtubeIdOf } from './fiche';
import { xtreamMovieIdOf } from './keys';
import { languageCodeOf } from './language-code';
import { liveEntryOf } from './list-entries';

/**
 * Eleven characters, `_` and `-` among them; the trailer cases also try ten characters and a
 * number of eleven digits.
 */
const VIDEO_ID = 'aB3_-456789';

test.each([
  [
    {
      status: 'ACTIVE',
      exp_date: '1700',
      max_connections: '0',
      active_cons: 2,
      is_trial: '0',
      created_at: 16,
    },
    {
      status: 'active',
      expiresAt: 1_700_000,
      maxConnections: 0,
      activeConnections: 2,
      isTrial: false,
      createdAt: 16_000,
    },
  ],
  [
    { status: 'Banned', exp_date: '17.5', max_connections: '-1', is_trial: true, created_at: '0' },
    { status: 'disabled', expiresAt: null, maxConnections: null, isTrial: true, createdAt: null },
  ],
  [{ is_trial: 'yes' }, { status: 'unknown', isTrial: null }],
])('reads the account %j', (userInfo, account) => {
  // Only the listed fields are compared, so a row may leave out those it isn't about.
  expect(accountOf(userInfo)).toMatchObject(account);
});

// The timestamp is 19:00:00 UTC on 1 July 2025. A clock at 00:44:59 the next day is 20,699 seconds
// ahead, which rounds to 23 quarters or 345 minutes. A clock eight days ahead lies beyond any time
// zone and gives no offset.
test.each([
  ['2025-07-01 20:00:04', 1_751_396_400, 60],
  ['2025-07-02 00:44:59', '1751396400', 345],
  ['2025-07-01 12:00:00', 1_751_396_400, -420],
  ['2025-07-01 19:00:00', 0, undefined],
  ['2025-07-09 19:00:00', 1_751_396_400, undefined],
  [null, 1_751_396_400, undefined],
])('a panel whose clock shows %s at %s is %s minutes east', (time_now, timestamp_now, minutes) => {
  const account = accountOf({}, { time_now, timestamp_now, timezone: 'Asia/Kathmandu' });
  expect(account).toMatchObject({ timeZone: 'Asia/Kathmandu' });
  // An offset that can't be worked out is a missing key, so it reads as undefined rather than
  // null.
  expect(account.utcOffsetMinutes).toBe(minutes);
});

test('turns language tags into codes', () => {
  const tags = ['fre', ' FRA ', 'fr-CA', 'pt_BR', 'yue', 'sv', 'und', '', 'swe'];
  expect(tags.map(languageCodeOf)).toEqual(['fr', 'fr', 'fr', 'pt', 'zh', 'sv', null, null, null]);
});

test.each([
  [{ tags: { language: 'eng' }, disposition: { default: '1' } }, 0.8],
  [{ tags: { language: 'eng', title: 'ORIGINAL mix' }, index: 2 }, 0.8],
  [{ tags: { language: 'eng', title: 'Original' }, index: 3 }, 0.2],
  [{ tags: { language: 'eng', title: 'Originale' }, index: 1 }, 0.2],
  [{ tags: { language: 'und' }, disposition: { default: 1 } }, null],
  [[], null],
])('weighs the audio %j', (audio, weight) => {
  // A null weight makes the whole expected value null.
  expect(audioProbeOf({ info: { audio } })).toEqual(weight && { language: 'en', weight });
});

test.each([
  [` ${VIDEO_ID} `, VIDEO_ID],
  [`https://m.youtube.com/watch?v=${VIDEO_ID}`, VIDEO_ID],
  [`https://youtu.be/${VIDEO_ID}?t=1`, VIDEO_ID],
  [`https://youtube.com.example/watch?v=${VIDEO_ID}`, null],
  ['aB3_-45678', null],
  [12_345_678_901, null],
])('the trailer of %s is %s', (value, id) => {
  expect(youtubeIdOf(value)).toBe(id);
});

// A number is no name here, although the account reader accepts numbers, and a blank `cast` gives
// way to `actors`.
test('reads credits from texts only', () => {
  const info = { director: 7, cast: ' ', actors: 'Anne', releaseDate: '2020', youtube_trailer: VIDEO_ID };
  expect(ficheOf({ info })).toEqual({
    director: null,
    cast: 'Anne',
    releaseDate: '2020',
    trailerId: VIDEO_ID,
  });
  expect(ficheOf({ info: [] })).toBeNull();
});

// Only the origin is kept: the path and the query go, and so does 443, the default port of https.
test.each([
  [' tv.example:8080/ ', 'http://tv.example:8080'],
  ['HTTPS://TV.example:443/c/get.php?username=a', 'https://tv.example'],
])('the panel at %s is %s', (address, base) => {
  expect(normalizeXtreamBase(address)).toBe(base);
});

// The first two parse but are not web addresses; the last two have no host.
test.each(['file:///data', 'ftp://tv.example', 'http://', ''])('"%s" is no panel address', (address) => {
  expect(() => normalizeXtreamBase(address)).toThrow('Invalid panel address');
});

test('finds the id in a film key only', () => {
  expect(['xt_movie_12', 'xt_movie_12a', 'xt_series_12'].map(xtreamMovieIdOf)).toEqual([12, null, null]);
});

// The flag must be 1, as text or number, and the days are held between 0 and 30.
test.each([
  ['1', '7', 7],
  [1, 45, 30],
  [1, -2, 0],
  [2, 7, 0],
])('archive flag %j with %j days gives %i', (flag, days, expected) => {
  expect(archiveDaysOf({ tv_archive: flag, tv_archive_duration: days })).toBe(expected);
});

/**
 * An hour east of UTC, 23:05 on 31 December is 00:05 on 1 January, so the replay addresses must
 * carry the next day and year. The programme lasts 45 minutes and the addresses ask for 50.
 */
const LATE_SHOW = {
  start: Date.UTC(2025, 11, 31, 23, 5),
  end: Date.UTC(2025, 11, 31, 23, 50),
  utcOffsetMinutes: 60,
};

// The three ways to write a live address have to give the same list, in the same order.
test.each(['live/{{u}}/{{p}}/9.ts', 'live/{{u}}/{{p}}/9.M3U8', '{{u}}/{{p}}/9'])('replays %s', (path) => {
  expect(xtreamTimeshiftLocators(`http://h/${path}`, LATE_SHOW)).toEqual([
    'http://h/timeshift/{{u}}/{{p}}/50/2026-01-01:00-05/9.ts',
    'http://h/timeshift/{{u}}/{{p}}/50/2026-01-01:00-05/9.m3u8',
    'http://h/streaming/timeshift.php?username={{u}}&password={{p}}&stream=9&start=2026-01-01:00-05&duration=50',
  ]);
});

test('replays neither a film nor an empty window, and rounds a length up', () => {
  expect(xtreamTimeshiftLocators('http://h/movie/u/p/9.mp4', LATE_SHOW)).toBeNull();
  expect(xtreamTimeshiftLocators('http://h/u/p/9', { ...LATE_SHOW, end: LATE_SHOW.start })).toBeNull();
  // Half a minute counts as one, and five are added, as 45 became 50 above.
  expect(timeshiftDurationMinutes(0, 30_000)).toBe(6);
});

// The first number is still exact in JavaScript and is refused all the same. The entry itself must
// survive: without it the result would be undefined, which fails `toBeNull`.
test.each([1234567890123456, '99999999999999999999'])('the channel number %j is an absent one', (num) => {
  expect(liveEntryOf({ stream_id: 1, name: 'TF1', num }, 'http://h')?.channelNumber).toBeNull();
});

// The series name is recognised despite a prefix, a year or another case. It is not cut from `Dark
// Matter`, where it belongs to the title, and an episode with nothing but the series name and its
// number gets no title.
test.each([
  ['Dark (2017)', 'Dark - S01E02 - Mensonges', 'Mensonges'],
  ['FR - DARK', 'Dark S01E02', undefined],
  ['FR - Dark', 'Dark (2017) - S01E02 - Mensonges', 'Mensonges'],
  ['Dark', 'Dark - S2023E02 - Dark Matter', 'Dark Matter'],
  ['Dark', 'Dark - Mensonges - S01E02', 'Mensonges'],
  ['Dark (2017)', 'Mensonges S01E02', 'Mensonges'],
])('in the series "%s", the episode "%s" is titled %s', (name, title, own) => {
  const answer = { episodes: [[{ id: 1, season: 1, episode_num: 2, title }]] };
  const [episode] = episodeEntriesOf(answer, { baseUrl: 'http://h', id: 1, name });
  expect(episode?.extra.episode_title).toBe(own);
});

test('a long run of dashes or slashes costs no more than its length', () => {
  // Work that grew with the square of the length would take billions of steps on 100,000 dashes,
  // far beyond the second allowed.
  const title = `a${'-'.repeat(100_000)}b`;
  const answer = { episodes: [[{ id: 1, season: 1, episode_num: 1, title: `- ${title} -` }]] };
  const start = performance.now();
  const [episode] = episodeEntriesOf(answer, { baseUrl: 'http://h', id: 1, name: 'Dark' });
  // The slashes stand before a final `a`, so trimming the end can't remove them.
  const base = normalizeXtreamBase(`h${'/'.repeat(100_000)}a`);
  expect(performance.now() - start).toBeLessThan(1000);
  // Comparing to a boolean keeps the long title out of a failure message.
  expect([episode?.extra.episode_title === title, base]).toEqual([true, 'http://h']);
});
