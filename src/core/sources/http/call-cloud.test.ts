import { type Cloud, startCloud } from '@test/stand-ins/cloud';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type CloudCall, callCloud } from './call-cloud';
import { createFetchHttpClient } from './fetch-http-client';

let cloud: Cloud;
beforeEach(async () => {
  cloud = await startCloud();
});
afterEach(() => cloud.close());

function ping(call: Partial<CloudCall> = {}, endpoint = cloud.endpoint) {
  return callCloud(createFetchHttpClient(), endpoint, {
    path: '/v1/ping',
    body: '{}',
    timeoutMs: 9000,
    ...call,
  });
}

test('sends the key and decodes the answer', async () => {
  expect(await ping()).toMatchObject({ status: 200, json: { ok: true } });
  expect(cloud.requests[0]?.headers['content-type']).toBe('application/json');
});

test('reads the reason of a refusal only on request', async () => {
  const stranger = { baseUrl: cloud.url, key: 'wrong' };
  expect(await ping({}, stranger)).toMatchObject({ status: 401, json: undefined });
  expect((await ping({ readsRefusal: true }, stranger)).json).toEqual({ error: 'unauthorized' });
});

test.each(['hang', 'stall', 'trickle'] as const)(
  'gives up in time on an answer that can %s',
  async (fault) => {
    cloud.misbehave('/', fault);
    await expect(ping({ timeoutMs: 500 })).rejects.toThrow('No whole answer within 500 ms');
  },
);

test('stops waiting when the caller abandons the call', async () => {
  cloud.misbehave('/', 'trickle');
  await expect(ping({ signal: AbortSignal.timeout(100) })).rejects.toThrow('Call abandoned');
});
