import { type CloudFault, SAMPLE_ROOM_CODE, startCloud } from '@test/stand-ins/cloud';
import { spoiltCopies } from '@test/support/spoil-json';
import { expect, onTestFinished, test } from 'vitest';
import { createFetchHttpClient } from '@/core/sources';
import { PicksClient } from './picks-client';
import { failure } from './wire/failures';
import { parseBoard } from './wire/parse-answers';

const PLAYER = 'a'.repeat(32);

async function setUp() {
  const cloud = await startCloud();
  onTestFinished(() => cloud.close());
  return { cloud, client: new PicksClient(createFetchHttpClient(), async () => cloud.endpoint) };
}

/**
 * A refusal in the shape the service uses: an error code for the program and a reason for the
 * player.
 */
const told = (status: number, error: string, headers = {}) => ({
  status,
  headers,
  json: { error, reason: 'Non.' },
});

// A 401 is an auth failure whatever its code, while a 403 depends on it: 'banned' is auth,
// 'not_member' stays a refusal that keeps its code and the service's reason. A retry-after of 7
// seconds gives 7000 ms, and 60 000 ms stands in when the header is absent. The last row is a
// well-formed answer without the player's own entry, which can't make a board and so counts as
// down.
test.each<[CloudFault, object]>([
  [told(401, 'not_member'), failure('auth')],
  [told(403, 'banned'), failure('auth')],
  [told(403, 'not_member'), { ...failure('refused'), code: 'not_member', reason: 'Non.' }],
  [{ status: 404, json: [] }, failure('refused')],
  [{ status: 410, json: null }, failure('gone')],
  [told(429, 'quota', { 'retry-after': '7' }), { ...failure('rate'), code: 'quota', retryAfterMs: 7000 }],
  [told(429, 'quota'), { ...failure('rate'), code: 'quota', retryAfterMs: 60_000 }],
  [told(503, 'busy'), { ...failure('down'), code: 'busy' }],
  ['cut', failure('down')],
  ['html', failure('down')],
  [{ json: { room: { code: 'ABC234', expiresAt: 1 } } }, failure('down')],
])('a board answered %j fails as it should', async (fault, expected) => {
  const { cloud, client } = await setUp();
  cloud.misbehave('/', fault);
  expect(await client.board(PLAYER, 'ABC234')).toStrictEqual(expected);
});

test('sends nothing without an endpoint, or with a client that cannot post', async () => {
  const { cloud } = await setUp();
  const http = createFetchHttpClient();
  const clients = [
    new PicksClient(http, async () => null),
    new PicksClient(http, () => Promise.reject(new Error('locked'))),
    new PicksClient({ get: http.get }, async () => cloud.endpoint),
  ];
  // A missing endpoint, a reader that rejects and a client without post all end the same way,
  // before any request leaves.
  for (const client of clients) expect(await client.forget(PLAYER)).toEqual(failure('unconfigured'));
  expect(cloud.requests).toEqual([]);
});

test('junk in the lists of a board costs only the junk', async () => {
  const { cloud, client } = await setUp();
  await client.joinRoom(PLAYER, 'Léa', SAMPLE_ROOM_CODE);
  const whole = await client.board(PLAYER, SAMPLE_ROOM_CODE);
  // Pins the size of the sample board, so that the equality below compares lists that have
  // something in them. A failed outcome gives false here and fails the test.
  expect(whole.ok && [whole.board.players.length, whole.board.matches.length]).toEqual([5, 12]);
  cloud.misbehave('/', 'malformed');
  expect(await client.board(PLAYER, SAMPLE_ROOM_CODE)).toEqual(whole);
});

// A wrong type is treated like a missing value: points '3' becomes 0 for a player and null for an
// entry, and creator 'true' becomes false. A player without a nickname and a match in an unknown
// state are dropped altogether.
test('a board takes defaults for what it lacks, whatever is missing, null or of another type', () => {
  const head = { room: { code: 'ABC234', expiresAt: 1 }, me: { ref: 'r', nickname: 'Léa', creator: 'true' } };
  const match = { id: 'm', home: 'Lens', away: 'Lille', startsAt: 1, state: 'final', score: { home: 1 } };
  const lists = {
    players: [{ ref: 'r', nickname: 'Léa', points: '3', badges: ['sniper', 7] }, { ref: 's' }],
    matches: [match, { ...match, state: 'paused' }],
    entries: [{ match: 'm', ref: 'r', home: 1, away: 0, points: '3', kind: 'lucky' }],
  };
  expect(parseBoard({ ...head, ...lists })).toMatchObject({
    room: { players: 1, creator: null },
    me: { creator: false },
    players: [{ points: 0, badges: ['sniper'] }],
    matches: [{ locked: false, score: null }],
    entries: [{ joker: false, points: null, kind: null }],
  });
  // The head is spread last, so it stays intact whatever the spoilt lists contain: damage to the
  // lists alone must never cost the board.
  for (const spoilt of spoiltCopies(lists)) expect(parseBoard({ ...Object(spoilt), ...head })).not.toBeNull();
  // Without a sound head there may be no board at all, so the sole demand is that parsing doesn't
  // throw.
  for (const spoilt of spoiltCopies(head)) expect(() => parseBoard(Object(spoilt))).not.toThrow();
});
