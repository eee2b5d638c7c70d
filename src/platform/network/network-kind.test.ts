/*
 * Pins the order of precedence: an explicit lack of connection beats the type, a missing
 * `isConnected` doesn't, and a type outside the table is unknown.
 */
import { expect, test } from 'vitest';
import { networkKindOf } from './network-kind';

test.each([
  [{ isConnected: false, type: 'WIFI' }, 'offline'],
  [{ isConnected: true, type: 'NONE' }, 'offline'],
  [{ type: 'WIFI' }, 'wifi'],
  [{ isConnected: true, type: 'CELLULAR' }, 'cellular'],
  [{ isConnected: true, type: 'BLUETOOTH' }, 'unknown'],
  [{}, 'unknown'],
])('%o is %s', (state, kind) => {
  expect(networkKindOf(state)).toBe(kind);
});
