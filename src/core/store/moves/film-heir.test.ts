/*
 * Checks which remaining film inherits what the user did with one that has left the library. Each
 * case gives heirOf the key that left and the films of the same title, and expects the key of the
 * heir or null. In these keys a third part after a colon is the year, and the keys ending in hdts
 * are cinema copies.
 */
import { expect, test } from 'vitest';
import { heirOf } from './film-heir';

/**
 * Builds the films from their keys, all shown except the one named as hidden. Without a hiddenKey
 * no key matches, so all are shown.
 */
const films = (keys: string[], hiddenKey?: string) =>
  keys.map((key) => ({ key, isShown: key === hiddenKey ? 0 : 1 }) as const);

// Each row holds the end of the test's name, the key that left, the films that remain and the
// expected heir. A year on one side only is accepted, but 2021 against 1984 is not. With two
// films, only an exact match for the good copy decides: mv:dune2021hdts becomes mv:dune:2021,
// which is in the list and wins over the undated one, while mv:dunehdts becomes mv:dune.
test.each([
  ['to the only film of its title, without its year', 'mv:dune:2021', ['mv:dune'], 'mv:dune'],
  ['to the only film of its title, with its year', 'mv:dune', ['mv:dune:2021'], 'mv:dune:2021'],
  ['to no film of another year', 'mv:dune:2021', ['mv:dune:1984'], null],
  ['to neither of two films', 'mv:dune', ['mv:dune:1984', 'mv:dune:2021'], null],
  ['from the cinema to the good copy', 'mv:dune2021hdts', ['mv:dune', 'mv:dune:2021'], 'mv:dune:2021'],
  ['from the cinema to the only film, without its year', 'mv:dune2021hdts', ['mv:dune'], 'mv:dune'],
  ['from an undated cinema copy to the good one', 'mv:dunehdts', ['mv:dune', 'mv:dune:1984'], 'mv:dune'],
  ['from an undated cinema copy to no dated film', 'mv:dunehdts', ['mv:dune:1984'], null],
])('what the user did with a film goes %s', (_, leftKey, keys, heir) => {
  expect(heirOf(leftKey, films(keys))).toBe(heir);
});

// Hiding is looked at last, after the heir is chosen, so a hidden film still takes part in the
// choice.
test('a hidden film gets nothing, and leaves nothing to another one of its title', () => {
  const keys = ['mv:dune', 'mv:dune:2021'];
  // The hidden film is the only one and would inherit, since just one of the two keys has a year;
  // being hidden turns the result into null.
  expect(heirOf('mv:dune:1984', films(['mv:dune'], 'mv:dune'))).toBeNull();
  // The good copy is found but hidden, and the shown mv:dune does not step in for it.
  expect(heirOf('mv:dune2021hdts', films(keys, 'mv:dune:2021'))).toBeNull();
  // Two films remain and neither is from 1984. The hidden one still counts, so the shown mv:dune
  // is not treated as the only film of its title.
  expect(heirOf('mv:dune:1984', films(keys, 'mv:dune:2021'))).toBeNull();
});
