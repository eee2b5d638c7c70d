/*
 * Drives a zap session on a hand-moved clock and checks which channels are previewed, opened or
 * stepped over. `zapThrough` builds a session playing channel a, whose fake `open` takes 100 ms
 * and records a channel only if it is still current by then. The timings in the tests are chosen
 * around the 220 ms settle delay plus that opening time. The last table checks `resolveZapList` on
 * its own, without a session.
 */
import { DrivenClock } from '@test/support/driven-clock';
import { expect, test } from 'vitest';
import { resolveZapList } from './zap-list';
import { ZapSession } from './zap-session';

const SETTLE_MS = 220;
const OPENING_MS = 100;

/** One letter a channel; capitals are adult. */
const channelsOf = (letters: string) => [...letters].map((id) => ({ id, adult: id < 'a' }));

function zapThrough(letters: string) {
  const clock = new DrivenClock();
  const opened: string[] = [];
  const previewed: string[] = [];
  const broken = new Set<string>();
  const session = new ZapSession({
    settleMs: SETTLE_MS,
    now: clock.now,
    timers: clock,
    onPreview: ({ channel }) => previewed.push(channel.id),
    open: async ({ id }, isCurrent) => {
      await new Promise<void>((resolve) => clock.after(OPENING_MS, resolve));
      // `delete` returns true just once per added id, so a broken channel fails its first opening
      // and succeeds on the next.
      if (broken.delete(id)) throw new Error('storage');
      if (isCurrent()) opened.push(id);
      return isCurrent();
    },
  });
  session.setList(channelsOf(letters), 'a');
  return { session, clock, opened, previewed, broken };
}

test('five quick zaps show five channels and open only the fifth', async () => {
  const { session, clock, opened, previewed } = zapThrough('abcdefg');
  for (let zap = 0; zap < 5; zap++) {
    session.zap(1);
    // Stops 1 ms short of the settle delay, so each following zap cancels the pending opening. The
    // last 1 ms is added after the loop, together with the opening time.
    await clock.advance(SETTLE_MS - 1);
  }
  await clock.advance(1 + OPENING_MS);
  expect(previewed.join('')).toBe('bcdef');
  expect(opened).toEqual(['f']);
});

// After 1000 ms the opening of b has ended, at 220 + 100 = 320 ms. After 230 ms it is 10 ms under
// way, so the step to c overtakes it and b is not recorded until the second visit.
test.each([
  ['that plays opens nothing', 1000, false, ['b']],
  ['whose opening was overtaken opens it after all', SETTLE_MS + 10, false, ['b']],
  ['that failed to open tries it again', 1000, true, ['b']],
])('stepping away and back to a channel %s', async (_, restMs, fails, expected) => {
  const { session, clock, opened, broken } = zapThrough('abc');
  if (fails) broken.add('b');
  session.zap(1);
  await clock.advance(restMs);
  session.zap(1);
  session.zap(-1);
  await clock.advance(1000);
  expect(opened).toEqual(expected);
});

test('a new list cancels the opening, and a list of one cannot be zapped', async () => {
  const { session, clock, opened } = zapThrough('ab');
  session.zap(1);
  session.setList(channelsOf('a'), 'a');
  expect([session.canZap, session.zap(1)]).toEqual([false, null]);
  await clock.advance(1000);
  expect(opened).toEqual([]);
});

test('dead channels are stepped over, failed ones for ten minutes or until they play', async () => {
  const { session, clock } = zapThrough('abcde');
  // Setting the same list again puts the cursor back on a, so each call measures one step
  // backwards from the same place.
  const stepBackFromFirst = () => {
    session.setList(session.channels, 'a');
    const move = session.zap(-1);
    return [move?.channel.id, move?.skipped, move?.next?.id];
  };
  session.setAvoided(['e']);
  for (const id of 'bcd') session.failed(id);
  // With b to e all avoided, the step falls back to the direct neighbour e and reports nothing
  // skipped.
  expect(stepBackFromFirst()).toEqual(['e', 0, 'a']);

  session.forgive('c');
  await clock.advance(599_999);
  // One millisecond before the ten minutes end, e and d are still skipped to reach the forgiven c.
  // At 600,000 ms the failures of b and d lapse, while e stays avoided because `setAvoided` has no
  // time limit.
  expect(stepBackFromFirst()).toEqual(['c', 2, 'a']);
  await clock.advance(1);
  expect(stepBackFromFirst()).toEqual(['d', 1, 'c']);
});

test.each([
  ['the shown list, without doubles and adult channels', 'abaXc', 'yz', 'b', 'abc'],
  ['adult channels too from an adult one', 'aXY', 'yz', 'X', 'aXY'],
  ['what is on air when the shown list lacks the channel', 'bc', 'yXz', 'a', 'ayz'],
  ['what is on air when the shown list is too short', 'a', 'yaz', 'a', 'yaz'],
  ['nothing when the channel stands alone', 'aX', 'a', 'a', ''],
])('the zap list is %s', (_, shown, onAir, playing, expected) => {
  const [current = null] = channelsOf(playing);
  const list = resolveZapList({ shown: channelsOf(shown), onAir: channelsOf(onAir), current });
  expect(list.map(({ id }) => id).join('')).toBe(expected);
});
