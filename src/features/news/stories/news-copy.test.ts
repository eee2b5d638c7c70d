/*
 * Checks the French wording of the news screens and the choice of stories for a tab. The tests of
 * sources and attribution write newsrooms as a string, one letter each, so the expected text can
 * be read off the input.
 */
import { newsFeed, story, worldAlert } from '@test/support/feed-items';
import { expect, test, vi } from 'vitest';
import { MINUTE_MS } from '@/core/base';
import {
  alertMeta,
  handlesLine,
  newsAttribution,
  newsroomNames,
  postMeta,
  sourcesLabel,
  storiesForTab,
} from './news-copy';

// Puts the formatting module in place of the whole of `@/ui`, so a test of text doesn't load the
// interface components.
vi.mock('@/ui', () => import('@/ui/text/format'));

const sources = (names: string) => [...names].map((name) => ({ id: name, name, url: '' }));
const from = (names: string, translated = false) => story(names, { sources: sources(names), translated });

test.each([
  ['A', 'A'],
  ['AB', 'A · B'],
  ['ABCD', 'A · B · +2'],
])('the sources %s read "%s"', (names, label) => {
  expect(sourcesLabel(sources(names))).toBe(label);
});

test('the eight most quoted newsrooms are credited, equals in alphabetical order', () => {
  expect(newsroomNames(newsFeed([from('ZIHGFÉDCB'), from('Z')])).join('')).toBe('ZBCDÉFGH');
});

test.each([
  [[], 'Titres et extraits. Posts'],
  [[from('A')], 'Titres et extraits d’A. Posts'],
  [[from('ABC', true)], 'Titres et extraits d’A, B et C (certains traduits en français). Posts'],
])('attribution %#', (stories, opening) => {
  // Compares only as many characters as the expected opening has, so the rest of the text is free
  // to change.
  expect(newsAttribution(newsFeed(stories)).slice(0, opening.length)).toBe(opening);
});

// Mastodon keeps a count of 0, in the singular as French has it, while Bluesky leaves it out. The
// posts date from 0 and are read at 5 minutes.
test.each([
  ['mastodon', 0, 'Mastodon · partagé par 0 compte aujourd’hui'],
  ['mastodon', 1234, 'Mastodon · partagé par 1\u202f234 comptes aujourd’hui'],
  ['bluesky', 0, 'Bluesky · il y a 5 min'],
  ['bluesky', 1, 'Bluesky · il y a 5 min · 1 réaction'],
] as const)('a post on %s with an engagement of %d', (network, engagement, line) => {
  expect(postMeta({ network, engagement, at: 0 }, 5 * MINUTE_MS)).toBe(line);
});

test('a handle is listed once, with or without its at sign, and six at most', () => {
  expect(handlesLine('@a a b c @d e f g'.split(' ').map((handle) => ({ handle })))).toBe('a, b, c, d, e, f');
});

test('an alert without a level names its source alone', () => {
  const metas = (['orange', null] as const).map((level) =>
    alertMeta(worldAlert('a', { level, source: 'GDACS' })),
  );
  expect(metas).toEqual(['Alerte orange · GDACS', 'GDACS']);
});

// Story a is about `monde` and b about `sport`: `une` takes both, `sport` its own, and `reseaux`
// none.
test.each([
  ['une', ['a', 'b']],
  ['sport', ['b']],
  ['reseaux', []],
])('the tab %s has the stories %j', (tab, keys) => {
  const feed = newsFeed([story('a', { topics: ['monde'] }), story('b', { topics: ['sport'] })]);
  expect(storiesForTab(feed, tab).map(({ key }) => key)).toEqual(keys);
});
