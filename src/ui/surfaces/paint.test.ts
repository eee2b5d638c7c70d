/*
 * Checks when glass may blur and how a scrim's gradient is written, down to the exact string.
 */
import { expect, test } from 'vitest';
import { glassBlurMode, scrimGradient } from './paint';

// Each row changes at most one field of a place that can blur, so that field alone explains the
// result. Level 30 is one below the limit.
test.each([
  ['over the target', {}, 'native'],
  ['inside the target', { insideTarget: true }, 'none'],
  ['outside any scope', { hasTarget: false }, 'none'],
  ['before Android 12', { apiLevel: 30 }, 'none'],
])('glass %s', (_, place, expected) => {
  expect(glassBlurMode({ os: 'android', hasTarget: true, insideTarget: false, apiLevel: 31, ...place })).toBe(
    expected,
  );
});

test('a scrim is darkest at its edge, and keeps its numbers in range', () => {
  // The middle stop is 0.85 * 55 = 46.75, rounded to 0.47, at 60 * 0.45 = 27%.
  expect(scrimGradient('bottom', 0.85, 60)).toBe(
    'linear-gradient(to top, rgba(5, 8, 12, 0.85) 0%, rgba(5, 8, 12, 0.47) 27%, rgba(5, 8, 12, 0) 60%)',
  );
  expect(scrimGradient('left', 2, 5)).toBe(scrimGradient('left', 1, 10));
});
