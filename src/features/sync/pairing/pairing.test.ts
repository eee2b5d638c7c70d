/*
 * Tests both sides of pairing with a clock that the test drives and service calls that it resolves
 * by hand. That control lets a poll result arrive before, during or after the user's answer, which
 * is where a decision could be lost or told twice. The last table covers which link parameters are
 * accepted.
 */
import { DrivenClock, settle } from '@test/support/driven-clock';
import { describe, expect, test } from 'vitest';
import { silentLogger } from '@/core/base';
import {
  PAIRING_GONE_TEXT,
  PAIRING_TTL_MS,
  type PairingCollectResult,
  type PairingRequest,
} from '@/core/sync';
import { awaitApproval } from './await-approval';
import { codeFromLinkParams } from './link-params';
import { OfferSession } from './offer-session';
import { PAIRING_POLL_MS } from './poll-until';

const CODE = 'ABCDEFGHJKMNPQRSTUVWXYZ2';
const TABLET = { label: 'Tablette', digits: '4821' };

/** Calls that wait until the test resolves them, oldest first. */
function heldCalls<Answer>() {
  // Holds the resolvers of the unanswered calls, so its length is the number of requests in
  // flight.
  const waiting: ((answer: Answer) => void)[] = [];
  return {
    waiting,
    call: () => new Promise<Answer>((resolve) => waiting.push(resolve)),
    async answer(answer: Answer) {
      // Answers the oldest call, then lets the promises that depend on it run. With no call
      // waiting, nothing is resolved.
      waiting.shift()?.(answer);
      await settle();
    },
  };
}

describe('the device that offers', () => {
  // Brings a session to the requested step. The unreachable poll that comes first must leave the
  // offer as it is and keep the polling alive.
  async function requested() {
    const clock = new DrivenClock();
    const polls = heldCalls<PairingRequest>();
    const decisions = heldCalls<boolean>();
    const told: string[] = [];
    const session = new OfferSession({
      timers: clock,
      logger: silentLogger,
      service: {
        startPairing: async () => ({
          ok: true,
          url: '',
          code: CODE,
          lookup: 'l',
          expiresAt: 0,
          clockLeadMs: 0,
        }),
        pairingRequest: polls.call,
        answerPairing: decisions.call,
      },
    });
    // Advancing by one interval fires the timer that sends the request; only then is there a call
    // to answer.
    async function poll(request: PairingRequest) {
      await clock.advance(PAIRING_POLL_MS);
      await polls.answer(request);
    }
    const offer = () =>
      session.offer({ onPaired: (label) => told.push(label), onRefused: () => told.push('refused') });
    await offer();
    await poll({ status: 'unreachable' });
    await poll({ status: 'requested', ...TABLET });
    return { clock, polls, decisions, told, session, poll, offer };
  }

  test('learns from a poll of an approval whose answer was lost', async () => {
    const { session, decisions, poll, told, clock } = await requested();
    // Not awaited, because it can't finish before the test resolves the held decision.
    void session.answer(true);
    await decisions.answer(false);
    // The same request seen again must not wipe the error, as the snapshot below checks.
    await poll({ status: 'requested', ...TABLET });
    expect(session.getSnapshot()).toMatchObject({
      ...TABLET,
      error: expect.stringMatching(/pas pu être envoyée/),
    });
    await poll({ status: 'approved', ...TABLET });
    // One report and no timer left: the approved poll ended the round even though the sending had
    // failed.
    expect([told, clock.pendingTimers]).toEqual([['Tablette'], 0]);
  });

  test.each([
    [true, { status: 'approved', ...TABLET }, 'Tablette'],
    [true, { status: 'gone' }, 'Tablette'],
    [false, { status: 'denied', ...TABLET }, 'refused'],
  ] as const)(
    'tells its decision (%s) once when a poll overtakes it with %j',
    async (approve, request, outcome) => {
      const { session, decisions, poll, told } = await requested();
      void session.answer(approve);
      // The poll lands while the answer is still in flight. Approved and denied end the round at
      // once, and the late answer is dropped; gone is ignored, and the answer that follows ends
      // the round.
      await poll(request);
      await decisions.answer(true);
      expect(told).toEqual([outcome]);
    },
  );

  test('drops a late answer about the previous code, and stops showing a code that is gone', async () => {
    const { session, clock, polls, poll, offer } = await requested();
    // Sends a poll for the first offer and leaves it unanswered, so that its result comes after
    // the second offer has started.
    await clock.advance(PAIRING_POLL_MS);
    await offer();
    await polls.answer({ status: 'requested', ...TABLET });
    // The late request belonged to the stopped polling, so the new code stays on screen.
    expect(session.getSnapshot().step).toBe('offered');
    await poll({ status: 'gone' });
    expect([session.getSnapshot().step, clock.pendingTimers]).toEqual(['gone', 0]);
  });
});

// The limit itself is still in time: at exactly PAIRING_TTL_MS an unreachable service tells
// nothing, and one millisecond later a pending result fails. A joined result counts even after the
// limit.
test.each([
  ['joined', PAIRING_TTL_MS + 1, ['joined']],
  ['denied', 10_000, ['L’association a été refusée sur l’autre appareil.']],
  ['gone', 10_000, [PAIRING_GONE_TEXT]],
  ['unreachable', PAIRING_TTL_MS, []],
  ['pending', PAIRING_TTL_MS + 1, [PAIRING_GONE_TEXT]],
] as const)(
  'the new device asks one thing at a time: "%s" after %i ms tells %j',
  async (result, waitMs, expected) => {
    const clock = new DrivenClock();
    const polls = heldCalls<PairingCollectResult>();
    const told: string[] = [];
    awaitApproval({
      collect: polls.call,
      onJoined: () => told.push('joined'),
      onFailed: (reason) => told.push(reason),
      now: clock.now,
      timers: clock,
      logger: silentLogger,
    });
    await clock.advance(waitMs);
    // Many intervals have passed, yet there is one call, because the next delay starts only after
    // a result.
    expect(polls.waiting).toHaveLength(1);
    await polls.answer(result);
    expect(told).toEqual(expected);
    // Polling goes on, with one timer set, only when nothing was told.
    expect(clock.pendingTimers).toBe(expected.length === 0 ? 1 : 0);
  },
);

// The code must be a string in its exact form and stand alone: lower case, an extra parameter or
// an array gives null.
test.each([
  [{ code: CODE }, CODE],
  [{ code: CODE.toLowerCase() }, null],
  [{ code: CODE, next: '/' }, null],
  [{ code: [CODE] }, null],
  [{}, null],
])('a link with %j carries the code %s', (params, code) => {
  expect(codeFromLinkParams(params)).toBe(code);
});
