/*
 * Checks the batches with a size of two. In a code, the digit is the key and the letter, if there
 * is one, the group.
 */
import { expect, test } from 'vitest';
import { noYield } from '@/core/base';
import { groupBatches } from './group-batches';

test.each([
  ['keeps a scattered group whole, however large', ['1a', '2b', '3a', '4c', '5a'], ['1a 3a 5a', '2b 4c']],
  ['keeps the first entry of a key', ['1a', '2b', '2a'], ['1a 2b']],
  ['cuts entries without a group', ['1', '2', '3', '4'], ['1', '2 3', '4']],
])('%s', async (_, codes, expected) => {
  const entries = codes.map((code) => ({ code, key: code.charAt(0), group: code[1] ?? null }));
  // Without groups, the four entries fall under 0, 1, 1 and 2.
  const batches = await groupBatches(entries, noYield, 2);
  expect(batches.map((batch) => batch.map(({ code }) => code).join(' '))).toEqual(expected);
});
