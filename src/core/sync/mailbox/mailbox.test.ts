/*
 * Runs `SyncTransport` against a local cloud that can be told to misbehave, and checks that each
 * fault comes back as an outcome with a `kind` instead of an exception. The last test leaves the
 * network out: it seals oversized documents and reads back what is left of them.
 */
import { startSyncCloud } from '@test/support/sync-device';
import { expect, test } from 'vitest';
import { HOUR_MS, systemTimers } from '@/core/base';
import { createFetchHttpClient } from '@/core/sources';
import { openSyncBlob } from '@/core/sync/space/sync-space';
import { EMPTY_STATE } from '@/core/sync/state/sync-state';
import { readDoc, sealDoc } from './sync-doc';
import { SyncTransport } from './sync-transport';

const SPACE = { spaceId: 'a'.repeat(64), keyHex: 'b'.repeat(64) };

// A cursor never moves back: an answer of 2 to a pull from 5 gives 5. Malformed blobs are dropped
// one by one, and a valid `seq` of 7 outweighs an announced cursor of 6.
test.each([
  [
    { status: 429, json: {}, headers: { 'retry-after': 'Wed, 21 Oct 2026' } },
    { kind: 'rate', retryAfterMs: HOUR_MS },
  ],
  [
    { status: 413, json: { error: 'too_large' } },
    { kind: 'refused', status: 413 },
  ],
  ['403', { kind: 'auth' }],
  ['cut', { kind: 'down' }],
  [{ json: [] }, { kind: 'down' }],
  [{ json: { cursor: 2 } }, { kind: 'ok', cursor: 5, more: false, usage: { blobs: 0, bytes: 0 } }],
  [
    { json: { cursor: 6, blobs: [{ seq: '9', blob: 'x' }, null, { seq: 7, blob: 'y' }] } },
    { kind: 'ok', cursor: 7, blobs: [{ seq: 7, blob: 'y' }] },
  ],
] as const)('a pull from 5 that gets %j gives %j', async (fault, outcome) => {
  const cloud = await startSyncCloud();
  cloud.misbehave('/', fault);
  const transport = new SyncTransport(createFetchHttpClient(), async () => cloud.endpoint);
  // Only the listed fields are compared, so a row may leave out `usage` or `more`.
  expect(await transport.pull(SPACE.spaceId, 5)).toMatchObject(outcome);
});

test('an answer that trickles is given up', async () => {
  const cloud = await startSyncCloud();
  cloud.misbehave('/', 'trickle');
  const hurried = {
    ...systemTimers,
    // Every delay is cut to a thirtieth, so a wait of 30 seconds takes one.
    after: (delayMs: number, task: () => void) => systemTimers.after(delayMs / 30, task),
  };
  const transport = new SyncTransport(createFetchHttpClient(), async () => cloud.endpoint, hurried);
  expect(await transport.pull(SPACE.spaceId, 0)).toEqual({ kind: 'down' });
});

test('without an endpoint, the service is not configured', async () => {
  const transport = new SyncTransport(createFetchHttpClient(), () => Promise.reject(new Error('Locked')));
  expect(await transport.remove(SPACE.spaceId)).toEqual({ kind: 'unconfigured' });
});

test('a document that is too long gives up its oldest history, and never a favourite', async () => {
  // Long keys, 250,000 characters in all, push the document past the limit.
  const keys = Array.from({ length: 1000 }, (_, index) => String(index).padEnd(250, '.'));
  const seal = (state: object) =>
    sealDoc(
      'delta',
      { device: { id: 'a', name: 'Salon' }, at: 1, state: { ...EMPTY_STATE, ...state } },
      SPACE,
    );

  const blob = await seal({ history: new Map(keys.map((key, index) => [key, index])) });
  const times = [...(readDoc(await openSyncBlob(blob ?? '', SPACE))?.state.history.values() ?? [])];
  // Each time equals its index, so 500 entries starting at 500 are the newest half.
  expect([times.length, Math.min(...times)]).toEqual([500, 500]);
  // Shrinking spares favourites, so each attempt stays too long and the result is null.
  expect(await seal({ favorites: new Map(keys.map((key) => [key, { add: 1, del: 0 }])) })).toBeNull();
});
