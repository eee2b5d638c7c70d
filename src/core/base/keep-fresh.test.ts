import { DrivenClock } from '@test/support/driven-clock';
import { expect, test } from 'vitest';
import { keepFresh } from './keep-fresh';
import { HOUR_MS, MINUTE_MS } from './time';

test('an answer is renewed each time it has reached its age limit, however slowly it comes, until the end', async () => {
  const clock = new DrivenClock();
  const ages: number[] = [];
  let answeredAt = Number.NEGATIVE_INFINITY;
  const stop = keepFresh(clock, 5 * MINUTE_MS, async () => {
    ages.push(clock.now() - answeredAt);
    await new Promise<void>((resolve) => clock.after(10_000, resolve));
    answeredAt = clock.now();
  });
  await clock.advance(HOUR_MS);
  expect(ages).toHaveLength(12);
  expect(Math.min(...ages)).toBeGreaterThan(5 * MINUTE_MS);
  stop();
  await clock.advance(HOUR_MS);
  expect([ages.length, clock.pendingTimers]).toEqual([12, 0]);
});
