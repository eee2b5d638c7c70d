/*
 * Checks the verdict on each kind of request and the reading of ad counts. The navigation cases
 * start from the same settled page in the top frame, with blocking on, and state only what
 * differs.
 */
import { expect, test } from 'vitest';
import { type ArticleRequest, adCountOf, articleNavigation } from './article-navigation';

const AD = 'https://ad.doubleclick.net/x';
const OTHER = 'https://autre.example/';

// Some cases pin the order of the checks: an unsettled page or an inner frame lets another site
// through, but not an ad, and a mail link is blocked even during the first load.
test.each<[string, string, Partial<ArticleRequest>, string]>([
  ['the same site without www', 'http://JOURNAL.example/b', {}, 'allow'],
  ['another subdomain', 'https://sport.journal.example/', {}, 'confirm'],
  ['another site', OTHER, {}, 'confirm'],
  ['a redirect of the first load', OTHER, { settled: false }, 'allow'],
  ['a frame of another site', OTHER, { isTopFrame: false }, 'allow'],
  ['an ad, even in a frame of the first load', AD, { isTopFrame: false, settled: false }, 'block'],
  ['an ad while blocking is off', AD, { blockAds: false }, 'confirm'],
  ['a mail link', 'mailto:a@journal.example', { settled: false }, 'block'],
  ['a blank page', 'about:blank', {}, 'allow'],
  ['no address at all', 'journal', {}, 'block'],
  ['any site from an unreadable address', OTHER, { current: '' }, 'confirm'],
])('%s', (_, url, more, verdict) => {
  // `more` is spread last, so a case can replace `current` or a flag.
  const page = { current: 'https://www.journal.example/a', isTopFrame: true, settled: true, blockAds: true };
  expect(articleNavigation({ url, ...page, ...more })).toBe(verdict);
});

// `x` gives NaN and `Infinity` a number that isn't finite, so both are refused; the bare `3` lacks
// the prefix.
test('only a finite number after the prefix is a count of ads', () => {
  expect(['ivro-ads:3', 'ivro-ads:x', 'ivro-ads:Infinity', '3'].map(adCountOf)).toEqual([
    3,
    null,
    null,
    null,
  ]);
});
