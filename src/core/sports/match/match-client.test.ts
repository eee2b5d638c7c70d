import { type CloudFault, startCloud } from '@test/stand-ins/cloud';
import { matchIdOf } from '@test/stand-ins/scores';
import { DrivenClock } from '@test/support/driven-clock';
import { scoreboardMatch } from '@test/support/scoreboard-match';
import { expect, onTestFinished, test } from 'vitest';
import { HOUR_MS, MINUTE_MS } from '@/core/base';
import { NO_CHANNELS } from '@/core/library';
import { createFetchHttpClient } from '@/core/sources';
import { MatchClient } from './match-client';
import { MatchFollowService } from './match-follow-service';

async function setUp() {
  const clock = new DrivenClock();
  const cloud = await startCloud({ now: clock.now });
  onTestFinished(() => cloud.close());
  // A copy, so that a test can change the key the client sends without touching the cloud's own
  // endpoint.
  const service = { ...cloud.endpoint };
  const client = new MatchClient({
    http: createFetchHttpClient(),
    // Hands out a new object per call, so a key changed later reaches the client only when it asks
    // for the endpoint again.
    endpoint: async () => ({ ...service }),
    now: clock.now,
  });
  // Adds a match to the cloud's schedule and returns its id; by default it kicked off a minute
  // ago, so it is live.
  const addMatch = (startsInMs = -MINUTE_MS) =>
    matchIdOf(cloud.subjects.matches.schedule.add({ kickOff: clock.now() + startsInMs }));
  return { clock, cloud, service, client, addMatch };
}

// The start time puts the match in its phase, and the last number is how long its detail is
// reused: 10 seconds when live, up to 5 minutes once finished.
test.each([
  ['live', -MINUTE_MS, 10_000],
  ['halftime', -50 * MINUTE_MS, 20_000],
  ['upcoming', HOUR_MS, MINUTE_MS],
  ['finished', -3 * HOUR_MS, 5 * MINUTE_MS],
])(
  'a match that is %s is read once for all callers, then again when due',
  async (phase, startsInMs, dueMs) => {
    const { clock, cloud, client, addMatch } = await setUp();
    const id = addMatch(startsInMs);
    // Two calls at the same moment have to share one request, which the request list below
    // confirms.
    const [first] = await Promise.all([client.detail(id), client.detail(id)]);
    expect(first).toMatchObject({ detail: { id, phase }, stale: false, fetchedAt: clock.now() });
    await clock.advance(dueMs - 1);
    // toBe asks for the very same object, so one millisecond before it is due the detail is still
    // the stored one.
    expect(await client.detail(id)).toBe(first);
    expect(cloud.requests.map(({ target }) => target)).toEqual(['/v1/match?id=espn%3Asoccer%2Ffra.1%3A1']);
    await clock.advance(1);
    expect((await client.detail(id))?.fetchedAt).toBe(clock.now());
  },
);

test('after the clock was set back, a match is read again at once', async () => {
  const { clock, client, addMatch } = await setUp();
  const id = addMatch();
  await client.detail(id);
  // The stored detail now lies an hour in the future, and its negative age must not pass for
  // fresh.
  await clock.advance(-HOUR_MS);
  expect(await client.detail(id)).toMatchObject({ stale: false, fetchedAt: clock.now() });
});

test('after a failure the last detail is served stale, and tried again ten seconds later', async () => {
  const { clock, cloud, client, addMatch } = await setUp();
  const id = addMatch(HOUR_MS);
  const good = await client.detail(id);
  cloud.misbehave('/', '500', 1);
  // The first wait makes the upcoming match due, and that read fails. After 9999 ms more the
  // ten-second pause still holds, so the answer stays stale.
  for (const waitMs of [MINUTE_MS, 9999]) {
    await clock.advance(waitMs);
    expect(await client.detail(id)).toEqual({ ...good, stale: true });
  }
  await clock.advance(1);
  expect((await client.detail(id))?.stale).toBe(false);
});

// A refused key stops all reading after one request, and a broken service after three. A 400 or a
// body of the wrong shape does not stop the next matches, so all five are asked for.
test.each<[CloudFault, number]>([
  ['401', 1],
  ['500', 3],
  ['html', 3],
  ['cut', 3],
  [{ status: 400, json: {} }, 5],
  [{ json: { phase: 'live' } }, 5],
])('answered %j, five matches cost %d requests', async (fault, requests) => {
  const { cloud, client, addMatch } = await setUp();
  cloud.misbehave('/', fault);
  for (let count = 0; count < 5; count++) expect(await client.detail(addMatch())).toBeNull();
  expect(cloud.requests).toHaveLength(requests);
});

test('a refused key silences every match for ten minutes', async () => {
  const { clock, cloud, client, addMatch } = await setUp();
  // Only the first request is refused, so the null just before ten minutes comes from the client's
  // own silence and not from the cloud.
  cloud.misbehave('/', '403', 1);
  await client.detail(addMatch());
  await clock.advance(10 * MINUTE_MS - 1);
  expect(await client.detail(addMatch())).toBeNull();
  await clock.advance(1);
  expect(await client.detail(addMatch())).not.toBeNull();
});

test('a corrected key is tried at once', async () => {
  const { service, client, addMatch } = await setUp();
  const { key } = service;
  service.key = 'wrong';
  expect(await client.detail(addMatch())).toBeNull();
  // No time passes here, so the ten-minute silence must end as soon as the key differs from the
  // refused one.
  service.key = key;
  expect(await client.detail(addMatch())).not.toBeNull();
});

test('keeps the last 24 matches read', async () => {
  const { client, addMatch } = await setUp();
  // One more than is kept, read in order, so only the first id should be gone.
  const ids = Array.from({ length: 25 }, () => addMatch());
  for (const id of ids) await client.detail(id);
  expect(ids.filter((id) => client.cached(id))).toEqual(ids.slice(1));
});

test('without a cloud service or a library, a match page gets nothing and no error', async () => {
  // Stands in for the HTTP client, the endpoint and the channel list in turn, so each source
  // rejects and the service must still answer with null or NO_CHANNELS.
  const fail = () => Promise.reject(new Error('unreadable'));
  const client = new MatchClient({ http: { get: fail }, endpoint: fail });
  const follow = new MatchFollowService({ client, channels: fail });
  expect(await follow.detail('m')).toBeNull();
  expect(await follow.channels(scoreboardMatch('A', 'B'))).toBe(NO_CHANNELS);
});
