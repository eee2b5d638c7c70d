/*
 * Checks that `keepUnchanged` reuses old objects where nothing changed and otherwise gives the new
 * value.
 */
import { expect, test } from 'vitest';
import { keepUnchanged } from './keep-unchanged';

test('keeps the identity of what didn’t change, and only of that', () => {
  const last = { rails: [{ ids: [1, 2] }, { ids: [3] }] };
  // The clone shares no object with `last`, so `toBe` passes only when the old root itself comes
  // back.
  expect(keepUnchanged(last, structuredClone(last))).toBe(last);
  const merged = keepUnchanged(last, { rails: [{ ids: [1, 2] }, { ids: [4] }] });
  expect(merged.rails[0]).toBe(last.rails[0]);
  expect(merged.rails[1]).toEqual({ ids: [4] });
});

test.each<[unknown, unknown]>([
  [[1, 2], [1]],
  [{ a: 1, b: 2 }, { a: 1 }],
  [{ a: 1 }, { b: undefined }],
  [new Set([1]), new Set([2])],
  [{ a: 1 }, null],
])('tells %o from %o', (last, next) => {
  // Strict, because `toEqual` ignores keys that are undefined and would take `{ b: undefined }`
  // for an empty object.
  expect(keepUnchanged(last, next)).toStrictEqual(next);
});
