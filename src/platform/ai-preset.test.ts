/*
 * Checks which addresses make a preset: https anywhere, plain http only on the device itself, and
 * in both cases a key. The result keeps just the origin, without credentials, path or query.
 */
import { expect, test } from 'vitest';
import { aiPresetFromEnv } from './ai-preset';

test.each([
  ['https://me:pw@cloud.example:8443/v1?x=1', 'k', 'https://cloud.example:8443'],
  ['http://127.0.0.1:8787/', 'k', 'http://127.0.0.1:8787'],
  ['http://[::1]', 'k', 'http://[::1]'],
  ['http://cloud.example', 'k', undefined],
  ['ftp://localhost', 'k', undefined],
  ['cloud.example', 'k', undefined],
  ['https://cloud.example', '', undefined],
  [undefined, 'k', undefined],
])('the preset %s with the key "%s" gives %s', (url, key, baseUrl) => {
  expect(aiPresetFromEnv({ url, key })).toEqual(baseUrl ? { baseUrl, key } : null);
});
