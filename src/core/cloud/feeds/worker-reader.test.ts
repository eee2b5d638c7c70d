import { type CloudFault, startCloud } from '@test/stand-ins/cloud';
import { DrivenClock } from '@test/support/driven-clock';
import { expect, onTestFinished, test, vi } from 'vitest';
import { DAY_MS, MINUTE_MS } from '@/core/base';
import { NewsClient } from '@/core/cloud/news/news-client';
import { createFetchHttpClient } from '@/core/sources';

async function setUp() {
  const clock = new DrivenClock();
  const cloud = await startCloud({ now: clock.now });
  onTestFinished(() => cloud.close());
  const edition = vi.fn(async () => 'fr');
  const http = createFetchHttpClient();
  const reader = new NewsClient({
    http,
    endpoint: async () => cloud.endpoint,
    now: clock.now,
    timers: clock,
    edition,
  });
  const targets = () => cloud.requests.map(({ target }) => target);
  // Polls until the request has reached the cloud, for tests that must act while it is still
  // unanswered.
  const received = (count: number) => expect.poll(() => cloud.requests.length, { timeout: 4000 }).toBe(count);

  /** Asks every minute, as the app does, and returns the number of minutes until the next request went out. */
  async function minutesOfPause(): Promise<number> {
    // Counting requests at the cloud shows when the reader really asked, whatever it returned. An
    // hour is enough, as the longest pause is 30 minutes.
    const before = cloud.requests.length;
    for (let minutes = 1; minutes <= 60; minutes++) {
      await clock.advance(MINUTE_MS);
      await reader.latest();
      if (cloud.requests.length > before) return minutes;
    }
    throw new Error('No request within an hour');
  }
  return { clock, cloud, edition, reader, targets, received, minutesOfPause };
}

test('callers share one request, a feed stays fresh for five minutes, and forcing waits for one', async () => {
  const { clock, reader, targets } = await setUp();
  const [first, second] = await Promise.all([reader.latest(), reader.latest()]);
  expect(second).toBe(first);
  // One millisecond short of a minute, even the user's request gets the same object. Four minutes
  // later the feed is 1 ms short of five minutes old and still fresh; the last millisecond makes
  // it due.
  await clock.advance(MINUTE_MS - 1);
  expect(await reader.latest({ isByUser: true })).toBe(first);
  await clock.advance(4 * MINUTE_MS);
  expect(await reader.latest()).toBe(first);
  await clock.advance(1);
  expect(await reader.latest()).toMatchObject({ fetchedAt: clock.now(), stale: false });
  expect(targets()).toEqual(['/v1/news', '/v1/news']);
});

test.each<[CloudFault, number]>([
  ['401', 10],
  ['403', 10],
  ['429', 2],
  ['cut', 2],
  ['html', 1],
  [{ json: { stories: [] } }, 1],
])('after %j the last good feed stays, marked stale, for a pause of %i min', async (fault, minutes) => {
  const { cloud, reader, minutesOfPause } = await setUp();
  const good = await reader.latest();
  cloud.misbehave('/', fault, 1);
  // Runs out the five fresh minutes up to the request that fails. The next call measures the pause
  // after it.
  await minutesOfPause();
  expect(reader.cached()).toEqual({ ...good, stale: true });
  expect(await minutesOfPause()).toBe(minutes);
  expect(reader.cached()?.stale).toBe(false);
});

test.each(['stall', 'trickle'] as const)(
  'an answer that can %s holds its callers for 12 s',
  async (fault) => {
    const { clock, cloud, reader, received } = await setUp();
    const good = await reader.latest();
    await clock.advance(5 * MINUTE_MS);
    cloud.misbehave('/', fault);
    const outcome = reader.latest();
    // The clock may move on only once the second request is under way, or the 12 seconds could
    // pass before its timeout has started.
    await received(2);
    await clock.advance(12_000);
    expect(await outcome).toEqual({ ...good, stale: true });
  },
);

test.each<[CloudFault, boolean]>([
  ['401', false],
  ['403', false],
  ['429', false],
  ['500', true],
  ['cut', true],
  ['html', true],
])('after %j, whether the user’s own request goes out at once: %s', async (fault, isSent) => {
  const { cloud, reader, targets } = await setUp();
  cloud.misbehave('/', fault, 1);
  expect(await reader.latest()).toBeNull();
  // No time has passed, so the app itself would still have to wait. A refused key or a used-up
  // quota holds back the user too.
  expect((await reader.latest({ isByUser: true })) !== null).toBe(isSent);
  // After a success, too, it has to wait.
  await reader.latest({ isByUser: true });
  expect(targets()).toHaveLength(isSent ? 2 : 1);
});

test('the user’s requests go out every three seconds at most, and the app’s own go on as if there were none', async () => {
  const { clock, cloud, reader, targets } = await setUp();
  cloud.misbehave('/', '500');
  await reader.latest();
  for (let second = 0; second < 2 * 60; second++) {
    await reader.latest({ isByUser: true });
    // One request by the app and one by the user make 2 at second 0; the next follows at second 3,
    // and second 119 gives 2 + 39 = 41.
    expect(targets()).toHaveLength(2 + Math.floor(second / 3));
    await reader.latest();
    await clock.advance(1000);
  }
  expect(targets()).toHaveLength(41);
  // Two minutes after its first failure the app's own request is due. Had the user's failed
  // retries lengthened the pause, none would go out here.
  await reader.latest();
  expect(targets()).toHaveLength(42);
});

test('the pause doubles up to half an hour, and one success clears it', async () => {
  const { cloud, reader, minutesOfPause } = await setUp();
  cloud.misbehave('/', '500', 6);
  expect(await reader.latest()).toBeNull();
  // From a base of one minute the fifth and sixth failures would give 32 and 64 minutes, but both
  // are capped at 30. The request after the last pause succeeds.
  for (const minutes of [2, 4, 8, 16, 30, 30]) expect(await minutesOfPause()).toBe(minutes);
  cloud.misbehave('/', '500');
  // 5 is the time for which the good feed stays fresh; 2 shows that the doubling has started over.
  expect([await minutesOfPause(), await minutesOfPause()]).toEqual([5, 2]);
});

test.each([0, 1])(
  'once a clock that ran ahead is set right, the feed is asked for at once, also after %i failures',
  async (failures) => {
    const { clock, cloud, reader, targets } = await setUp();
    if (failures > 0) cloud.misbehave('/', '500', failures);
    await reader.latest();
    // The time of the last fetch or failure now lies a day ahead. Neither may hold up the next
    // request until the clock catches up.
    await clock.advance(-DAY_MS);
    expect(await reader.latest()).toMatchObject({ fetchedAt: clock.now(), stale: false });
    expect(targets()).toHaveLength(2);
  },
);

test('a change of edition abandons the attempt in flight: its callers get the new edition', async () => {
  const { cloud, edition, reader, targets, received } = await setUp();
  cloud.misbehave('/', 'stall', 1);
  const early = reader.latest();
  await received(1);
  edition.mockResolvedValue('na');
  const feed = await reader.latest();
  expect(JSON.stringify(feed)).toContain('Montréal');
  // The aborted attempt hands its caller over to the newer one, hence the same object and no third
  // request.
  expect(await early).toBe(feed);
  expect(targets()).toEqual(['/v1/news', '/v1/news?edition=na']);
});

test('an answer for the former edition is dropped even when nobody has asked for the new one', async () => {
  const { edition, reader, targets } = await setUp();
  // Only the first reading gives `na`. The reader looks again once the answer is in, finds `fr`
  // and asks anew within the same call.
  edition.mockResolvedValueOnce('na');
  expect(JSON.stringify(await reader.latest())).not.toContain('Montréal');
  expect(targets()).toEqual(['/v1/news?edition=na', '/v1/news']);
});

test('the news fall back to the French edition when the region cannot be read', async () => {
  const { edition, reader, targets } = await setUp();
  edition.mockResolvedValue('us');
  await reader.latest();
  edition.mockRejectedValue(new Error('locked'));
  // No time has passed since the first request: the changed path alone discards the fresh feed and
  // lets the next one out.
  await reader.latest();
  expect(targets()).toEqual(['/v1/news?edition=us', '/v1/news']);
});
