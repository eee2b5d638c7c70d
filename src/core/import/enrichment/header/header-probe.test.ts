/*
 * Runs the header probe against a list of prepared responses and checks its verdict, the status it
 * reports and the requests it made. The real fetch client sits in between, so redirects and cut
 * streams are tested along with it.
 */
import { fileSpeaking, matroska, padding, track, tracks } from '@test/support/matroska';
import { expect, test } from 'vitest';
import { createFetchHttpClient } from '@/core/sources';
import { FIRST_RANGE_BYTES } from './fetch-block';
import { probeContainerHeader, SECOND_RANGE_BYTES } from './header-probe';

const FILM = 'http://tv.test/film.mkv';
/**
 * The padding alone fills the first range, so the tracks can be found only by a second, longer
 * request.
 */
const DEEP = matroska(padding(FIRST_RANGE_BYTES), tracks(track(2)));

const part = (bytes: Uint8Array, status = 206) => new Response(new Uint8Array(bytes), { status });
const bare = (status: number, location?: string) =>
  new Response(null, { status, headers: location ? { location } : {} });
/**
 * The relative target leads to the same address each time; what the probe limits is the number of
 * hops, not repeated addresses.
 */
const hops = (count: number) => Array.from({ length: count }, () => bare(302, 'next'));

/** After the last response, the connection fails. */
async function probe(answers: Response[], signal?: AbortSignal) {
  const requests: string[] = [];
  const http = createFetchHttpClient(async (url, { headers, redirect }) => {
    requests.push(`${url} ${headers?.Range} ${redirect}`);
    return answers.shift() ?? Promise.reject(new TypeError('fetch failed'));
  });
  return { ...(await probeContainerHeader(FILM, { http, signal })), requests };
}

// Each row gives the responses in order, then the expected kind and status. Five redirects plus
// the final answer make six requests, the most the probe sends; with a sixth redirect the film is
// never reached and no status is left to report.
test.each([
  ['tracks at the start', [part(fileSpeaking('fre'))], 'tracks', 206],
  ['tracks past the first range, of a server that ignores ranges', [part(DEEP, 200)], 'no-tracks', 200],
  [
    'tracks past the second range',
    [part(DEEP), part(matroska(padding(SECOND_RANGE_BYTES), tracks(track(2))))],
    'no-tracks',
    206,
  ],
  ['a second request that fails', [part(DEEP), bare(500)], 'error', 500],
  ['another container', [part(Buffer.from('\0\0\0 ftypisom'))], 'unsupported', 206],
  ['a whole answer without a body', [bare(200)], 'unsupported', 200],
  ['a missing file', [bare(410)], 'no-tracks', 410],
  ['a refusal', [bare(403)], 'error', 403],
  ['no answer', [], 'error', null],
  ['five redirects', [...hops(5), part(fileSpeaking('fre'))], 'tracks', 206],
  ['six redirects', [...hops(6), part(fileSpeaking('fre'))], 'error', null],
  ['a redirect to nowhere', [bare(301)], 'error', 301],
])('%s', async (_, answers, kind, status) => {
  expect(await probe(answers)).toMatchObject({ kind, status });
});

test('the second range is asked where the redirects led', async () => {
  const { kind, requests } = await probe([bare(302, '/real.mkv'), part(DEEP), part(DEEP)]);
  expect(kind).toBe('tracks');
  // Range ends are inclusive: 384 KiB is 393216 bytes, so the last one asked for is 393215. The
  // longer range starts again at 0 and skips the redirecting address.
  expect(requests).toEqual([
    `${FILM} bytes=0-393215 manual`,
    'http://tv.test/real.mkv bytes=0-393215 manual',
    'http://tv.test/real.mkv bytes=0-2097151 manual',
  ]);
});

test('a redirect that the platform hides is followed by the platform', async () => {
  // Response.error() has status 0, which is how a hidden redirect looks. The same address is then
  // asked again with "follow".
  const { kind, requests } = await probe([Response.error(), part(fileSpeaking('fre'))]);
  expect([kind, requests[1]]).toEqual(['tracks', `${FILM} bytes=0-393215 follow`]);
});

test('an endless answer is hung up on after the first range', async () => {
  let isCancelled = false;
  const endless = new ReadableStream({
    pull: (controller) => controller.enqueue(new Uint8Array(100_000)),
    cancel() {
      isCancelled = true;
    },
  });
  // The stream delivers 100000 bytes at a time, so the fourth chunk passes the limit of 393216;
  // the surplus isn't counted.
  expect(await probe([new Response(endless)])).toMatchObject({ bytesRead: FIRST_RANGE_BYTES });
  expect(isCancelled).toBe(true);
});

test('an aborted probe makes no request', async () => {
  // The signal is checked before the first hop, so the outcome is an error without a status.
  expect(await probe([], AbortSignal.abort())).toEqual({
    kind: 'error',
    status: null,
    bytesRead: 0,
    requests: [],
  });
});
