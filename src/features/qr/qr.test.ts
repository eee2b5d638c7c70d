/*
 * Pins the drawing of a small QR code and the step that the scanner shows for each state of the
 * camera permission.
 */
import { expect, test } from 'vitest';
import { qrPath } from './qr-path';
import { scanStep } from './scan-step';

test('the smallest code has its margin, and begins with the top of a finder pattern', () => {
  // The 29 is 21 modules plus a margin of 4 on both sides, and the first run is 7 dark modules
  // wide.
  expect(qrPath('A')).toEqual({ size: 29, d: expect.stringMatching(/^M4 4h7v1h-7z/) });
});

test.each([
  [{ granted: true, canAskAgain: false }, false, 'scanning'],
  [{ granted: false, canAskAgain: false }, false, 'manual'],
  [{ granted: false, canAskAgain: true }, true, 'manual'],
  [{ granted: false, canAskAgain: true }, false, 'explain'],
  [null, true, 'asking'],
  [null, false, 'explain'],
])('%j, asked: %s', (permission, asked, step) => {
  expect(scanStep({ hasCamera: true, permission, asked })).toBe(step);
});
