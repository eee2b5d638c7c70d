/*
 * Checks the cast decision by laying a few changes over an MP4 film that can be cast as it stands,
 * so that what a row changes is what decides its outcome.
 */
import { expect, test } from 'vitest';
import type { MediaSource } from '@/core/playback/player/engine';
import { castEligibility } from './eligibility';

const FILM: MediaSource = {
  url: 'https://tv.test/a.mp4',
  container: 'mp4',
  headers: {},
  live: false,
  startAtMs: 0,
};

test.each<[string, Partial<MediaSource>, string]>([
  ['an MP4', {}, 'video/mp4'],
  ['HLS', { container: 'hls' }, 'application/x-mpegURL'],
  ['an MKV, whatever else is wrong', { container: 'mkv', url: 'file:///a.mkv' }, 'mkv'],
  ['a stream that needs a header', { headers: { Referer: 'x' } }, 'stream'],
  ['a downloaded file', { url: 'file:///downloads/a.mp4' }, 'stream'],
  ['an address of the phone itself', { url: 'http://[::1]:8080/a.mp4' }, 'stream'],
  ['a broken address', { url: 'http://' }, 'stream'],
  ['MPEG-TS without an HLS twin', { container: 'mpegts', url: 'http://tv.test/a.ts' }, 'stream'],
])('%s', (_, source, expected) => {
  const decision = castEligibility({ ...FILM, ...source });
  // One column holds both outcomes: a content type contains a slash and a block reason doesn't, so
  // they can't be mistaken for each other.
  expect(decision.ok ? decision.contentType : decision.reason).toBe(expected);
});
