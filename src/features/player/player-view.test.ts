/*
 * Checks when the view counts as changed, and which failure is shown without a network.
 */
import { requestOf } from '@test/support/test-player';
import { expect, test } from 'vitest';
import { INITIAL_PLAYER_STATE } from '@/core/playback';
import { isSameView, playerViewOf, shownFailure } from './player-view';

const CHANNEL = { ...INITIAL_PLAYER_STATE, item: requestOf('live', 'tf1').item };

function viewAt(positionMs: number, endMs: number) {
  return playerViewOf({ ...CHANNEL, positionMs, seekWindow: { startMs: 0, endMs, live: true } });
}

test('the view ignores a moving position and window, until the stream falls behind its edge', () => {
  // Both ends move, but 10 and 45 seconds from the edge both count as being at it. At 46 seconds
  // isBehind turns true, and the view differs.
  expect(isSameView(viewAt(90_000, 100_000), viewAt(91_000, 136_000))).toBe(true);
  expect(isSameView(viewAt(90_000, 100_000), viewAt(91_000, 137_000))).toBe(false);
  expect(viewAt(91_000, 137_000).isBehind).toBe(true);
});

// Without a network, only a failure that is being retried is renamed. The last row keeps its own.
test.each([
  [true, false, 'no-internet'],
  [true, true, 'stream-unavailable'],
  [false, false, 'stream-unavailable'],
])('a failure that is retried (%s) with a network (%s) reads %s', (liveRetry, isOnline, shown) => {
  expect(shownFailure({ failure: 'stream-unavailable', liveRetry }, isOnline)).toBe(shown);
});
