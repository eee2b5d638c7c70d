/*
 * Checks, on fake timers, that useMatchAlerts follows a match only after a full minute on it, and
 * only once.
 */
import { createHookRoot } from '@test/support/render-hooks';
import { scoreboardMatch } from '@test/support/scoreboard-match';
import { act } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import type { LiveMatch } from '@/core/base';
import { useMatchAlerts } from './useMatchAlerts';

/**
 * Hoisted, because vi.mock runs before the file's other constants exist.
 */
const { follow } = vi.hoisted(() => ({ follow: vi.fn(async (_match: LiveMatch) => {}) }));
vi.mock('@/state', () => ({
  useApp: () => ({ services: { liveAlerts: { follow } }, platform: {} }),
  useLogger: () => null,
}));

function Strip({ match }: { match: LiveMatch }) {
  useMatchAlerts(match);
  return null;
}

test('a match is followed after a minute on it, once, and one that was zapped past never', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const draw = createHookRoot();
  /** Its score is read every thirty seconds. */
  function watch(id: string, seconds: number) {
    // Each round passes a new match object with the same id, which must not restart the minute: 59
    // seconds are steps of 30 and 29.
    for (let left = seconds; left > 0; left -= 30) {
      draw(<Strip key={id} match={scoreboardMatch('Lens', 'Lille', { id, status: 'live' })} />);
      act(() => void vi.advanceTimersByTime(Math.min(left, 30) * 1000));
    }
  }

  watch('past', 59);
  watch('watched', 59);
  expect(follow).not.toHaveBeenCalled();
  // The key is unchanged, so the time adds up: the minute is reached one second in, and two more
  // bring no second call.
  watch('watched', 121);
  expect(follow.mock.calls.map(([{ id }]) => id)).toEqual(['watched']);
});
