/*
 * Checks that a preview picks its programmes by the time of the zap, not by their place in the
 * channel.
 */
import { decoratedChannel } from '@test/support/decorated-channel';
import { program } from '@test/support/store-rows';
import { expect, test } from 'vitest';
import { zapPreviewOf } from './zap-preview';

// At 20 the first programme is over and the second is on, because an end is exclusive.
test.each([
  [15, 'a@10', 'a@20'],
  [20, 'a@20', undefined],
  [30, undefined, undefined],
])('at %i, a list loaded at 10 previews %s, then %s', (at, now, next) => {
  const channel = decoratedChannel('a', { now: program('a', 10, 20), next: program('a', 20, 30) });
  const preview = zapPreviewOf(1, { channel, direction: 1, next: null, skipped: 0 }, at);
  expect([preview.now?.title, preview.next?.title]).toEqual([now, next]);
});
