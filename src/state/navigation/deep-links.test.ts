/*
 * Follows links from the system to the route they open, including those that the router must get
 * untouched. `door` is shared by all these tests, and its state decides whether a link is answered
 * at once or has to wait.
 */
import { settle } from '@test/support/driven-clock';
import { afterEach, expect, test, vi } from 'vitest';
import { channelDeepLink, parseDeepLink } from './deep-links';
import { door } from './door';
import { redirectSystemPath } from './system-links';

// Calls at once the function that `open` returns, so that `wasUsed` does not carry over into the
// next test.
afterEach(() => door.open()());

// Malformed escapes are kept as text, so their percent signs come out as "%25". Segments after the
// first form a single value, hence the "%2F" in "a%2F..".
test.each([
  ['ivro://chaine/TF1', '/ouvrir?chaine=TF1'],
  ['ivro://chaine', '/live'],
  [' IVRO:Chaîne/canal+%20sport ', '/ouvrir?chaine=canal%2B%20sport'],
  ['ivro://chaine/%E0%A4%A', '/ouvrir?chaine=%25E0%25A4%25A'],
  ['ivro://film/abc?x=1#top', '/movie/abc'],
  ['ivro:///S%C3%A9rie/a/..', '/serie/a%2F..'],
  ['ivro://actus/whatever', '/actus'],
  ['/mes-envies', '/envies'],
  ['ivro://wrapped', '/annee'],
  ['ivro://continuer', '/ouvrir?reprendre=1'],
  ['exp://10.0.0.2:8081/--/score', '/scores'],
])('%s opens %s', (path, route) => {
  expect(redirectSystemPath({ path, initial: true })).toBe(route);
  expect(door.wasUsed).toBe(true);
});

// A film needs an id, "constructor" must not match an inherited property, and a lone surrogate
// makes `encodeURIComponent` throw.
test.each(['ivro://film', 'ivro://sync?code=K7M2', 'ivro://constructor', 'geo:48,2', 'ivro://film/\uD800'])(
  '%j reaches the router unchanged',
  (path) => {
    expect(redirectSystemPath({ path, initial: true })).toBe(path);
  },
);

test('a start from the launcher is no link', () => {
  expect(redirectSystemPath({ path: 'ivro:///', initial: true })).toBe('ivro:///');
  expect(door.wasUsed).toBe(false);
});

test('a link that comes during the boot waits for the router', async () => {
  const navigate = vi.fn();
  void Promise.resolve(redirectSystemPath({ path: 'ivro://direct', initial: false })).then(navigate);
  await settle();
  expect(navigate).not.toHaveBeenCalled();
  door.open();
  await settle();
  expect(navigate).toHaveBeenCalledWith('/live');
});

test('a channel’s link is easy to read, and leads back to its name', () => {
  const link = channelDeepLink('  Canal+   Sport ');
  expect(link).toBe('ivro://chaine/canal+%20sport');
  expect(parseDeepLink(link)).toEqual({ kind: 'channel', query: 'canal+ sport' });
});
