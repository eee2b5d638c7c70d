/*
 * Announces the same failover twice at once, then again after a start without failures.
 */
import { expect, test } from 'vitest';
import { FailoverAnnouncer } from './failover-announcer';

test('a failover is told once, and again only after a clean start', async () => {
  const shown: string[] = [];
  const announcer = new FailoverAnnouncer(
    async (failedIds, startedId) => `${failedIds} → ${startedId}`,
    (text) => shown.push(text),
  );
  const attempts = [
    { variantId: 'hd', outcome: 'timeout' },
    { variantId: 'sd', outcome: 'ok' },
  ];

  // Neither call waits for the other, so the second must find the key set before the first has its
  // text.
  await Promise.all([announcer.started('tv', 'sd', attempts), announcer.started('tv', 'sd', attempts)]);
  expect(shown).toEqual(['hd → sd']);

  await announcer.started('tv', 'hd', []);
  await announcer.started('tv', 'sd', attempts);
  expect(shown).toEqual(['hd → sd', 'hd → sd']);
});
