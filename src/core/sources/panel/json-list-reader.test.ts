/*
 * Checks that the list reader gives the same items however the text is cut, keeps little of a long
 * list, and leaves other JSON untouched.
 */
import { expect, test } from 'vitest';
import { JsonListReader } from './json-list-reader';

/**
 * These texts hold "},{", closing brackets and a backslash before the end quote, and non-objects
 * stand between the objects, so many a tempting cut is wrong.
 */
const ITEMS = [{ a: '},{' }, { b: [{ c: 1 }, { d: '"}]' }] }, 7, null, { e: '\\' }, {}, { f: 'é' }];

function readInPieces(text: string, length: number) {
  const reader = new JsonListReader();
  const early: unknown[] = [];
  for (let at = 0; at < text.length; at += length) early.push(...reader.push(text.slice(at, at + length)));
  return { early, rest: reader.rest() };
}

test.each([JSON.stringify(ITEMS), `\n ${JSON.stringify(ITEMS, null, 2)}\n`])(
  'gives the items of the list wherever its text is cut (%#)',
  (text) => {
    for (let length = 1; length <= text.length; length++) {
      const { early, rest } = readInPieces(text, length);
      // The rest is parsed by itself, so it must still be a valid list after the cuts.
      expect([...early, ...JSON.parse(rest)]).toEqual(ITEMS);
    }
  },
);

test('holds no more than the end of a long list', () => {
  const items = Array.from({ length: 5000 }, (_, id) => ({ id, cast: [{ name: 'A' }, { name: 'B' }] }));
  expect(readInPieces(JSON.stringify(items), 1000).rest.length).toBeLessThan(1000);
});

test('leaves a text that is no list whole', () => {
  const text = JSON.stringify({ list: ITEMS });
  expect(readInPieces(text, 5)).toEqual({ early: [], rest: text });
});
