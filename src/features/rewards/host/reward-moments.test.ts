/*
 * Checks when `RewardMoments` greets, looks for new badges, notes watching and shows the wave.
 * Each test starts it with simple stores and spied reward calls, then moves a driven clock by
 * hand, often to one millisecond before a deadline and then onto it. Toasts and celebrations land
 * in one list, so their order is checked too.
 */
import { DrivenClock } from '@test/support/driven-clock';
import { expect, test, vi } from 'vitest';
import { DAY_MS } from '@/core/base';
import type { PlayerState } from '@/core/playback';
import type { RewardEvent } from '@/state';
import { createBus } from '@/state/stores/bus';
import { createValueStore } from '@/state/stores/value-store';
import { RewardMoments, type RewardMomentsDeps } from './reward-moments';

type Rewards = RewardMomentsDeps['rewards'];

const HEART = { id: 'heart', level: 1, emoji: '❤️', title: 'Cœur' };

/**
 * By default the player is idle, the app is in front, and there is neither a greeting nor a new
 * badge; a test overrides what it needs before the clock moves.
 */
function start(firstStatus: PlayerState['status'] = 'idle') {
  const clock = new DrivenClock();
  const status = createValueStore(firstStatus);
  const foreground = createValueStore(true);
  const bus = createBus<RewardEvent>();
  const wave = createValueStore(false);
  const shown: unknown[] = [];
  const rewards = {
    greet: vi.fn<Rewards['greet']>(async () => null),
    check: vi.fn<Rewards['check']>(async () => []),
    noteWatching: vi.fn<Rewards['noteWatching']>(async () => {}),
  };
  const stop = new RewardMoments({
    rewards,
    player: { getState: () => ({ status: status.get(), item: {} }), subscribe: status.subscribe },
    foreground,
    onReward: bus.subscribe,
    toast: (text) => shown.push(text),
    celebrate: (mode, emojis) => shown.push([mode, ...(emojis ?? [])]),
    showWave: wave.set,
    now: clock.now,
    timers: clock,
  }).start();
  return { clock, status, foreground, emit: bus.emit, wave, shown, rewards, stop };
}

test('an unlock is celebrated at the first check, even when the greeting fails', async () => {
  const { clock, rewards, shown } = start();
  rewards.greet.mockRejectedValue(new Error('locked'));
  rewards.check.mockResolvedValue([HEART]);
  // The first check falls at 5 s, so nothing may show one millisecond earlier.
  await clock.advance(4999);
  expect(shown).toEqual([]);
  await clock.advance(1);
  expect(shown).toEqual(['🏆 Nouveau badge : ❤️ Cœur (bronze)', ['burst']]);
});

test('a greeting rains, and its check follows whatever the spacing', async () => {
  const { clock, rewards, shown, emit } = start();
  rewards.greet.mockResolvedValue({ id: 'year', emojis: ['🎆', '🥂', '✨', '🎉'], text: 'Bonne année' });
  emit({ type: 'check' });
  await clock.advance(8799);
  expect(shown).toEqual(['🎆 Bonne année', ['rain', '🎆', '🥂', '✨', '🎉']]);
  expect(rewards.check).toHaveBeenCalledTimes(1);
  await clock.advance(1);
  // The second check comes at 8.8 s, well within the usual 20 s spacing, because it belongs to the
  // greeting.
  expect(rewards.check).toHaveBeenCalledTimes(2);
});

test('whoever left the app open overnight is greeted on the return, once a day', async () => {
  const { clock, rewards, foreground } = start();
  await clock.advance(DAY_MS);
  // Both returns fall on the same new day. The two greetings expected are the one at the start and
  // the one at the first return.
  for (const _ of [1, 2]) {
    foreground.set(false);
    foreground.set(true);
    await clock.advance(5000);
  }
  expect(rewards.greet).toHaveBeenCalledTimes(2);
});

test('checks fall 20 s apart, and go on after a failure', async () => {
  const { clock, rewards, emit, foreground } = start();
  // The first check fails at 5 s, yet it still counts for the spacing, so the next is due at 25 s.
  rewards.check.mockRejectedValueOnce(new Error('locked'));
  await clock.advance(23_499);
  emit({ type: 'check' });
  await clock.advance(1);
  foreground.set(false);
  foreground.set(true);
  // This reaches 24,999 ms. The event and the return to the front, both about 1.5 s earlier, must
  // have waited until then.
  await clock.advance(1499);
  expect(rewards.check).toHaveBeenCalledTimes(1);
  await clock.advance(1);
  expect(rewards.check).toHaveBeenCalledTimes(2);
});

test('a check that is still running drops the next', async () => {
  const { clock, rewards, emit } = start();
  // A promise that never settles keeps the first check running for the whole test.
  rewards.check.mockReturnValue(new Promise(() => {}));
  await clock.advance(60_000);
  emit({ type: 'check' });
  await clock.advance(60_000);
  expect(rewards.check).toHaveBeenCalledTimes(1);
});

test('playing notes the day, and a pause asks for a check 6 s later', async () => {
  const { clock, rewards, status } = start('playing');
  // A whole minute of playing notes the day only once, and the usual first check has run by its
  // end.
  await clock.advance(60_000);
  expect(rewards.noteWatching).toHaveBeenCalledTimes(1);
  status.set('paused');
  await clock.advance(5999);
  expect(rewards.check).toHaveBeenCalledTimes(1);
  await clock.advance(1);
  expect(rewards.check).toHaveBeenCalledTimes(2);
});

test('the wave stays 1.1 s at least, and as long as it is asked for again', async () => {
  const { clock, emit, wave } = start();
  const turn = async (on: boolean, thenMs: number) => {
    emit({ type: 'wave', on });
    await clock.advance(thenMs);
    return wave.get();
  };
  await turn(true, 300);
  // The wave was asked for at 0 and released at 300 ms, so at 1,099 ms it is still up, one
  // millisecond short of its minimum.
  expect(await turn(false, 799)).toBe(true);
  // Asking again in time cancels the pending end, so the wave outlives the first 1.1 s.
  expect(await turn(true, 2000)).toBe(true);
  // The minimum has long passed, so this release takes effect at once.
  expect(await turn(false, 0)).toBe(false);
});

test('stopping leaves no timer and hears nothing more', () => {
  const { clock, emit, stop, shown } = start();
  emit({ type: 'check' });
  emit({ type: 'wave', on: false });
  stop();
  // Sent after the stop, this would add to `shown` if anything were still listening.
  emit({ type: 'rain', emojis: ['🌊'] });
  expect([clock.pendingTimers, shown]).toEqual([0, []]);
});
