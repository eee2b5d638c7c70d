/*
 * Checks how the addresses of an item become an ordered failover list for one engine, and how an
 * entry of that list becomes the source to load. The list keeps the {{u}} and {{p}} placeholders;
 * credentials replace them only in the second step.
 */
import { variantAt } from '@test/support/test-player';
import { expect, test } from 'vitest';
import { LOCAL_SOURCE_ID } from '@/core/base';
import { buildCandidates, toMediaSource } from './candidates';
import { AVPLAYER_CAPABILITIES as HLS_FIRST, EXOPLAYER_CAPABILITIES as TS_FIRST } from './engine';

const TS = 'live/{{u}}/{{p}}/123.ts';
const TWIN = 'live/{{u}}/{{p}}/123.m3u8';

// In the HLS-first row the list is first TS, TWIN, b.m3u8, as for any engine; then the MPEG-TS
// entry moves behind the others, which keep their order.
test.each([
  ['a panel stream is followed by its twin', [TS, 'b.m3u8'], TS_FIRST, [TS, TWIN, 'b.m3u8']],
  ['so is one without an extension', ['{{u}}/{{p}}/123'], TS_FIRST, ['{{u}}/{{p}}/123', TWIN]],
  ['a film has no twin', ['movie/{{u}}/{{p}}/55.ts'], TS_FIRST, ['movie/{{u}}/{{p}}/55.ts']],
  ['an engine that prefers HLS gets MPEG-TS last', [TS, 'b.m3u8'], HLS_FIRST, [TWIN, 'b.m3u8', TS]],
  ['what the engine cannot play goes, the unknown stays', ['a.mkv', 'watch'], HLS_FIRST, ['watch']],
])('%s', (_, paths, capabilities, expected) => {
  const variants = paths.map((path) => variantAt(path));
  const locators = buildCandidates(variants, capabilities).map(({ locator }) => locator);
  expect(locators).toEqual(expected.map((path) => `http://tv.test/${path}`));
});

// The first and last rows share the file scheme, so it is the source id that lets the download
// through.
test.each([
  ['file:///data/ivro.db', 'main', 0],
  ['content://contacts/1', 'main', 0],
  ['/sdcard/a.mp4', 'main', 0],
  ['rtsp://tv.test/a', 'main', 1],
  ['file:///downloads/dl_1.mp4', LOCAL_SOURCE_ID, 1],
])('%s from the source %s gives %i candidates', (locator, sourceId, count) => {
  expect(buildCandidates([{ ...variantAt('a', sourceId), locator }], TS_FIRST)).toHaveLength(count);
});

test('a live stream starts at its edge; a recording has no twin and starts at its place', () => {
  const sourcesOf = (seekable: boolean) =>
    buildCandidates([{ ...variantAt(TS), seekable }], TS_FIRST).map((candidate) =>
      toMediaSource(candidate, { username: 'u', password: 'p' }, 90_000),
    );
  // The 90 s asked for are dropped, since a live source has to start at 0.
  expect(sourcesOf(false)[0]).toMatchObject({ live: true, startAtMs: 0 });
  // Matching a one-element array also checks the length, which proves that no twin was added.
  expect(sourcesOf(true)).toMatchObject([
    { url: 'http://tv.test/live/u/p/123.ts', live: false, startAtMs: 90_000 },
  ]);
});

test('a referrer gets the credentials too', () => {
  const variant = { ...variantAt('a.mp4'), headers: { Referer: 'http://tv.test/{{u}}/{{p}}/' } };
  // The default throws if the list is empty, and gives the candidate a defined type.
  const [candidate = expect.unreachable()] = buildCandidates([variant], TS_FIRST);
  expect(toMediaSource(candidate, { username: 'u', password: 'p' }).headers).toEqual({
    Referer: 'http://tv.test/u/p/',
  });
});
