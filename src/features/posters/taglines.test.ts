/*
 * Checks which works get a tagline, and when it replaces the synopsis in the hero.
 */
import { poster } from '@test/support/posters';
import { expect, test } from 'vitest';
import { heroDescription, pickForTagline } from './taglines';

test('the first eight works that need a tagline get one, each once, and never an adult one', () => {
  const others = [...'abcdefghij'].map((id) => poster(id));
  // A plot of 180 characters is still short enough, one of 181 isn't. The film and the series "a"
  // both count, but the "a" from `others` repeats the film and is dropped.
  const works = [
    poster('short', { plot: 'x'.repeat(180) }),
    poster('long', { plot: 'x'.repeat(181) }),
    poster('adult', { genres: ['Drame', 'adultes'] }),
    poster('a'),
    poster('a', { kind: 'series' }),
    ...others,
  ];
  expect(pickForTagline(works).map(({ id }) => id)).toEqual(['long', 'a', 'a', 'b', 'c', 'd', 'e', 'f']);
});

test.each([
  ['a short synopsis stays', 'x'.repeat(180), 'Accroche', 'x'.repeat(180)],
  ['a long one gives way', 'x'.repeat(181), 'Accroche', 'Accroche'],
  ['so does a blank one', ' ', 'Accroche', 'Accroche'],
  ['without a tagline nothing changes', ' ', undefined, ' '],
])('in the hero, %s', (_, plot, tagline, shown) => {
  expect(heroDescription(plot, tagline)).toBe(shown);
});
