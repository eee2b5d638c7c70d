/*
 * Checks which worker addresses are accepted, how a reader picks between a preset and a saved
 * endpoint, and how long a circuit breaker pauses.
 */
import { expect, test } from 'vitest';
import { CircuitBreaker } from './circuit-breaker';
import { memorySecretStore } from './secret-store';
import { AI_ENDPOINT_SECRET_KEY, cloudEndpointReader, workerEndpoint } from './worker-endpoint';

// Port 443 is the default for https, so it goes along with the path, query and fragment.
// "localhost.example" only begins like a loopback host.
test.each([
  [' https://cloud.example:443/a?b#c ', ' k ', { baseUrl: 'https://cloud.example', key: 'k' }],
  ['http://[::1]:8787', 'k', { baseUrl: 'http://[::1]:8787', key: 'k' }],
  ['http://localhost.example', 'k', null],
  ['ftp://localhost', 'k', null],
  ['https://jean@cloud.example', 'k', null],
  ['https://cloud.example', ' ', null],
  [undefined, 'k', null],
])('the endpoint %j with the key %j is %j', (address, key, expected) => {
  expect(workerEndpoint(address, key)).toEqual(expected);
});

test('a reader follows what is saved, never fails, and prefers the preset', async () => {
  const secrets = memorySecretStore();
  const saved = { baseUrl: 'https://saved.example', key: 'k' };
  const preset = { baseUrl: 'https://preset.example', key: 'k' };
  const read = cloudEndpointReader(null, secrets);

  await secrets.set(AI_ENDPOINT_SECRET_KEY, 'not JSON');
  expect(await read()).toBeNull();
  await secrets.set(AI_ENDPOINT_SECRET_KEY, JSON.stringify(saved));
  expect([await read(), await cloudEndpointReader(preset, secrets)()]).toEqual([saved, preset]);
  // The same reader gave the saved endpoint before, so it asks the store again on each call.
  secrets.get = () => Promise.reject(new Error('keystore'));
  expect(await read()).toBeNull();
});

test('a breaker opens at the third failure, for longer after each failed trial, until a success', () => {
  let now = 0;
  const breaker = new CircuitBreaker(() => now);
  const pauseAfter = (failures: number) => {
    const start = now;
    for (let count = 0; count < failures; count++) breaker.failure();
    while (!breaker.allows()) now += 1000;
    return (now - start) / 1000;
  };

  // Two failures don't pause, the third gives 30 s. Of the next five, the first opens for 60 s and
  // the other four are ignored meanwhile. Doubling 480 would give 960, which is capped at 900.
  expect([2, 1, 5, 1, 1, 1, 1, 1].map(pauseAfter)).toEqual([0, 30, 60, 120, 240, 480, 900, 900]);
  breaker.success();
  expect([2, 1].map(pauseAfter)).toEqual([0, 30]);
});
