/*
 * Opens and closes the app's window three times around one module state, then releases before the
 * activation has finished. A tag whose release failed must be released again before the next
 * activation.
 */
import { phone } from '@test/platform/native/expo-keep-awake';
import { settle } from '@test/support/driven-clock';
import { expect, test, vi } from 'vitest';
import { keepScreenAwake } from './keep-awake';

vi.mock('expo-keep-awake', () => import('@test/platform/native/expo-keep-awake'));

test('a film keeps the screen on, also once the app was swiped away while it played and opened again', async () => {
  const seen: boolean[] = [];
  for (let opening = 0; opening < 3; opening++) {
    const window = { isScreenKeptOn: false };
    phone.window = window;
    const release = keepScreenAwake();
    await settle();
    seen.push(window.isScreenKeptOn);
    phone.window = null;
    release();
    await settle();
  }
  expect(seen).toEqual([true, true, true]);

  const window = { isScreenKeptOn: false };
  phone.window = window;
  const release = keepScreenAwake();
  // The release waits for the activation still under way, then undoes it.
  release();
  await settle();
  expect(window.isScreenKeptOn).toBe(false);
});
