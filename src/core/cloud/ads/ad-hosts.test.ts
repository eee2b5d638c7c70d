/*
 * Checks that a domain covers its sub-domains but not its parent, nor a name that merely ends in
 * the same letters.
 */
import { expect, test } from 'vitest';
import { isAdHost, isAdUrl } from './ad-hosts';

test.each([
  ['doubleclick.net', true],
  [' Secure.PubAds.DoubleClick.net. ', true],
  ['adservice.google.com', true],
  ['google.com', false],
  ['notdoubleclick.net', false],
  ['doubleclick.net.journal.example', false],
  ['net', false],
])('whether "%s" serves ads', (host, expected) => {
  expect(isAdHost(host)).toBe(expected);
});

test('an address is judged by its host alone', () => {
  const addresses = [
    'https://cdn.taboola.com/a.js',
    'https://journal.example/?from=taboola.com',
    '//taboola.com',
    'taboola.com',
  ];
  // A listed name in the query doesn't count, nor does an address without a scheme.
  expect(addresses.map(isAdUrl)).toEqual([true, false, false, false]);
});
