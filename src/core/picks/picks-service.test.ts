import { startCloud } from '@test/stand-ins/cloud';
import { matchIdOf } from '@test/stand-ins/scores';
import { DrivenClock } from '@test/support/driven-clock';
import { openTestStore } from '@test/support/store';
import { expect, onTestFinished, test, vi } from 'vitest';
import { createLogger, createMemorySink, DAY_MS, HOUR_MS } from '@/core/base';
import {
  memorySecretStore,
  type NotificationPort,
  type ScheduledNotice,
  UNSUPPORTED_NOTIFICATIONS,
} from '@/core/device';
import { createFetchHttpClient } from '@/core/sources';
import { PICKS_IDENTITY_KEY } from './identity';
import { createPicksService, type PicksHost } from './picks-service';
import { rankBoard } from './rules/standings';
import type { PicksOutcome } from './wire/failures';

/**
 * The clock starts at 9:00 local time on 14 March 2026, month 2 being March. The hour matters to
 * the test on quiet hours.
 */
async function setUp() {
  const clock = new DrivenClock(new Date(2026, 2, 14, 9).getTime());
  const cloud = await startCloud({ now: clock.now });
  onTestFinished(() => cloud.close());

  // Each phone has its own store, secrets and planned notices, so two phones are two players.
  // Overrides come last and replace the defaults.
  async function phone(overrides: Partial<PicksHost> = {}) {
    const { kv } = await openTestStore();
    // Keyed by notice id, so scheduling the same id again replaces the notice instead of adding
    // one.
    const planned = new Map<string, ScheduledNotice>();
    const notifications: NotificationPort = {
      ...UNSUPPORTED_NOTIFICATIONS,
      supported: true,
      permission: async () => 'granted',
      schedule: async (notice) => void planned.set(notice.id, notice),
      cancel: async (ids) => {
        for (const id of ids) planned.delete(id);
      },
    };
    const log = createMemorySink();
    const host = { http: createFetchHttpClient(), secrets: memorySecretStore(), preset: cloud.endpoint };
    const picks = createPicksService({
      ...host,
      kv,
      notifications,
      now: clock.now,
      logger: createLogger(log.sink),
      ...overrides,
    });
    return { picks, kv, planned, log, notifications };
  }

  /** Kicks off in an hour, and ends 1-0. */
  function nextMatch() {
    const startsAt = clock.now() + HOUR_MS;
    const game = cloud.subjects.matches.schedule.add({
      kickOff: startsAt,
      plays: [{ minute: 9, side: 'home', kind: 'goal', points: 1 }],
    });
    return { id: matchIdOf(game), startsAt, home: 'PSG', away: 'OM' };
  }

  const lea = await phone();
  const { code } = succeeded(await lea.picks.createRoom('  Léa ')).room;
  return { clock, cloud, phone, nextMatch, lea, code };
}

/**
 * Unwraps a success, or fails the test with the reason the player would have seen.
 */
function succeeded<Success>(outcome: PicksOutcome<Success>): Success {
  if (!outcome.ok) throw new Error(outcome.reason);
  return outcome;
}

test('two players share a room, pick until kick-off, and get the standings at the end', async () => {
  const { clock, cloud, phone, nextMatch, lea, code } = await setUp();
  const max = await phone();
  // Typed in lower case with a dash, as 'abc-234' would be for ABC234, to show that joining
  // normalizes the code.
  const typed = `${code.slice(0, 3)}-${code.slice(3)}`.toLowerCase();
  expect(await max.picks.joinRoom(typed, 'Max')).toMatchObject({ ok: true, room: { code, players: 2 } });
  expect(await max.picks.rooms()).toEqual([{ code, nickname: 'Max', expiresAt: clock.now() + 30 * DAY_MS }]);
  expect((await lea.picks.identity()).nickname).toBe('Léa');

  const match = nextMatch();
  // This first pick is replaced by the 1-0 below. Both concern the same match, so a single alert
  // is expected.
  await lea.picks.pick(match, 0, 3);
  expect(await lea.picks.pick(match, 1, 0)).toEqual({ ok: true, home: 1, away: 0, joker: false });
  // With the joker, 2-1 on a match that ends 1-0 earns 6 points and no exact score, which puts Max
  // ahead of Léa's exact 1-0 at 5.
  await max.picks.pick(match, 2, 1, true);
  expect([...lea.planned.values()]).toEqual([
    {
      id: `ivro.picks.result.${match.id}`,
      at: match.startsAt + 2 * HOUR_MS,
      title: 'Ton résultat est prêt',
      body: 'PSG – OM : viens voir comment s’est jouée ton intuition.',
      target: { channelId: 'picks:result', key: match.id },
    },
  ]);

  // First by the service, for a phone whose clock is late; then by the phone itself.
  cloud.advance(HOUR_MS);
  // The phone still believes kick-off is an hour away, so its own check passes and the refusal
  // comes from the service. The wording of the reason tells the two apart.
  expect(await max.picks.pick(match, 1, 0)).toMatchObject({
    code: 'locked',
    reason: 'Trop tard : le coup d’envoi a été donné.',
  });
  // The phone's clock now stands exactly at kick-off, which already counts as locked.
  await clock.advance(HOUR_MS);
  expect(await max.picks.pick(match, 1, 0)).toEqual({
    ok: false,
    kind: 'refused',
    code: 'locked',
    reason: 'Le match a commencé : les pronostics sont fermés.',
  });

  await clock.advance(HOUR_MS);
  const { board } = succeeded(await lea.picks.board(code));
  expect(board.matches).toMatchObject([{ state: 'final', score: { home: 1, away: 0 } }]);
  expect(rankBoard(board.players)).toMatchObject([
    { rank: 1, nickname: 'Max', points: 6, exact: 0 },
    { rank: 2, nickname: 'Léa', points: 5, exact: 1 },
  ]);
});

// Each round picks the right score and moves three hours on, past the end of a match that starts
// in one. The badge arrives with the third exact score, and the fourth round shows that it isn't
// announced again.
test('a third exact score gives the Sniper badge, announced once', async () => {
  const { clock, nextMatch, lea, code } = await setUp();
  const announced = [];
  for (let round = 0; round < 4; round++) {
    await lea.picks.pick(nextMatch(), 1, 0);
    await clock.advance(3 * HOUR_MS);
    const { board } = succeeded(await lea.picks.board(code));
    // Two readers of the same board at once: between them they must announce the badge a single
    // time.
    const twice = await Promise.all([lea.picks.newBadges(board), lea.picks.newBadges(board)]);
    announced.push(twice.flat().map(({ label }) => label));
  }
  expect(announced).toEqual([[], [], ['Sniper'], []]);
});

test('refuses on the device what it can check itself', async () => {
  const { cloud, lea, code } = await setUp();
  const outcomes = await Promise.all([
    lea.picks.createRoom('  '),
    lea.picks.joinRoom('ABC', ''),
    lea.picks.joinRoom(code, '\u200b'),
    lea.picks.pick({ id: 'espn:tennis/atp:1', startsAt: 0 }, 2, 2),
  ]);
  expect(outcomes).toMatchObject([
    { code: 'nickname_missing' },
    { code: 'code_invalid' },
    { code: 'nickname_missing' },
    { code: 'score_invalid' },
  ]);
  // The one request is the room created by setUp.
  expect(cloud.requests).toHaveLength(1);
});

test('picks sent together plan two alerts a day at most', async () => {
  const { nextMatch, lea } = await setUp();
  // All three picks start before any alert is recorded, so without the queue in ResultAlerts each
  // would find the day empty.
  await Promise.all([1, 2, 3].map(() => lea.picks.pick(nextMatch(), 1, 0)));
  expect(lea.planned.size).toBe(2);
});

test('an alert keeps the quiet hours, and a pick is taken even when none can be planned', async () => {
  const { phone, nextMatch } = await setUp();
  const { picks, planned, notifications } = await phone({
    // Kick-off is at 10:00 and the alert would be due at 12:00, inside these quiet hours. It moves
    // to their end at 14:00, four hours after kick-off.
    quietHours: async () => ({ enabled: true, fromHour: 11, toHour: 14 }),
  });
  const { id, startsAt } = nextMatch();
  // The first pick stops at the permission, the second at the refused schedule, and the third
  // plans its alert. That the third succeeds also shows that the failed attempt left nothing
  // behind to block it.
  vi.spyOn(notifications, 'permission').mockResolvedValueOnce('undetermined');
  vi.spyOn(notifications, 'schedule').mockRejectedValueOnce(new Error('refused'));
  for (const count of [0, 0, 1]) {
    expect((await picks.pick({ id, startsAt }, 1, 0)).ok).toBe(true);
    expect(planned.size).toBe(count);
  }
  expect([...planned.values()]).toMatchObject([
    { at: startsAt + 4 * HOUR_MS, body: expect.stringMatching(/^Match – pronostiqué/) },
  ]);
});

test('only the creator puts a player out, who then keeps the room until it is forgotten', async () => {
  const { phone, lea, code } = await setUp();
  const { picks: max } = await phone();
  await max.joinRoom(code, 'Max');
  // Players are designated to others by this ref; the player id stays out of it.
  const { me } = succeeded(await max.board(code)).board;
  expect(await max.kick(code, me.ref)).toMatchObject({ kind: 'refused', code: 'not_creator' });
  expect(await lea.picks.kick(code, me.ref)).toEqual({ ok: true });
  // Being put out is a refusal, not a room that is gone, so the phone keeps its record until
  // forgetRoom.
  expect(await max.board(code)).toMatchObject({ kind: 'refused', code: 'not_member' });
  expect(await max.rooms()).toHaveLength(1);
  await max.forgetRoom(code);
  expect(await max.rooms()).toEqual([]);
});

// A null fault lets the service answer normally. A 410 means the room no longer exists: for leave
// that is as good as success, while board reports it as a failure; both remove the room from the
// phone. A 500 proves nothing, so the room stays.
test.each([
  ['leave', '500', { kind: 'down' }, 1],
  ['leave', null, { ok: true }, 0],
  ['leave', { status: 410, json: {} }, { ok: true }, 0],
  ['board', { status: 410, json: {} }, { kind: 'gone' }, 0],
] as const)('%s answered %j gives %j and leaves %d room', async (operation, fault, outcome, rooms) => {
  const { cloud, lea, code } = await setUp();
  if (fault) cloud.misbehave('/', fault);
  expect(await lea.picks[operation](code)).toMatchObject(outcome);
  expect(await lea.picks.rooms()).toHaveLength(rooms);
});

test('the device forgets the player only once the service has', async () => {
  const { cloud, nextMatch, lea, code } = await setUp();
  const { picks, kv, planned } = lea;
  await picks.pick(nextMatch(), 1, 0);
  await picks.markCelebrated(code, 'm');
  await picks.markCelebrated('ZZZ999', 'other');
  await kv.set('picks.badges-seen', ['sniper']);
  const { playerId } = await picks.identity();

  // Fails a single time, so the second forgetMe goes through.
  cloud.misbehave('/', '500', 1);
  expect(await picks.forgetMe()).toMatchObject({ kind: 'down' });
  // After the failed attempt, both the celebrated match and the planned alert must still be there.
  expect([await picks.celebrated(code), planned.size]).toEqual(['m', 1]);

  expect(await picks.forgetMe()).toEqual({ ok: true });
  // Wiped records are set to null rather than removed: identity, rooms, celebrated matches, alerts
  // and badges seen.
  expect([...(await kv.withPrefix('picks.')).values()]).toEqual([null, null, null, null, null]);
  expect(planned.size).toBe(0);
  expect((await picks.identity()).playerId).not.toBe(playerId);
});

// Three first calls at once would each find no stored identity. They must all send the same player
// id, and each must add its room without overwriting the others.
test('overlapping calls on a new device make one player, and lose no room', async () => {
  const { cloud, phone, code } = await setUp();
  const { picks } = await phone();
  await Promise.all([picks.joinRoom(code, 'Max'), picks.createRoom('Max'), picks.createRoom('Max')]);
  const { playerId } = await picks.identity();
  // Skips the request by which setUp created Léa's room.
  expect(cloud.requests.slice(1).map(({ json }) => json)).toMatchObject(Array(3).fill({ player: playerId }));
  expect(await picks.rooms()).toHaveLength(3);
});

// A failed read must not be taken for an empty store, or a passing lock would cost the player
// their rooms and points.
test('a store that cannot be read never gives a new identity', async () => {
  const { cloud, lea, code } = await setUp();
  const before = await lea.picks.identity();
  const get = vi.spyOn(lea.kv, 'get').mockRejectedValue(new Error('database is locked'));
  await expect(lea.picks.identity()).rejects.toThrow('database is locked');
  expect(await lea.picks.board(code)).toMatchObject({ ok: false, code: 'identity_unreadable' });
  // Nothing was sent for the board, since there was no id to send.
  expect(cloud.requests).toHaveLength(1);
  get.mockRestore();
  expect(await lea.picks.identity()).toEqual(before);
});

test('an identity that could not be written is kept, saved later, and never logged', async () => {
  const { phone } = await setUp();
  const { picks, kv, log } = await phone();
  // The error quotes the very value being written, player id included, so that logging its message
  // would show up in the last assertion.
  const update = vi.spyOn(kv, 'update').mockImplementation(async (_, change) => {
    throw new Error(`Disk full while writing ${JSON.stringify(change(null))}`);
  });
  const { code } = succeeded(await picks.createRoom('Max')).room;
  update.mockRestore();

  // The room answers although the identity was never written, so the id in memory is the one the
  // service knows.
  expect((await picks.board(code)).ok).toBe(true);
  const identity = await picks.identity();
  expect(await kv.get(PICKS_IDENTITY_KEY)).toEqual({ playerId: identity.playerId, nickname: 'Max' });
  // Without this, the next line would also pass on a log where nothing was written.
  expect(log.records()).not.toEqual([]);
  expect(JSON.stringify(log.records())).not.toContain(identity.playerId);
});

// With no preset endpoint, the link falls back to the app's own scheme, which carries the code as
// a parameter.
test('invites through the cloud service when there is one', async () => {
  const { cloud, phone, lea } = await setUp();
  expect(await lea.picks.inviteLink('ABC234')).toBe(`${cloud.url}/j/ABC234`);
  expect(await (await phone({ preset: null })).picks.inviteLink('ABC234')).toBe(
    'ivro://pronostics?salon=ABC234',
  );
});
