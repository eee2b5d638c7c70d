/*
 * Checks the playlist parser from single EXTINF texts up to whole playlists. The character walk is
 * tested against written-out results and then serves as the reference for the faster pattern
 * reader. In the same way, a playlist parsed in one go is the reference for one that arrives
 * character by character. The other tests cover messy lines, their counts, escaped texts, headers
 * behind an address and the size limits.
 */
import { expect, test } from 'vitest';
import { parseExtinf } from './extinf';
import { createExtinfReader } from './extinf-reader';
import { looksLikeM3U, M3UParser, MAX_LINE_LENGTH, parseM3U } from './m3u-parser';

// The third row holds several rules at once: names are lowercased, the first of two equal names
// wins, a word without an equals sign is dropped, and "e=," stores an empty value.
test.each([
  [
    '-1 tvg-id="a" tvg-name=\'Chaîne, la\',Ma chaîne',
    -1,
    { 'tvg-id': 'a', 'tvg-name': 'Chaîne, la' },
    'Ma chaîne',
  ],
  ['-1,Un, deux, trois', -1, {}, 'Un, deux, trois'],
  [' 10.5.1 TVG-ID=" a " tvg-id="b" flag n=3 e=, T ', 10.5, { 'tvg-id': 'a', n: '3', e: '' }, 'T'],
  ['-1,a="1", b="2",A, b=3', -1, { a: '1', b: '2' }, 'A, b=3'],
  ['-1 a="open, still,Title', -1, { a: 'open, still' }, 'Title'],
  ['-1 a="open', -1, { a: 'open' }, ''],
  ['constructor="c" é b="d",T', -1, { constructor: 'c', b: 'd' }, 'T'],
  [
    '-1 tvg-id="" tvg-name=" A, b " tvg-logo="l" group-title="G", T ',
    -1,
    { 'tvg-id': '', 'tvg-name': 'A, b', 'tvg-logo': 'l', 'group-title': 'G' },
    'T',
  ],
])('reads the EXTINF text %s', (text, duration, attrs, title) => {
  expect(parseExtinf(text)).toEqual({ duration, attrs, title });
});

// Ten texts make 100 ordered pairs, among them names that differ only in case, a dot that must not
// match "x", and a name that occurs twice.
test('a line reads the same whatever line came before it', () => {
  const texts = [
    '-1 a.b="1" c=" x, y ", T, u ',
    '0 A.B="2" C="" ,T',
    '-1 axb="1" c="2",T',
    '-1 a.b="1" c="2" d="3",T',
    '-1 c="1" a.b="2" c="3",T',
    "1.5 a.b='1' c=2,T",
    '-1 a.b="1" c="open,T',
    '-1,T a.b="1"',
    '-1,a.b="1",T',
    '-1 a.b="1" ,c="2",T',
  ];
  for (const before of texts) {
    for (const text of texts) {
      // A new reader for each pair ensures that `before` alone has taught it a layout.
      const read = createExtinfReader();
      read(before);
      expect(read(text)).toEqual(parseExtinf(text));
    }
  }
});

test('a line with more attributes than a pattern can hold does not stop the playlist', () => {
  // The joined names are far longer than the reader's limit, so the line is read by the walk and
  // no pattern is built from it.
  const attributes = Array.from({ length: 70_000 }, (_, n) => ` n${n}=""`).join('');
  const { items } = parseM3U(`#EXTINF:-1${attributes},A\nhttp://h/1\n#EXTINF:-1,B\nhttp://h/2`);
  expect(items.map(({ title }) => title)).toEqual(['A', 'B']);
});

/**
 * The address without a scheme is the one skipped line. The two orphans are "Orphan", displaced by
 * the next EXTINF, and the bare EXTINF at the end.
 */
const PLAYLIST = [
  '\ufeff#EXTM3U x-tvg-url="http://c" url-tvg="http://a, ,http://b" tvg-url=http://d,lost',
  '#EXTINF:-1,Orphan',
  '#extinf:0 group-title=" ",TF1\r',
  '#EXTGRP: Info ',
  '#EXTVLCOPT:HTTP-User-Agent=Lecteur\u0000 é/1\rX: y',
  '#EXTVLCOPT:http-referer=http://r/?a=b',
  '',
  'rtmp://h/1',
  '#EXTGRP:Too late',
  'host.example/2.ts',
  'http://h/Mon%20film.mkv?t=1',
  '#EXTINF:-1 tvg-name="M6" group-title="TNT",',
  '#EXTGRP:Other',
  'C:\\3.ts',
  '#EXTINF',
].join('\n');

test('keeps what a messy playlist has, and counts the rest', () => {
  const { items, stats } = parseM3U(PLAYLIST);
  expect(items).toMatchObject([
    {
      title: 'TF1',
      duration: 0,
      group: 'Info',
      userAgent: 'Lecteur /1X: y',
      referrer: 'http://r/?a=b',
      line: 8,
    },
    { title: 'Mon film', duration: -1, group: null, userAgent: null, line: 11 },
    { title: 'M6', group: 'TNT', url: 'C:\\3.ts' },
  ]);
  expect(stats).toEqual({
    entries: 3,
    skippedLines: 1,
    orphanExtinf: 2,
    urlWithoutExtinf: 1,
    hasHeader: true,
    epgUrls: ['http://a', 'http://b', 'http://c', 'http://d'],
  });
});

test('reads texts that are escaped as in a web page', () => {
  const line =
    '#EXTINF:-1 tvg-logo="http://h/?a=1&amp;b=2" group-title="Info &amp; Sport",L&#039;&Eacute;quipe &quot;TV&quot;';
  const attrs = { 'tvg-logo': 'http://h/?a=1&b=2' };
  expect(parseM3U(`${line}\nhttp://h/1.ts`).items).toMatchObject([
    { title: `L'Équipe "TV"`, group: 'Info & Sport', attrs },
  ]);
});

test.each([
  ['http://h/a.mkv|User-Agent=VLC%2F3 é&Referer=http://r/?a=b', 'http://h/a.mkv', 'VLC/3', 'http://r/?a=b'],
  ['http://h/a.mkv|seekable=0', 'http://h/a.mkv', null, null],
  ['http://h/a.mkv?token=1|2', 'http://h/a.mkv?token=1|2', null, null],
])('takes the headers off %s', (line, url, userAgent, referrer) => {
  // The title is "a" in each case, because it is taken from the address after the headers and the
  // query are gone.
  expect(parseM3U(line).items).toMatchObject([{ url, userAgent, referrer, title: 'a' }]);
});

test('reads the same wherever the text is cut', () => {
  const parser = new M3UParser();
  const items = [...PLAYLIST].flatMap((character) => parser.push(character)).concat(parser.end());
  expect({ items, stats: parser.stats }).toEqual(parseM3U(PLAYLIST));
});

test('skips an endless line and reads on', () => {
  const parser = new M3UParser();
  const pieces = ['http://h/', 'x'.repeat(MAX_LINE_LENGTH), 'http://h/1.ts\nhttp://h/2.ts'];
  expect(pieces.flatMap((piece) => parser.push(piece))).toEqual([]);
  expect(parser.end()).toMatchObject([{ title: '2', line: 2 }]);
  expect(parser.stats.skippedLines).toBe(1);
});

test.each([
  ['\ufeff \n#extm3u', true],
  ['# export\n#EXTINF:-1,TF1', true],
  [`${'x'.repeat(2048)}#EXTINF`, false],
  ['<!doctype html>', false],
])('tells a playlist by its opening (%#)', (text, expected) => {
  expect(looksLikeM3U(text)).toBe(expected);
});
