/*
 * Tests the way from the bytes of a file or a link to finished entries. `playlistToSnapshot` is
 * called directly where the text alone matters; the provider is used where reading, decoding,
 * errors or the link's own address play a part. Streams built in memory and a fetch function that
 * returns a prepared response stand in for the disk and the network. The expectations cover kinds,
 * credentials, guides, channel numbers, progress and the message of each failure.
 */
import { expect, test, vi } from 'vitest';
import { createTimeSlicer, hash53 } from '@/core/base';
import { createFetchHttpClient } from '@/core/sources/http/fetch-http-client';
import { M3UProvider, type PlaylistReader } from './m3u-provider';
import { detectKind } from './raw-entry';
import { playlistToSnapshot } from './read-playlist';

/**
 * Besides two good entries it holds one line that is no address, which becomes the single warning.
 * The same account appears in the guide, the catch-up address and both streams, so its removal can
 * be checked in each.
 */
const PLAYLIST = `#EXTM3U url-tvg="http://h/xmltv.php?username=jean&password=pw1,http://second"
#EXTINF:-1 tvg-id="tf1.fr" tvg-name="TF1" tvg-logo="http://h/tf1.png" tvg-language="French" tvg-country="FR" tvg-chno="1a" group-title="Info" catchup-source="http://h/timeshift/jean/pw1/60/now/1.ts" empty="" user-agent="Lecteur é" http-referrer="old",TF1 HD
#EXTVLCOPT:http-referrer=http://r/
http://h/live/jean/pw1/1.ts
broken line
#EXTINF:-1 tvg-id="0" channel-number="-4",Film
http://h/movie/jean/pw1/2.mkv`;

const fileProvider = (read: PlaylistReader) =>
  new M3UProvider({ kind: 'text', read }, { http: createFetchHttpClient() });

/**
 * Small chunks cut characters and lines at arbitrary bytes, as a real file or connection may.
 */
function streamOf(bytes: Uint8Array, chunkLength: number): ReadableStream<Uint8Array> {
  return new ReadableStream({
    start(controller) {
      for (let at = 0; at < bytes.length; at += chunkLength)
        controller.enqueue(bytes.slice(at, at + chunkLength));
      controller.close();
    },
  });
}

// The cases set folder, extension and title against each other: a "movie" folder outweighs an
// episode number in the title, while a film extension alone does not. The extension must end the
// path, so "a.mp4/index.m3u8" is live.
test.each([
  ['http://h/SERIES/u/p/1.ts', 'Film', 'series-episode'],
  ['http://h/movie/u/p/1.ts', 'Dark S01E02', 'movie'],
  ['http://h/a.MKV', 'Dark s1 e2', 'series-episode'],
  ['http://h/a.mp4#t=1', 'Dark S01E1234', 'movie'],
  ['http://h/a.mp4/index.m3u8', 'Dark S01E02', 'live'],
])('%s titled %s is of kind %s', (url, title, kind) => {
  expect(detectKind(url, title)).toBe(kind);
});

// The second entry shows what is refused: a `tvg-id` of "0" becomes null, and the negative channel
// number stays in `extra` instead of becoming a number. In the first, "1a" is read as channel 1,
// and the referrer of the later option line replaces the attribute "old".
test('makes entries without the shared credentials', async () => {
  // The expected key is hashed from this form with the placeholders, so it stays the same when the
  // password changes.
  const locator = 'http://h/live/{{u}}/{{p}}/1.ts';
  expect(await playlistToSnapshot(PLAYLIST)).toEqual({
    credentials: { username: 'jean', password: 'pw1' },
    epg: { url: 'http://h/xmltv.php?username={{u}}&password={{p}}' },
    warnings: 1,
    entries: [
      {
        key: `m3u_${hash53(`${locator}\u001fInfo`).toString(36)}`,
        kind: 'live',
        name: 'TF1 HD',
        group: 'Info',
        locator,
        logoUrl: 'http://h/tf1.png',
        tvgId: 'tf1.fr',
        tvgName: 'TF1',
        language: 'French',
        country: 'FR',
        channelNumber: 1,
        extra: {
          'catchup-source': 'http://h/timeshift/{{u}}/{{p}}/60/now/1.ts',
          'user-agent': 'Lecteur',
          'http-referrer': 'http://r/',
        },
      },
      expect.objectContaining({
        kind: 'movie',
        tvgId: null,
        channelNumber: null,
        extra: { 'channel-number': '-4' },
      }),
    ],
  });
});

// Names are resolved against one folder. In the last row the French guides lie in a parent folder,
// a subfolder and on another host, so the first guide is kept. The row before it has the country
// only in the queries, which do not count.
test.each([
  ['AL1.xml.gz AFRICA1.xml.gz FR_1.xml.gz FR_2.xml.gz', 'FR_1.xml.gz'],
  ['AL1.xml FRA1.xml %C3%89FR1.xml guide%5FFR1.xml?v=2', 'guide%5FFR1.xml?v=2'],
  ['AL1.xml?next=/epg/FR1.xml BE1.xml?country=FR', 'AL1.xml?next=/epg/FR1.xml'],
  ['AL1.xml ../FR1.xml old/FR1.xml //other/epg/FR1.xml', 'AL1.xml'],
])('of the guides %s, the list has %s', async (names, expected) => {
  const addressOf = (name: string) => new URL(name, 'http://tv/epg/').href;
  // Joining with commas gives the form in which a header lists several guides.
  const guides = names.split(' ').map(addressOf).join();
  const { epg } = await playlistToSnapshot(`#EXTM3U x-tvg-url="${guides}"\nhttp://h/1.ts`);
  expect(epg).toEqual({ url: addressOf(expected) });
});

test('an absurd channel number is an absent one', async () => {
  const { entries } = await playlistToSnapshot('#EXTINF:-1 tvg-chno="1234567890123456",A\nhttp://h/1.ts');
  expect(entries).toMatchObject([{ channelNumber: null }]);
});

test('gives the event loop a turn after the slice and after each entry', async () => {
  const pause = vi.fn(async () => {});
  await playlistToSnapshot(`#EXTM3U\n${'http://h/1.ts\n'.repeat(50)}`, {
    slicer: createTimeSlicer(0, () => 0, pause),
  });
  // Fifty addresses account for fifty pauses, so the strict comparison demands at least one more,
  // for the slice.
  expect(pause.mock.calls.length).toBeGreaterThan(50);
});

test.each([1, 7, 4096])('reads UTF-8 and Windows-1252 lines from chunks of %i bytes', async (chunkLength) => {
  const bytes = Buffer.concat([
    Buffer.from('\ufeff#EXTM3U\n#EXTINF:-1,Télé ᴴᴰ\nhttp://h/1\n#EXTINF:-1,Été \ufffd\nhttp://h/2\n'),
    Buffer.from('#EXTINF:-1,Cin\xe9ma \x8cuvre d\x92art\nhttp://h/3', 'latin1'),
  ]);
  const { entries } = await fileProvider(() => streamOf(bytes, chunkLength)).load();
  expect(entries.map(({ name }) => name)).toEqual(['Télé ᴴᴰ', 'Été \ufffd', 'Cinéma Œuvre d’art']);
});

// The last case starts like a playlist but is one line of 5,000,000 characters, above the parser's
// limit of 1,048,576, so it is skipped and no entry remains.
test.each<[string, PlaylistReader, string]>([
  ['cannot be opened', () => Promise.reject(new Error('denied')), 'Unreadable playlist file'],
  [
    'breaks off',
    () => new ReadableStream({ pull: (file) => file.error(new Error('io')) }),
    'Unreadable playlist file',
  ],
  ['is blank', () => streamOf(Buffer.from(' \n'), 1), 'Not an M3U playlist'],
  ['has no address', async () => '#EXTM3U\n# nothing\n', 'Playlist has no entries'],
  ['has no line feed', () => streamOf(Buffer.alloc(5_000_000, '#EXTM3U'), 65_536), 'Playlist has no entries'],
])('a file that %s is an invalid playlist', async (_, read, message) => {
  await expect(fileProvider(read).load()).rejects.toMatchObject({ kind: 'invalid-playlist', message });
});

// The stream has no end, so a provider that first collected all of it would never answer. It has
// to judge by the opening and then cancel the stream.
test('stops reading an endless stream that is no playlist', async () => {
  const cancel = vi.fn();
  const video = new ReadableStream({
    pull: (file) => file.enqueue(new Uint8Array(65_536).fill(0x47)),
    cancel,
  });
  await expect(fileProvider(() => video).load()).rejects.toThrow('Not an M3U playlist');
  expect(cancel).toHaveBeenCalled();
});

// The parameter name is matched whatever its case, but as a whole: "myusername" does not make the
// link one with credentials.
test.each([
  ['http://h/get.php?type=m3u&Password=pw1', 'invalid-credentials'],
  ['http://h/list.m3u?myusername=a', 'invalid-playlist'],
])('a blank answer of %s is %s', async (url, kind) => {
  const http = createFetchHttpClient(async () => new Response(' \n'));
  const load = new M3UProvider({ kind: 'url', url }, { http }).load();
  await expect(load).rejects.toMatchObject({ kind, message: 'Empty playlist' });
});

// In the second case just one address of three carries the account, too few to win by frequency,
// so it has to be recognised from the link.
test.each([
  ['a single address', []],
  ['a minority of the addresses', ['http://free/1.ts', 'http://free/2.ts']],
])('the password of the link is taken out of %s', async (_, others) => {
  const text = ['#EXTM3U', 'http://h/live/jean/pw1/1.ts', ...others].join('\n');
  const http = createFetchHttpClient(async () => new Response(text));
  const url = 'http://h/get.php?username=jean&password=pw1';
  const { entries, credentials } = await new M3UProvider({ kind: 'url', url }, { http }).load();

  expect(entries.map(({ locator }) => locator)).toEqual(['http://h/live/{{u}}/{{p}}/1.ts', ...others]);
  expect(credentials).toEqual({ username: 'jean', password: 'pw1' });
});

// "/live/1.ts" starts at the root of the server, "./2.ts" in the folder of the list, and
// "//cdn/3.ts" takes only the scheme of the link. A complete address keeps its own scheme.
test('a link’s relative addresses are those of its server', async () => {
  const text = '#EXTM3U url-tvg="/guide.xml"\n/live/1.ts\n./2.ts\n//cdn/3.ts\nhttp://h/4.ts';
  const http = createFetchHttpClient(async () => new Response(text));
  const { entries, epg } = await new M3UProvider(
    { kind: 'url', url: 'https://tv/a/list.m3u' },
    { http },
  ).load();
  const addresses = ['https://tv/live/1.ts', 'https://tv/a/2.ts', 'https://cdn/3.ts', 'http://h/4.ts'];
  expect(entries.map(({ locator }) => locator)).toEqual(addresses);
  expect(epg).toEqual({ url: 'https://tv/guide.xml' });
});

test('reads a link once for every question, and tells how far it is', async () => {
  // Progress is counted in bytes: "é" takes two in UTF-8, so the length of the string would be one
  // too small.
  const total = Buffer.byteLength(PLAYLIST);
  const request = vi.fn(async () => new Response(PLAYLIST, { headers: { 'content-length': String(total) } }));
  const origin = { kind: 'url', url: 'http://h/list.m3u', userAgent: 'Ivro\r\n' } as const;
  const provider = new M3UProvider(origin, { http: createFetchHttpClient(request) });
  const progress = vi.fn();

  // The three questions are asked before any answer has arrived, so they have to share one running
  // load rather than a finished result.
  const lists = await Promise.all([
    provider.getLiveChannels(progress),
    provider.getMovies(),
    provider.getSeries(),
  ]);

  expect(lists.map(({ entries }) => entries.map(({ name }) => name))).toEqual([['TF1 HD'], ['Film'], []]);
  // Matching an array also compares its length, so this proves that there was a single request.
  // The line break at the end of the user agent must be gone from the header.
  expect(request.mock.calls).toMatchObject([[origin.url, { headers: { 'User-Agent': 'Ivro' } }]]);
  expect(progress.mock.calls.flat()).toEqual([
    { stage: 'download', done: 0, total: null },
    { stage: 'parse', done: total, total },
  ]);
});
