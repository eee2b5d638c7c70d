/*
 * Checks the way from local data to the replica and back: `diffLocal` finds the changes,
 * `mergeState` folds them in and `planApply` says what another device would store. The cases sit
 * on the boundaries, such as equal times, clocks that run behind and keys of the maximum length.
 * Each test spreads its data over an empty snapshot.
 */
import { expect, test } from 'vitest';
import { episodeId, MINUTE_MS, stableId } from '@/core/base';
import { mergeState } from '@/core/sync/state/merge-state';
import { parseState } from '@/core/sync/state/state-json';
import { diffLocal } from './diff-local';
import { localIdOf, sendableKey } from './ref-key';
import { planApply } from './sync-plan';
import type { SyncSnapshot } from './sync-snapshot';

const FILM = '["movie","mv:amelie"]';
const OPTIONS = { now: 400, deviceId: 'me', initial: false };
const EMPTY_SNAPSHOT: SyncSnapshot = {
  progress: new Map(),
  history: new Map(),
  historyClearedAt: 0,
  favorites: new Map(),
  favoriteIds: new Set(),
  watchlist: [],
  watchlistIds: new Set(),
  astrayIds: new Set(),
  interests: new Map(),
  adultInterestIds: new Set(),
  prefs: new Map(),
};

// The gap includes its end: 30 minutes keep `me.0`, 31 open `me.1860000`. The id `men.0` shows why
// the dot belongs to the prefix, since `men` also starts with `me`.
test.each([
  ['goes on after 30 minutes', 'me.0', 30 * MINUTE_MS, 'me.0', 570_000],
  ['starts anew after longer', 'me.0', 31 * MINUTE_MS, 'me.1860000', 60_000],
  ['starts anew after another device', 'men.0', MINUTE_MS, 'me.60000', 60_000],
])('a session %s, which decides where a jump back takes the others', (_, known, at, session, applied) => {
  const replica = parseState({
    progress: { [FILM]: { pos: 600_000, at: 0, session: known, peaks: { [known]: 600_000 } } },
  });
  const progress = new Map([[FILM, { pos: 60_000, dur: null, at }]]);
  const delta = diffLocal(replica, { ...EMPTY_SNAPSHOT, progress }, OPTIONS);
  expect(delta.progress.get(FILM)?.session).toBe(session);
  // An empty snapshot stands for the other device. With the local row in it, the equal time would
  // leave the plan without progress.
  expect(planApply(EMPTY_SNAPSHOT, mergeState(replica, delta)).progress).toEqual([
    { key: FILM, pos: applied, dur: null, at },
  ]);
});

// A stamp must pass the one it supersedes: with 900 known and a clock at 400, the removal is dated
// 901.
test.each([
  [{ add: 100, del: 0 }, false, { add: 100, del: 400 }],
  [{ add: 900, del: 0 }, false, { add: 900, del: 901 }],
  [{ add: 100, del: 500 }, true, { add: 501, del: 500 }],
  [{ add: 100, del: 0 }, true, undefined],
])('at 400, the entry %j of a film that is a favourite (%s) gives %j', (known, isFavorite, expected) => {
  const favorites = new Map(isFavorite ? [[FILM, 1]] : []);
  // Additions come from `favorites`, removals from `favoriteIds`, so both must agree.
  const favoriteIds = new Set(isFavorite ? [`movie|${stableId('mv', 'mv:amelie')}`] : []);
  const replica = parseState({ favorites: { [FILM]: known } });
  expect(
    diffLocal(replica, { ...EMPTY_SNAPSHOT, favorites, favoriteIds }, OPTIONS).favorites.get(FILM),
  ).toEqual(expected);
});

test('nothing that looks like an address or a credential may be sent', () => {
  const refused = [
    '',
    'k'.repeat(201),
    'ch:rtmp://x',
    'HTTPS:x',
    'www.x',
    'a@b',
    'x/Live/y',
    'x?token=1',
    'x&pass=1',
  ];
  expect([...refused, 'k'.repeat(200), 'mv:live?'].filter(sendableKey)).toEqual([
    'k'.repeat(200),
    'mv:live?',
  ]);
});

// A fraction, a surplus member or an address makes the whole key unreadable.
test.each([
  ['["series-episode","sr:x",1,2]', episodeId(stableId('sr', 'sr:x'), 1, 2)],
  ['["series-episode","sr:x",1.5,2]', undefined],
  ['["movie","mv:x",1]', undefined],
  ['["movie","http://x"]', undefined],
])('the key %s names %s', (key, id) => {
  expect(localIdOf(key)?.itemId).toBe(id);
});
