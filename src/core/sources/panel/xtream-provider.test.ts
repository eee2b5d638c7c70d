/*
 * Runs the provider against a fake panel and checks what comes out as entries, guides and errors.
 * The fake replaces just the fetch function, so address building, list reading and conversion are
 * exercised together. Recorded requests show what was asked for and how often. The answers mix
 * numbers with texts, lists with objects, and usable items with junk, because the provider has to
 * cope with all of these.
 */
import { expect, test, vi } from 'vitest';
import { createTimeSlicer } from '@/core/base';
import { createFetchHttpClient } from '@/core/sources/http/fetch-http-client';
import { type XtreamDeps, XtreamProvider } from './xtream-provider';

/**
 * Only the first gives a name: the second lacks one and the third is no object.
 */
const CATEGORIES = [{ category_id: 7, category_name: 'Info' }, { category_id: '8' }, 'junk'];

/** Responses are keyed by action, or by page when there is none; a string is sent as is. */
function panelWith(answers: Record<string, unknown>, deps: Partial<XtreamDeps> = {}) {
  const requests: string[] = [];
  const http = createFetchHttpClient(async (address) => {
    const url = new URL(address);
    // `get` returns null without an action, so sign-in and playlist answers are found by their
    // path.
    const answer = answers[url.searchParams.get('action') ?? url.pathname];
    requests.push(url.pathname + url.search);
    // An action without an answer fails with status 500, which is how tests provoke a failed
    // request.
    if (answer === undefined) return new Response(null, { status: 500 });
    return new Response(typeof answer === 'string' ? answer : JSON.stringify(answer));
  });
  // The space and the "&" make a missing escape visible in the recorded requests.
  const config = { baseUrl: 'http://h', credentials: { username: 'a b', password: 'p&w' } };
  return { panel: new XtreamProvider(config, { http, ...deps }), requests };
}

// A refusal and a blank body count as wrong credentials; an empty list is valid JSON but holds no
// `user_info`, so the source is at fault.
test.each([
  [{ user_info: { auth: 0 } }, 'invalid-credentials', 'Xtream auth refused'],
  [' ', 'invalid-credentials', 'Empty Xtream answer'],
  [[], 'source-unavailable', 'Unexpected Xtream answer'],
])('signing in fails on %j', async (answer, kind, message) => {
  const { panel } = panelWith({ '/player_api.php': answer });
  await expect(panel.authenticate()).rejects.toMatchObject({ kind, message });
});

test('reads live channels, asking for their categories once', async () => {
  // Category 5 is unknown and 8 has no name, so the group comes from " 7", which matches the
  // numeric 7 once trimmed.
  const channel = { stream_id: '12', name: ' TF1 ', num: 1, category_id: 5, category_ids: [8, ' 7'] };
  const { panel, requests } = panelWith({
    get_live_categories: CATEGORIES,
    get_live_streams: [
      { ...channel, stream_icon: '', epg_channel_id: 'tf1.fr', tv_archive: 1, tv_archive_duration: 3 },
      { stream_id: 13, name: ' ' },
      { name: 'No id' },
      null,
    ],
  });
  // The first result is ignored; this call is here to fill the category cache that the second
  // should use.
  await panel.getLiveChannels();
  const { entries, epg } = await panel.getLiveChannels();

  // One channel is left: the others have a blank name, no id, or are no object at all.
  expect(entries).toEqual([
    {
      key: 'xt_live_12',
      kind: 'live',
      name: 'TF1',
      group: 'Info',
      locator: 'http://h/live/{{u}}/{{p}}/12.ts',
      logoUrl: null,
      tvgId: 'tf1.fr',
      tvgName: 'TF1',
      language: null,
      country: null,
      channelNumber: 1,
      extra: { archive_days: '3' },
    },
  ]);
  expect(epg).toEqual({ url: 'http://h/xmltv.php?username={{u}}&password={{p}}' });
  // Two calls for channels, yet a single request for categories.
  expect(requests.filter((request) => request.endsWith('categories'))).toEqual([
    '/player_api.php?username=a+b&password=p%26w&action=get_live_categories',
  ]);
});

// The first two are objects without a channel, so `list` gives null. In the third, channel 1 is
// already released when the text breaks off, and the parse of the remainder makes the call fail.
test.each([
  [{ error: 'busy' }, 'Unexpected live list'],
  [{ user_info: { auth: 0 } }, 'Unexpected live list'],
  ['[{"stream_id":1,"name":"A"},{"stream_id":2,"na', 'Malformed Xtream answer'],
])('the live list %j is a failure, not a short list', async (answer, message) => {
  const { panel } = panelWith({ get_live_categories: [], get_live_streams: answer });
  await expect(panel.getLiveChannels()).rejects.toMatchObject({ kind: 'source-unavailable', message });
});

test('reads a list that the panel writes as an object', async () => {
  const { panel } = panelWith({
    get_vod_categories: { 1: { category_id: 7, category_name: 'Action' } },
    get_vod_streams: { 0: { stream_id: 1, name: 'A', category_id: 7 }, 2: { stream_id: 3, name: 'C' } },
  });
  const { entries } = await panel.getMovies();
  // The keys 0 and 2 leave a gap, which does not matter because only the values are read. Film 3
  // names no category and so has no group.
  expect(entries.map(({ key, group }) => [key, group])).toEqual([
    ['xt_movie_1', 'Action'],
    ['xt_movie_3', null],
  ]);
});

test('reads films and series with their details, a slice at a time', async () => {
  const pause = vi.fn(async () => {});
  const answers = {
    get_vod_categories: CATEGORIES,
    get_vod_streams: [
      { stream_id: 1, name: 'A', category_id: [7], lang: 'fr', cast: '', actors: 'Anne', rating_5based: 3.5 },
      { stream_id: 2, name: 'B', container_extension: 'mkv' },
      { stream_id: 3, name: 'C', container_extension: 'x/../y' },
    ],
    get_series: [
      { series_id: '4', name: 'D&amp;G', cover: 'c.png', backdrop_path: ['b.png'], last_modified: 17 },
    ],
  };
  // This slicer asks for a pause at each item, which makes the pauses countable.
  const { panel } = panelWith(answers, { slicer: createTimeSlicer(0, () => 0, pause) });

  const movies = (await panel.getMovies()).entries;
  // A missing extension becomes "mp4", and so does "x/../y", which would otherwise change the
  // path.
  expect(movies.map(({ locator }) => locator.split('{{p}}/')[1])).toEqual(['1.mp4', '2.mkv', '3.mp4']);
  expect(movies[0]).toMatchObject({ key: 'xt_movie_1', group: 'Info', language: 'fr' });
  // The blank cast gives way to the actors, and the number 3.5 becomes a text.
  expect(movies[0]?.extra).toEqual({ cast: 'Anne', rating: '3.5' });
  // One pause for each of the three films; it is counted before the series are read, as they would
  // add another.
  expect(pause).toHaveBeenCalledTimes(3);
  expect((await panel.getSeries()).entries).toMatchObject([
    {
      key: 'xt_series_4',
      name: 'D&G',
      locator: 'http://h/series/{{u}}/{{p}}/',
      logoUrl: 'c.png',
      extra: { series_id: '4', backdrop: 'b.png', added: '17' },
    },
  ]);
});

test('takes the numbered films of the panel’s playlist', async () => {
  // Only the first is both a film and numbered; the others have a name for a number or belong to a
  // series or a live channel.
  const addresses = ['movie/u/p/5.mkv?t=1', 'movie/u/p/name.mkv', 'series/u/p/6.mkv', 'live/u/p/7.ts'];
  const playlist = addresses.map((path) => `#EXTINF:-1 group-title="G",T\nhttp://cdn/${path}\n`).join('');
  const { panel, requests } = panelWith({ '/get.php': playlist });
  // The address moves from the playlist's host to the panel's, and the account in it becomes
  // placeholders.
  expect(await panel.getMoviesFromPlaylist()).toMatchObject([
    { key: 'xt_movie_5', name: 'T', group: 'G', locator: 'http://h/movie/{{u}}/{{p}}/5.mkv' },
  ]);
  expect(requests).toEqual(['/get.php?username=a+b&password=p%26w&type=m3u_plus&output=ts']);
});

const AUDIO = { tags: { language: 'fre' }, disposition: { default: 1 } };
const SEASON_1 = [
  { id: '21', season: 1, episode_num: '02', title: 'Série - S01E02 – Le retour', info: { audio: AUDIO } },
];
/**
 * Episode 23 has neither season nor number and must not appear in the results.
 */
const SEASON_2 = [{ id: 22, season: 2, episode_num: 3, title: 'Épisode 3', info: [] }, { id: 23 }];

// Integer keys of an object are read in ascending order, so season 1 comes first although it is
// written second. The text "none" is no list of episodes and adds nothing.
test.each([
  ['by season', { 2: SEASON_2, 1: SEASON_1, 3: 'none' }],
  ['as lists', [SEASON_1, SEASON_2]],
])('reads episodes given %s', async (_, episodes) => {
  const entries = await panelWith({ get_series_info: { episodes } }).panel.getSeriesEpisodes(4, 'Série');
  expect(entries).toMatchObject([
    { key: 'xt_ep_21', name: 'Série S1E2', locator: 'http://h/series/{{u}}/{{p}}/21.mp4' },
    { key: 'xt_ep_22', name: 'Série S2E3', tvgName: 'Épisode 3' },
  ]);
  // "Épisode 3" is a mere number, so the second episode has no title of its own; without audio
  // tags it has no language either.
  expect(entries.map(({ extra }) => extra)).toEqual([
    { series_id: '4', episode_title: 'Le retour', audio_language: 'fr', audio_weight: '0.8' },
    { series_id: '4' },
  ]);
});

// A default track weighs 0.8. An answer without info means there is nothing to learn ("empty"),
// whereas the failed request gives "backoff".
test.each([
  [{ info: { audio: AUDIO } }, { language: 'fr', weight: 0.8 }],
  [[], 'empty'],
  [undefined, 'backoff'],
])('probes the audio of a film whose info is %j', async (answer, outcome) => {
  expect(await panelWith({ get_vod_info: answer }).panel.probeVodAudio(1)).toEqual(outcome);
});

test('asks for a stream’s short guide or its full table', async () => {
  const { panel, requests } = panelWith({ get_short_epg: [], get_simple_data_table: [] });
  await panel.getStreamGuide(9);
  await panel.getStreamGuide(9, true);
  // The limit of 24 belongs to the short guide; the full table is asked for without one.
  expect(requests.map((request) => request.split('action=')[1])).toEqual([
    'get_short_epg&stream_id=9&limit=24',
    'get_simple_data_table&stream_id=9',
  ]);
});
