/*
 * Follows credentials through the locators: they are detected in the addresses of a playlist,
 * replaced by placeholders, and filled in again. The `toLocator` cases serve two tests, so the
 * maker with its remembered shapes has to agree with the function it stands in for. Container
 * guesses, HLS twins and the scheme check are tested apart from that, on addresses written out in
 * tables.
 */
import { describe, expect, test } from 'vitest';
import { guessContainer } from './container';
import { xtreamHlsTwin } from './live-stream';
import { resolveLocator } from './locator';
import { createLocatorMaker } from './locator-maker';
import { isPlayableAddress } from './schemes';
import { detectSharedCredentials } from './shared-credentials';
import { toLocator } from './to-locator';

const JEAN = { username: 'jean', password: 'pw1' };

describe('detectSharedCredentials', () => {
  const times = (count: number, address: string) => Array<string>(count).fill(address);
  const inPath = 'http://tv.example/live/jean/pw1/1.ts';
  const other = 'http://tv.example/live/anne/pw2/1.ts';

  // A pair needs two addresses and 60 % of those examined. Three of five pass exactly, as 300 >=
  // 300, and the two that cannot be parsed still count among the five. With the limit of 2000 all
  // examined addresses agree; over all 5000 the share would be 40 % and the answer null.
  test.each([
    ['60 % of the addresses', [...times(2, 'not an address'), ...times(3, inPath)], JEAN],
    ['half of them', [...times(5, inPath), ...times(5, other)], null],
    ['a single address', [inPath], null],
    ['only the first 2000', [...times(2000, inPath), ...times(3000, other)], JEAN],
    ['a query before a path', times(2, `${other}?username=jean&password=pw1`), JEAN],
    [
      'a form-encoded query',
      times(2, 'http://h/s?username=a+b&password=%40'),
      { username: 'a b', password: '@' },
    ],
    ['a folder and a file as the rest', times(2, 'http://h/jean/pw1/hls/1.m3u8'), JEAN],
    [
      '"live" as the user of a short path',
      times(2, 'http://h/live/a/1.ts'),
      { username: 'live', password: 'a' },
    ],
    ['a broken escape', times(2, 'http://h/jean/%zz/1.ts'), null],
  ])('%s', (_, addresses, expected) => {
    expect(detectSharedCredentials(addresses)).toEqual(expected);
  });
});

describe('toLocator', () => {
  const CASES = [
    ['http://h/live/jean/pw1/12.ts', 'http://h/live/{{u}}/{{p}}/12.ts'],
    ['http://h/live/jean/pw1/13.ts', 'http://h/live/{{u}}/{{p}}/13.ts'],
    ['http://h/live/jean/pw1/a b.ts', 'http://h/live/{{u}}/{{p}}/a%20b.ts'],
    ['http://h/live/jean/pw1/..', 'http://h/live/jean/pw1/..'],
    ['HTTP://H:80/jean/pw%31/12?t=1', 'http://h/{{u}}/{{p}}/12?t=1'],
    ['http://h/timeshift/jean/pw1/60/2026-01-01/12.ts', 'http://h/timeshift/{{u}}/{{p}}/60/2026-01-01/12.ts'],
    ['http://h/s.php?username=jean&password=pw1&id=7', 'http://h/s.php?username={{u}}&password={{p}}&id=7'],
    ['http://h/s.php?username=jean&password=pw1&id=8', 'http://h/s.php?username={{u}}&password={{p}}&id=8'],
    ['http://h/s.php?username=jean&password=no', 'http://h/s.php?username={{u}}&password=no'],
    ['http://h/s.php?username=jean&password=pw1', 'http://h/s.php?username={{u}}&password={{p}}'],
    ['http://h/s.php?id=7&user=jean&pass=pw1', 'http://h/s.php?id=7&user={{u}}&pass={{p}}'],
    ['http://h/s.php?sig=a/b:c&u=jean&p=pw1', 'http://h/s.php?sig=a/b:c&u={{u}}&p={{p}}'],
    ['http://h/s.php?sig=a/b:c&u=jean&p=7', 'http://h/s.php?sig=a/b:c&u=jean&p=7'],
    ['rtsp://jean:pw1@h/12', 'rtsp://{{u}}:{{p}}@h/12'],
    ['http://h/epg/jean/12', 'http://h/epg/jean/12'],
    ['http://h/epg/jean/pw1', 'http://h/epg/{{u}}/{{p}}'],
    ['http://h/epg/jean/pw1.xml', 'http://h/epg/{{u}}/{{p}}.xml'],
    ['HTTP://H:80/live/jean/no/12.ts', 'HTTP://H:80/live/jean/no/12.ts'],
    ['/jean/pw1/12.ts', '/jean/pw1/12.ts'],
  ] as const;

  test.each(CASES)('%s', (address, locator) => {
    expect(toLocator(address, JEAN)).toBe(locator);
  });

  test('the maker of a playlist agrees, whatever it has seen before', () => {
    // Forwards and then backwards, so that an address also meets shapes learned from those listed
    // after it.
    const cases = [...CASES, ...[...CASES].reverse()];
    const locate = createLocatorMaker(JEAN);
    expect(cases.map(([address]) => locate(address))).toEqual(cases.map(([, locator]) => locator));
  });
});

describe('resolveLocator', () => {
  // Each value holds characters that an address may have to escape. The `@` stays readable in a
  // path but becomes `%40` in a login or a query.
  const credentials = { username: 'a@b.fr', password: '$&/é' };

  test.each([
    ['http://h/{{u}}/{{p}}/1.ts', 'http://h/a@b.fr/%24%26%2F%C3%A9/1.ts'],
    ['http://{{u}}:{{p}}@h/1.ts', 'http://a%40b.fr:%24%26%2F%C3%A9@h/1.ts'],
    ['http://h/s?username={{u}}&password={{p}}', 'http://h/s?username=a%40b.fr&password=%24%26%2F%C3%A9'],
  ])('fills %s', (locator, address) => {
    expect(resolveLocator(locator, credentials)).toBe(address);
    // The way back has to give the same locator, whichever way the `@` was written.
    expect(toLocator(address, credentials)).toBe(locator);
  });

  test('only needs credentials for placeholders', () => {
    expect(resolveLocator('http://h/1.ts', null)).toBe('http://h/1.ts');
    // One placeholder is enough to need credentials.
    expect(() => resolveLocator('http://h/{{p}}/1.ts', null)).toThrow('Missing credentials for locator');
  });
});

// The query and the fragment are cut off before the ending is read, so `.mp4` in a parameter
// doesn't count. An address without an extension is MPEG-TS only when it ends in two segments and
// a number.
test.each([
  ['http://h/a.M3U8?x=.mp4', 'hls'],
  ['http://h/live/{{u}}/{{p}}/12', 'mpegts'],
  ['http://h/a.ts#t', 'mpegts'],
  ['http://h/a.mov', 'mp4'],
  ['http://h/movie/u/p/1.mkv', 'mkv'],
  ['http://h/movie/u/p/1.avi', 'unknown'],
])('the container of %s is %s', (address, container) => {
  expect(guessContainer(address)).toBe(container);
});

// User and password are copied as written, so `p%20w` keeps its escape, while the query is
// dropped. `/movie/p/12` looks like user, password and id, and is refused only because its first
// folder is an on-demand one.
test.each([
  ['http://h:8080/live/{{u}}/{{p}}/12.ts?t=1', 'http://h:8080/live/{{u}}/{{p}}/12.m3u8'],
  ['http://h/a@b/p%20w/12', 'http://h/live/a@b/p%20w/12.m3u8'],
  ['http://h/live/u/p/12.m3u8', null],
  ['http://h/LIVE/u/p/12.ts', null],
  ['http://h/movie/p/12', null],
  ['http://h/series/u/p/12.ts', null],
])('the HLS twin of %s is %s', (address, twin) => {
  expect(xtreamHlsTwin(address)).toBe(twin);
});

test('only network addresses can be played', () => {
  const playable = [
    'HTTP://h/1',
    'https://h/1',
    'rtsp://h/1',
    'rtmp://h/1',
    'rtp://@1.2.3.4',
    'udp://@1.2.3.4',
  ];
  const local = ['file:///data/ivro.db', 'content://media/1', '/sdcard/http://a', '../a.mp4', 'C:\\a.mp4'];
  expect([...playable, ...local].filter(isPlayableAddress)).toEqual(playable);
});
