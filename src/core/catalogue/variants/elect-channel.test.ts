/*
 * Checks how the variants of one channel are merged into it: which name, category, logo and number
 * win, and what is gathered from them all. The cases use small lists built from one default
 * candidate, so each shows only the fields that decide it.
 */
import { expect, test } from 'vitest';
import { type ElectionCandidate, electChannel } from './elect-channel';

function candidate(id: string, fields: Partial<ElectionCandidate>): ElectionCandidate {
  return {
    id,
    displayName: 'Canal A',
    known: false,
    category: 'cinema',
    categoryConfidence: 0.7,
    logoUrl: null,
    tvgId: null,
    channelNumber: null,
    popularity: 1000,
    adult: false,
    ...fields,
  };
}

test('takes the known name, the surest category and the most common details', () => {
  const elected = electChannel('ch:fr:a', [
    candidate('1', { logoUrl: 'rare.png', tvgId: 'b.fr', channelNumber: 9, adult: true }),
    candidate('2', { logoUrl: 'usual.png', tvgId: 'a.fr', channelNumber: 4 }),
    candidate('3', { logoUrl: 'usual.png', tvgId: 'b.fr', channelNumber: 4 }),
    candidate('4', { displayName: 'Canal Alpha', known: true, popularity: 4 }),
    candidate('5', { category: 'sport', categoryConfidence: 0.9 }),
  ]);
  // The single known name beats four equal ones, and 0.9 beats 0.7 for the category. The numbers
  // sort to 4, 4, 9, so 4 wins by count, while the tvg ids keep the order in which they came.
  expect(elected).toEqual({
    canonicalKey: 'ch:fr:a',
    displayName: 'Canal Alpha',
    category: 'sport',
    logoUrl: 'usual.png',
    tvgIds: ['b.fr', 'a.fr'],
    number: 4,
    popularity: 4,
    adult: true,
    variantCount: 5,
  });
});

test('a tie for the name or the logo does not depend on the order of the variants', () => {
  // Names are compared as written, so each of the two occurs once and the smaller id, a:1, settles
  // it.
  const first = candidate('a:1', { displayName: 'Zed', logoUrl: 'z.png' });
  const second = candidate('b:1', { displayName: 'ZED', logoUrl: 'a.png' });
  const expected = { displayName: 'Zed', logoUrl: 'z.png' };
  expect(electChannel('key', [first, second])).toMatchObject(expected);
  expect(electChannel('key', [second, first])).toMatchObject(expected);
});

test.each([
  ['where it first stands in the list, when each quality has its own', [142, null, 3, 9], 3],
  ['the one that most share', [3, 142, 142], 142],
])('a channel’s number is %s', (_, numbers, expected) => {
  // Sorted, the first list is 3, 9, 142 with one of each, so the lowest wins; in the second, 142
  // occurs twice.
  const candidates = numbers.map((channelNumber, index) => candidate(`${index}`, { channelNumber }));
  expect(electChannel('key', candidates)?.number).toBe(expected);
});

test('no variant makes no channel', () => {
  expect(electChannel('key', [])).toBeNull();
});
