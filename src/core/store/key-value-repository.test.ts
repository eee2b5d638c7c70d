/*
 * Runs the key-value repository on a new test store per case. Some rows go in by plain SQL,
 * because only that can store damaged JSON. The cases cover how stored preferences are read,
 * whether overlapping updates lose anything, and which keys pruning removes.
 */
import { openTestStore } from '@test/support/store';
import { expect, test } from 'vitest';
import { DEFAULT_PREFERENCES } from '@/core/base';

// A field of the wrong type falls back to its default without spoiling its neighbours: only
// `haptics` survives in the fourth case. An unknown field such as `later` is kept.
test.each([
  ['{"hideAdult', {}],
  ['["en"]', {}],
  ['{"audioVersionOrder":["VO"],"later":1}', { audioVersionOrder: ['VO'], later: 1 }],
  [
    '{"hideAdult":0,"preferredLanguages":"en","audioVersionOrder":[1],"region":"FR","haptics":false}',
    { haptics: false },
  ],
  ['{"region":{"country":"CA","source":"manual"}}', { region: { country: 'CA', source: 'manual' } }],
])('the stored preferences %s read as the defaults with %j', async (stored, changes) => {
  const { kv, database } = await openTestStore();
  await database.driver.run(`INSERT INTO kv VALUES ('preferences', ?)`, [stored]);
  expect(await kv.preferences()).toEqual({ ...DEFAULT_PREFERENCES, ...changes });
});

test('changes made at the same moment all survive', async () => {
  const { kv } = await openTestStore();
  // The absent key reads as null and `Number(null)` is 0, so two updates give 2; an interleaved
  // read would leave 1.
  const count = () => kv.update('count', (current) => Number(current) + 1);
  await Promise.all([
    kv.updatePreferences({ haptics: false }),
    count(),
    kv.updatePreferences({ adBlock: false }),
    count(),
  ]);
  expect(await kv.preferences()).toMatchObject({ haptics: false, adBlock: false });
  expect(await kv.get('count')).toBe(2);
});

test('pruning takes the old and the surplus, and only stamped values under that very prefix', async () => {
  const { kv, database } = await openTestStore();
  const values = {
    t_1: { at: 1 },
    t_2: { at: 20 },
    t_3: { at: 30.5 },
    t_4: { at: 40 },
    t_n: 5,
    t_s: { at: '1' },
    tx1: { at: 1 },
    T_1: { at: 1 },
  };
  for (const [key, value] of Object.entries(values)) await kv.set(key, value);
  await database.driver.run(`INSERT INTO kv VALUES ('t_damaged', '{')`);
  // `olderThan` takes `t_1`, then `keep: 2` spares 40 and 30.5 and takes `t_2`.
  expect(await kv.pruneStamped('t_', { olderThan: 10, keep: 2 })).toBe(2);
  expect([...(await kv.withPrefix('')).keys()]).toEqual([
    'T_1',
    't_3',
    't_4',
    't_damaged',
    't_n',
    't_s',
    'tx1',
  ]);
});
