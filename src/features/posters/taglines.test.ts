import { expect, test } from 'vitest';
import type { Poster } from '@/core/vod';
import { heroDescription, pickForTagline } from './taglines';

const film = (id: string, facts: Partial<Poster> = {}): Poster => ({
  kind: 'movie',
  id,
  title: id,
  posterUrl: null,
  backdropUrl: null,
  meta: '',
  badge: null,
  plot: null,
  year: null,
  genres: [],
  variantCount: 1,
  ...facts,
});

test('the first eight works that need a tagline get one, each once, and never an adult one', () => {
  const others = [...'abcdefghij'].map((id) => film(id));
  const works = [
    film('short', { plot: 'x'.repeat(180) }),
    film('long', { plot: 'x'.repeat(181) }),
    film('adult', { genres: ['Drame', 'adultes'] }),
    film('a'),
    film('a', { kind: 'series' }),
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
