/*
 * Checks that a channel id opens the right title or match, and that an unknown kind or an empty
 * title id opens nothing.
 */
import { expect, test } from 'vitest';
import { matchIdOfTarget, vodOfTarget } from './notice-targets';

test.each([
  ['vod:series:sr_1:x', { kind: 'series', id: 'sr_1:x' }, null],
  ['vod:movie:mv_1', { kind: 'movie', id: 'mv_1' }, null],
  ['vod:movie:', null, null],
  ['vod:person:1', null, null],
  ['match:espn:soccer/fra.1:7', null, 'espn:soccer/fra.1:7'],
])('what "%s" opens', (channelId, vod, matchId) => {
  const target = { channelId, key: '' };
  expect([vodOfTarget(target), matchIdOfTarget(target)]).toEqual([vod, matchId]);
});
