/*
 * Checks where the hero's position lands after the list of titles changes. Each case starts on
 * "c", at index 2 of "abcd".
 */
import { createHookRoot } from '@test/support/render-hooks';
import { act } from 'react';
import { expect, test } from 'vitest';
import { useSlidePosition } from './useSlidePosition';

let hero: ReturnType<typeof useSlidePosition>;

function Probe({ ids }: { ids: string }) {
  hero = useSlidePosition([...ids]);
  return null;
}

// In "cabd" the title "c" is found at 0. In "abde" it is gone, so index 2 stays; in "ab", 2 % 2
// gives 0.
test.each([
  ['follows a title that moves', 'cabd', 0],
  ['stays where a title has gone', 'abde', 2],
  ['goes round when too few are left', 'ab', 0],
  ['is the first without slides', '', 0],
])('the position %s', (_, reloaded, expected) => {
  const draw = createHookRoot();
  draw(<Probe ids="abcd" />);
  act(() => hero[1](2));
  draw(<Probe ids={reloaded} />);
  expect(hero[0]).toBe(expected);
});
