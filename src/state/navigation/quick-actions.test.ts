/*
 * Checks which links the composed actions carry, and in what order, for no channels, a repeated
 * channel and a limit below zero.
 */
import { expect, test } from 'vitest';
import { composeQuickActions } from './quick-actions';

const RESUME = '/ouvrir?reprendre=1';

test.each([
  ['', 9, [RESUME, '/live', '/envies', '/actus']],
  ['aabc', 4, [RESUME, '/ouvrir?chaine=a', '/ouvrir?chaine=b', '/live']],
  ['a', -1, []],
])('the channels "%s" under a limit of %i', (ids, max, routes) => {
  const channels = [...ids].map((id) => ({ id, name: id }));
  expect(composeQuickActions({ channels, max }).map(({ params }) => params.href)).toEqual(routes);
});
