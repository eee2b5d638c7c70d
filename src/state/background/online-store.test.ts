/*
 * Checks that the store says online until the device answers, and that a late first answer cannot
 * overwrite a change reported before it.
 */
import { settle } from '@test/support/driven-clock';
import { expect, test } from 'vitest';
import type { NetworkKind } from '@/core/downloads';
import { createOnlineStore } from './online-store';

test.each([
  ['the first answer counts', null, false],
  ['a change reported before that answer is newer', 'wifi', true],
] as const)('online until told otherwise; %s', async (_, change, expected) => {
  const answer = Promise.withResolvers<NetworkKind>();
  let report = (_kind: NetworkKind) => {};
  const online = createOnlineStore({
    current: () => answer.promise,
    watch(callback) {
      report = callback;
      return () => {};
    },
  });
  // The store asks the device only at its first subscription: without this listener, `report`
  // would still be the empty function.
  online.subscribe(() => {});
  expect(online.get()).toBe(true);

  if (change) report(change);
  answer.resolve('offline');
  await settle();
  expect(online.get()).toBe(expected);
});
