/*
 * Checks which feedback a moment gives on Android, and that a preference turned off or the web
 * gives null.
 */
import { expect, test } from 'vitest';
import { hapticCall } from './haptic-call';

test.each([
  ['tab', true, 'android', { kind: 'impact', style: 'light' }],
  ['warning', true, 'android', { kind: 'notification', type: 'warning' }],
  ['success', false, 'android', null],
  ['select', true, 'web', null],
] as const)('%s (enabled: %s) on %s plays %o', (moment, enabled, os, expected) => {
  expect(hapticCall(moment, { enabled, os })).toEqual(expected);
});
