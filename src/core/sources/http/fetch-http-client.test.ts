import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { createFetchHttpClient } from './fetch-http-client';
import type { PlatformRequest } from './keyed-redirects';

const ADDRESS = 'https://cloud.example/v1/ask';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

function neverAnswering(_: string, { signal }: PlatformRequest): Promise<Response> {
  return new Promise((_resolve, reject) => {
    if (signal.aborted) reject(signal.reason);
    signal.addEventListener('abort', () => reject(signal.reason));
  });
}

/** A response whose body is written by the test, on a platform that only closes the connection when aborted. */
async function openBody() {
  const { readable, writable } = new TransformStream<Uint8Array, Uint8Array>();
  const writer = writable.getWriter();
  let signal = new AbortController().signal;
  const response = await createFetchHttpClient(async (_, init) => {
    signal = init.signal;
    return new Response(readable);
  }).get(ADDRESS, { timeoutMs: 1000 });
  return { response, writer, signal };
}

test('gives up on a head that takes 60 s', async () => {
  const onFailure = vi.fn();
  createFetchHttpClient(neverAnswering).get(ADDRESS).catch(onFailure);
  await vi.advanceTimersByTimeAsync(59_999);
  expect(onFailure).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(onFailure).toHaveBeenCalled();
});

test('fails at once when the caller has already aborted', async () => {
  const request = createFetchHttpClient(neverAnswering).get(ADDRESS, { signal: AbortSignal.abort() });
  await expect(request).rejects.toMatchObject({ name: 'AbortError' });
  expect(vi.getTimerCount()).toBe(0);
});

test('never asks the platform for a file of the phone', async () => {
  const request = vi.fn(async () => new Response('private'));
  await expect(createFetchHttpClient(request).get('file:///data/ivro.db')).rejects.toThrow(
    'Not a web address',
  );
  expect(request).not.toHaveBeenCalled();
});

test.each([
  ['http://ana:s%C3%A9same%3A1@host.example/list', 'http://host.example/list', 'ana:sésame:1'],
  ['https://ana@host.example:8080?id=a@b', 'https://host.example:8080?id=a@b', 'ana:'],
  ['http://100%:a:b@host.example/', 'http://host.example/', '100%:a:b'],
  ['http://host.example/@ana', 'http://host.example/@ana', null],
])('sends the account of %s as a header', async (address, url, account) => {
  const request = vi.fn(async (_: string, _init: PlatformRequest) => new Response('list'));
  await createFetchHttpClient(request).get(address);
  const [sentTo, init] = request.mock.calls[0] ?? [];
  expect(sentTo).toBe(url);
  expect(init?.headers?.authorization ?? null).toBe(
    account && `Basic ${Buffer.from(account, 'utf8').toString('base64')}`,
  );
});

test('sends no second account beside the one that the request names', async () => {
  const request = vi.fn(async (_: string, _init: PlatformRequest) => new Response('list'));
  const headers = { Authorization: 'Bearer 1' };
  await createFetchHttpClient(request).get('http://ana:1@host.example/list', { headers });
  expect(request.mock.calls[0]?.[1].headers).toEqual(headers);
});

test('lets the caller abort after the head has come', async () => {
  const caller = new AbortController();
  const request = vi.fn(async (_: string, _init: PlatformRequest) => new Response('body'));
  await createFetchHttpClient(request).get(ADDRESS, { signal: caller.signal });
  caller.abort();
  expect(request.mock.calls[0]?.[1].signal.aborted).toBe(true);
});

test('answers a failed status like any other', async () => {
  const http = createFetchHttpClient(
    async () => new Response('gone', { status: 404, headers: { ETag: 'a' } }),
  );
  const response = await http.get(ADDRESS);
  expect([response.ok, response.status, await response.text()]).toEqual([false, 404, 'gone']);
  expect([response.header('etag'), response.header('location')]).toEqual(['a', null]);
});

test('never cuts a body that trickles in, nor a reader that takes its time', async () => {
  const { response, writer } = await openBody();
  await vi.advanceTimersByTimeAsync(600_000);
  const text = response.text();
  for (const byte of Buffer.from('Ciné')) {
    await vi.advanceTimersByTimeAsync(59_000);
    await writer.write(Uint8Array.of(byte));
  }
  await writer.close();
  expect(await text).toBe('Ciné');
  expect(vi.getTimerCount()).toBe(0);
});

test('fails and hangs up after 60 s without a byte', async () => {
  const { response, writer, signal } = await openBody();
  const failure = expect(response.bytes()).rejects.toThrow('No data');
  await writer.write(Uint8Array.of(1));
  await vi.advanceTimersByTimeAsync(60_000);
  await failure;
  expect(signal.aborted).toBe(true);
});

test('hangs up when the body is cancelled', async () => {
  const { response, signal } = await openBody();
  await response.body?.cancel();
  expect(signal.aborted).toBe(true);
});

describe('a request with the cloud service’s key', () => {
  test.each([
    ['follows a redirect on the same host', 307, '/v2/ask', ['POST https://cloud.example/v2/ask'], 200],
    ['goes on with a GET after a 303', 303, '/v2/ask', ['GET https://cloud.example/v2/ask'], 200],
    ['stops before another host', 307, 'https://other.example/v1/ask', [], 307],
    ['stops before plain http', 302, 'http://cloud.example/v2/ask', [], 302],
    ['leaves a loop', 307, ADDRESS, Array(5).fill(`POST ${ADDRESS}`), 307],
  ])('%s', async (_, status, location, followed, finalStatus) => {
    const sent: string[] = [];
    const http = createFetchHttpClient(async (url, { method, redirect }) => {
      expect(redirect).toBe('manual');
      sent.push(`${method} ${url}`);
      return url === ADDRESS ? new Response(null, { status, headers: { location } }) : new Response('{}');
    });
    const response = await http.post(ADDRESS, '{}', { headers: { 'X-Ivro-Key': 'key' } });
    expect([response.status, sent.slice(1)]).toEqual([finalStatus, followed]);
  });
});
