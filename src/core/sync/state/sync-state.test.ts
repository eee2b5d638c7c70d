/*
 * Checks how states are merged, read and compacted, and how presence and the position to resume
 * from are worked out. The merging and compaction cases build their inputs and their expected
 * results with parseState, so they rely on the reader, which has a test of its own.
 */
import { expect, test } from 'vitest';
import { DAY_MS } from '@/core/base';
import { compactState } from './compact-state';
import { mergeState } from './merge-state';
import { parseState, stateJson } from './state-json';
import { EMPTY_STATE, effectivePosition, isPresent } from './sync-state';

const X = { kind: 'team', label: 'X', terms: [], notify: false };
const position = (fields: object) => ({ pos: 1, dur: null, at: 1, session: 's', peaks: {}, ...fields });

// The third row ties on time, position and duration, so the JSON text decides: [null,"t"] sorts
// after [null,"s"]. The last row ties on time, and the text true sorts after false. In the first
// interests row, the side without a value counts as empty text and loses.
test.each([
  [
    'progress',
    position({ at: 2, peaks: { s: 5, t: 9 } }),
    position({ pos: 7, peaks: { t: 3, u: 1 } }),
    position({ at: 2, peaks: { s: 5, t: 9, u: 1 } }),
  ],
  ['progress', position({ pos: 2 }), position({ session: 't' }), position({ pos: 2 })],
  ['progress', position({}), position({ session: 't' }), position({ session: 't' })],
  ['history', 4, 9, 9],
  ['favorites', { add: 5, del: 0 }, { add: 3, del: 4 }, { add: 5, del: 4 }],
  ['interests', { add: 5, del: 0, value: X }, { add: 5, del: 6 }, { add: 5, del: 6, value: X }],
  [
    'interests',
    { add: 6, del: 0, value: X },
    { add: 5, del: 0, value: { ...X, label: 'Y' } },
    { add: 6, del: 0, value: X },
  ],
  ['prefs', { value: true, at: 1 }, { value: false, at: 2 }, { value: false, at: 2 }],
  ['prefs', { value: true, at: 2 }, { value: false, at: 2 }, { value: true, at: 2 }],
])('in %s, %j and %j merge alike from either side', (map, left, right, merged) => {
  // The maps that aren't named are read as empty.
  const stateOf = (entry: unknown) => parseState({ [map]: { key: entry } });
  expect(mergeState(stateOf(left), stateOf(right))).toEqual(stateOf(merged));
  // Swapping the sides shows that the result doesn't depend on which device merges.
  expect(mergeState(stateOf(right), stateOf(left))).toEqual(stateOf(merged));
});

// With both stamps at 0 the entry was never added, so the tie doesn't make it present.
test('an addition wins over a removal of the same instant', () => {
  expect(
    [
      { add: 5, del: 5 },
      { add: 5, del: 6 },
      { add: 0, del: 0 },
    ].map(isPresent),
  ).toEqual([true, false, false]);
});

// The peak less 30 s gives 170,000, which lifts 100,000 but not 190,000. The peak of another
// session doesn't count.
test.each([
  [100_000, 's', 170_000],
  [190_000, 's', 190_000],
  [100_000, 'other', 100_000],
])('%i ms, after a peak of 200 s in session %s, are applied as %i', (pos, peakSession, applied) => {
  const peaks = new Map([[peakSession, 200_000]]);
  expect(effectivePosition({ pos, dur: null, at: 1, session: 's', peaks })).toBe(applied);
});

test('reading drops the bad entries one by one', () => {
  expect(parseState([])).toEqual(EMPTY_STATE);
  // JSON.parse makes __proto__ an own key, which an object literal wouldn't. The long key is one
  // character over the limit.
  const state = parseState({
    progress: { kept: { pos: 1, at: 1, session: 's', peaks: { s: 'x' } }, negative: position({ pos: -1 }) },
    history: JSON.parse(`{"__proto__":1,"text":"1","${'k'.repeat(301)}":1}`),
    favorites: { kept: { add: 1, del: 0, value: X }, half: { add: 1 } },
    watchlist: 7,
    interests: {
      bare: { add: 1, del: 0, value: { kind: 'team' } },
      kept: { add: 1, del: 0, value: { ...X, terms: [3], notify: 1 } },
    },
    prefs: { kept: { value: null, at: 5 }, empty: { at: 5 } },
  });
  // Comparing texts also covers the order of the fields and the own __proto__ key.
  expect(JSON.stringify(stateJson(state))).toBe(
    JSON.stringify({
      progress: { kept: position({}) },
      history: JSON.parse('{"__proto__":1}'),
      favorites: { kept: { add: 1, del: 0 } },
      watchlist: {},
      interests: { bare: { add: 1, del: 0 }, kept: { add: 1, del: 0, value: X } },
      prefs: { kept: { value: null, at: 5 } },
    }),
  );
});

test('compaction keeps the latest viewings, all that is present, and the removals of 180 days', () => {
  // The removal at 10 falls exactly on the cutoff used below and stays; the one at 9 goes.
  const favorites = { present: { add: 1, del: 0 }, recent: { add: 1, del: 10 } };
  const state = parseState({
    progress: { old: position({}), kept: position({ at: 2, peaks: { s: 8, t: 9 } }) },
    history: { old: 1, kept: 2 },
    favorites: { ...favorites, old: { add: 1, del: 9 } },
  });
  expect(compactState(state, 10 + 180 * DAY_MS, { historyLimit: 1, progressLimit: 1 })).toEqual(
    parseState({ progress: { kept: position({ at: 2, peaks: { s: 8 } }) }, history: { kept: 2 }, favorites }),
  );
});
