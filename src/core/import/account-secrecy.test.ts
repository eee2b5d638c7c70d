import { readFileSync } from 'node:fs';
import { openTestLibrary } from '@test/support/library';
import { openTestStore } from '@test/support/store';
import { tempFolder } from '@test/support/temp-folder';
import { expect, test } from 'vitest';
import { readSourceSecret } from '@/core/device';
import { createFetchHttpClient, resolveHeaders, resolveLocator } from '@/core/sources';
import type { SourceDraft } from './source-draft';

const PASSWORD = 'Tr3sSecret';
const PAIR = `jean/${PASSWORD}`;
const LINK = `http://tv.test/get.php?username=jean&password=${PASSWORD}`;
const STREAM = `http://tv.test/live/${PAIR}/1.ts`;
const REFERRER = `http://tv.test/portal/${PAIR}/`;
const GUIDE = `<tv><channel id="a"><display-name>A</display-name><icon src="http://tv.test/${PAIR}/a.png"/></channel>
  <programme channel="a" start="20300101100000 +0000" stop="20300101110000 +0000"><title>B</title></programme></tv>`;

const many = (count: number, folder: string) =>
  Array.from({ length: count }, (_, index) => `http://cdn.test/${folder}${index}.m3u8`);

/** Imports the addresses from the link, or from a file, and returns the database's bytes and what is played. */
async function importAll(link: string | null, addresses: string[], attributes = '', epgUrl?: string) {
  const lines = addresses.map((address, index) => `#EXTINF:-1 ${attributes},Chaîne ${index}\n${address}\n`);
  const playlist = `#EXTM3U url-tvg="http://tv.test/epg/${PAIR}"\n${lines.join('')}`;
  using folder = tempFolder();
  const { importer, store, secrets } = await openTestLibrary({
    store: await openTestStore(folder.file('ivro.db')),
    http: createFetchHttpClient(async (url) => new Response(url.includes('/epg/') ? GUIDE : playlist)),
    now: () => Date.UTC(2030, 0, 1, 10),
  });
  const origin: SourceDraft = link
    ? { type: 'm3u-url', url: link }
    : { type: 'm3u-file', fileName: 'tv.m3u', read: () => playlist };
  const { sourceId, epg } = await importer.addSource({ ...origin, epgUrl });
  const credentials = (await readSourceSecret(secrets, sourceId))?.streamCredentials;
  const variants = await store.library.variantsForKeys(await store.library.canonicalKeysOfSource(sourceId));
  const shownGuide = (await store.sources.get(sourceId))?.epg.displayUrl;
  await store.close();
  return {
    bytes: readFileSync(folder.file('ivro.db')),
    played: variants.map(({ locator }) => resolveLocator(locator, credentials)).sort(),
    referrers: variants.map(({ headers }) => resolveHeaders(headers, credentials)?.Referer),
    logos: variants.map(({ logoUrl }) => logoUrl),
    shownGuide,
    programs: epg?.programs,
  };
}

test.each<[string, string | null, string[]]>([
  ['among folders that look like an account', LINK, [...many(9, 'hls/fr/'), STREAM]],
  ['named by the path of its link', `http://tv.test/playlist/${PAIR}/m3u_plus`, [`http://tv.test/${PAIR}/1`]],
  ['after 2,000 streams of another account', LINK, [...many(2000, 'live/anne/pw2/'), STREAM]],
  ['of streams whose link has another', 'http://tv.test/get.php?username=a&password=b', [STREAM]],
  ['in a minority of a file’s addresses', null, [...many(9, ''), `http://tv.test/movie/${PAIR}/2.mkv`]],
  ['in a file of folders that look like an account', null, [...many(9, 'hls/fr/'), STREAM]],
  ['after a file’s first 2,000 addresses', null, [...many(2000, ''), `${LINK}&id=1`]],
  [
    'in other parameters and in front of the host',
    LINK,
    [`http://tv.test/play?id=1&user=jean&pass=${PASSWORD}`, `http://jean:${PASSWORD}@tv.test/2.ts`],
  ],
])('a password %s stays out of the database, and every stream resolves', async (_, link, addresses) => {
  const { bytes, played } = await importAll(link, addresses);
  expect(played).toEqual([...addresses].sort());
  expect([bytes.includes('Chaîne 0'), bytes.includes(PASSWORD)]).toEqual([true, false]);
});

test('a panel’s pictures that need the password are dropped, and the others stay', async () => {
  const picture = `http://tv.test/images/${PAIR}/1.jpg`;
  const answers = new Map<string | null, unknown>([
    [null, { user_info: { auth: 1 } }],
    ['get_series', [{ series_id: 1, name: 'Dark', cover: 'http://tv.test/1.jpg', backdrop_path: [picture] }]],
    ['get_live_streams', [{ stream_id: 1, name: 'TF1', stream_icon: picture }]],
  ]);
  const { importer, store } = await openTestLibrary({
    http: createFetchHttpClient(async (url) =>
      Response.json(answers.get(new URL(url).searchParams.get('action')) ?? []),
    ),
  });
  await importer.addSource({ type: 'xtream', server: 'tv.test', username: 'jean', password: PASSWORD });
  const stored = await store.database.driver.all('SELECT logo_url, meta_json FROM entries ORDER BY kind');
  expect(stored).toMatchObject([{ logo_url: null }, { logo_url: 'http://tv.test/1.jpg' }]);
  expect(JSON.stringify(stored)).not.toContain(PASSWORD);
});

test('a referrer gets placeholders, a typed guide address is masked and a picture is dropped', async () => {
  const attributes = `http-referrer="${REFERRER}" tvg-logo="http://tv.test/logo?user=jean&pass=${PASSWORD}"`;
  const { bytes, ...stored } = await importAll(LINK, many(1, ''), attributes, `http://tv.test/epg/${PAIR}`);
  expect(stored).toMatchObject({
    referrers: [REFERRER],
    logos: [null],
    shownGuide: 'http://tv.test/epg/•••/•••',
    programs: 1,
  });
  expect(bytes.includes(PASSWORD)).toBe(false);
});
