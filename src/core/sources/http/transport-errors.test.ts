import { expect, test } from 'vitest';
import { IvroError } from '@/core/base';
import { classifyTransportError, statusToError } from './transport-errors';

test.each([
  [403, 'xtream', 'invalid-credentials', 'Rejected with status 403'],
  [401, 'playlist', 'invalid-credentials', 'Rejected with status 401'],
  [403, 'epg', 'epg-unavailable', 'EPG status 403'],
  [404, 'playlist', 'source-unavailable', 'Source status 404'],
] as const)('status %i of a %s request is %s', (status, context, kind, message) => {
  expect(statusToError(status, context)).toMatchObject({ kind, message });
});

test.each([
  ['an offline device', { isOnline: async () => false }, 'no-internet'],
  ['a device that cannot tell', { isOnline: () => Promise.reject(new Error('busy')) }, 'source-unavailable'],
  ['a host without the adapter', null, 'source-unavailable'],
])('no answer on %s', async (_, connectivity, kind) => {
  const cause = new Error('refused');
  expect(await classifyTransportError(cause, connectivity)).toMatchObject({ kind, cause });
});

test('a failure that has its kind keeps it', async () => {
  const error = new IvroError('invalid-playlist', 'Not an M3U playlist');
  expect(await classifyTransportError(error, { isOnline: async () => false })).toBe(error);
});
