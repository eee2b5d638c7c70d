/*
 * Checks how an untrusted news document becomes a feed, and how headlines and ticker lines are
 * chosen from one. The parsing tests change one valid item at a time to show which faults drop it
 * and which only reset a field. The selection tests use small feeds with times placed on the
 * limits.
 */
import { newsFeed, story, worldAlert } from '@test/support/feed-items';
import { expect, test } from 'vitest';
import { HOUR_MS } from '@/core/base';
import { flashOf, headlinesOf } from './headlines';
import { parseNewsPayload } from './news-feed';

const parse = (lists: object) => parseNewsPayload({ generatedAt: 1, stories: [], ...lists }, 1);

// The inner arrays are argument lists, so the first row passes an empty array as the document.
test.each([[[]], [{ stories: [] }], [{ generatedAt: 0, stories: [] }], [{ generatedAt: 1, stories: {} }]])(
  'refuses the document %j',
  (document) => expect(parseNewsPayload(document, 1)).toBeNull(),
);

// In the last column null means that the story is dropped, {} that it is kept with the bad field
// ignored, and other objects list the fields that change. The cleaned title arrives with 221
// characters and fits with 220.
test.each<[string, object, object | null]>([
  ['an http link', { url: 'http://journal.example/' }, null],
  ['a link with a user name', { url: 'https://me@journal.example/' }, null],
  ['no summary', { summary: undefined }, null],
  ['no update time', { updatedAt: 0 }, null],
  ['no valid source', { sources: [{ id: 'a', name: ' ', url: 'https://a.example' }] }, null],
  ['a title too long', { title: 'x'.repeat(221) }, null],
  ['a title that fits once cleaned', { title: `a\0 ${'x'.repeat(218)}` }, { title: `a ${'x'.repeat(218)}` }],
  ['an unsafe image', { image: 'javascript:alert(1)' }, {}],
  ['a link to normalise', { image: 'HTTPS://A.example:443/é' }, { image: 'https://a.example/%C3%A9' }],
  ['an unknown topic and a loose flag', { topics: ['une', 'people'], breaking: 1 }, {}],
])('a story with %s', (_, change, kept) => {
  const expected = kept ? [{ ...story('a'), ...kept }] : [];
  expect(parse({ stories: [{ ...story('a'), ...change }] })?.stories).toEqual(expected);
});

test('reads posts and alerts one by one, and no further than the limit', () => {
  const post = {
    network: 'bluesky',
    id: 'p',
    handle: 'h',
    name: 'N',
    text: 'T',
    url: 'https://a.example/',
    at: 1,
  };
  // The 119 null entries count towards the limit of 120 although they give no story, so 'last' is
  // just read and 'beyond' is not.
  const feed = parse({
    stories: [...Array(119).fill(null), story('last'), story('beyond')],
    social: [
      { ...post, network: 'other' },
      { ...post, engagement: -3 },
    ],
    alerts: [
      { ...worldAlert('a'), kind: 'meteor' },
      { ...worldAlert('b'), level: 'purple', magnitude: '7' },
    ],
  });
  expect(feed).toEqual({
    ...newsFeed([story('last')], [worldAlert('b', { level: null, magnitude: null })]),
    social: [{ ...post, engagement: 0 }],
  });
});

test('headlines put breaking stories first', () => {
  const stories = [...'1234567'].map((key) => story(key, { breaking: '37'.includes(key) }));
  expect(headlinesOf(stories).map(({ key }) => key)).toEqual([...'37124']);
});

test('the ticker holds three items: recent breaking stories, then alerts', () => {
  const feed = newsFeed(
    [
      story('old', { breaking: true, updatedAt: -1 }),
      story('calm'),
      story('a', { breaking: true, updatedAt: 0 }),
    ],
    [worldAlert('red'), worldAlert('orange', { level: 'orange', place: '' }), worldAlert('fourth')],
  );
  // At two hours, story a is exactly at the age limit and 'old' is 1 ms past it. The fourth alert
  // falls to the limit of three items.
  expect(flashOf(feed, 2 * HOUR_MS)).toMatchObject([
    { key: 'a', text: 'Titre a', severe: false },
    { key: 'red', text: 'Séisme · Tonga', severe: true },
    { key: 'orange', text: 'Séisme', severe: false },
  ]);
});
