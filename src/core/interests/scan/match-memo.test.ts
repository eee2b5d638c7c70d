/*
 * Checks when stored matches are reused, by counting the calls to the real matcher. Each run
 * builds a new memo over the same store, as a restart would, and the runs build on what earlier
 * ones saved, so their order matters.
 */
import { openTestStore } from '@test/support/store';
import { expect, test, vi } from 'vitest';
import { createInterest } from '@/core/interests/rules/create-interest';
import { matchInterests } from '@/core/interests/rules/match-interest';
import type { Interest } from '@/core/store';
import { MatchMemo } from './match-memo';

// The spy still runs the real function, so results and call counts can both be checked.
vi.mock('@/core/interests/rules/match-interest', { spy: true });

const VOLCANO = createInterest({ kind: 'keyword', label: 'volcan' }, 0);
const AFTER_DARK = createInterest({ kind: 'keyword', label: 'minuit', adult: true }, 0);
/**
 * Every third title holds the word, which gives 200 matches. With 600 new results, a run is over
 * the 500 below which save writes nothing.
 */
const PROGRAMMES = Array.from({ length: 600 }, (_, index) => ({
  title: `${index % 3 === 0 ? 'Volcan' : 'Jardin'} ${index}`,
  adultChannel: false,
}));

test('a restart matches no programme again, unless the envies or the app have changed', async () => {
  const { kv } = await openTestStore();
  const run = async (interests: Interest[], appVersion: string) => {
    vi.mocked(matchInterests).mockClear();
    const memo = new MatchMemo({ kv, key: 'matches', appVersion });
    const matches = PROGRAMMES.map(await memo.matcherFor(interests));
    await memo.save();
    return { matches, matchedAnew: vi.mocked(matchInterests).mock.calls.length };
  };

  const first = await run([VOLCANO], '1');
  expect(first.matches.filter(Boolean)).toHaveLength(200);
  expect(await run([VOLCANO], '1')).toEqual({ matches: first.matches, matchedAnew: 0 });
  // What an unlocked evening looks for is neither stored nor replaces what is.
  expect((await run([VOLCANO, AFTER_DARK], '1')).matchedAnew).toBe(600);
  expect((await run([VOLCANO], '1')).matchedAnew).toBe(0);
  // The alert setting isn't part of the key that the memo compares.
  expect((await run([{ ...VOLCANO, notify: true }], '1')).matchedAnew).toBe(0);
  expect((await run([VOLCANO], '2')).matchedAnew).toBe(600);
});
