/*
 * Checks that a failing read of the level resolves to 0.5 instead of rejecting.
 */
import { expect, test, vi } from 'vitest';
import { brightnessPort } from './brightness';

vi.mock('expo-brightness', () => ({
  getBrightnessAsync: () => Promise.reject(new Error('screen_auto_brightness_adj')),
}));

test('a phone that never stored its automatic level lets a drag begin in the middle', async () => {
  expect(await brightnessPort.get()).toBe(0.5);
});
