/*
 * Checks how the raw text fields of a panel become typed details, and that unusable values leave
 * no field behind.
 */
import { expect, test } from 'vitest';
import { readVodMeta } from './vod-meta';

test('reads what a panel says of a film', () => {
  const extra = {
    plot: 'Un rêve.',
    rating: '3.75',
    added: '1700000000',
    duration_secs: ' 5400s',
    backdrop: 'http://img.example/b.jpg',
    director: 'Jean Dupont',
    actors: 'Marie Curie et Paul Martin',
    release: '2010-07-21 (France)',
    trailer: 'abcdefghijk',
    episode_title: 'Pilote',
    series_id: '7',
  };
  // The rating doubles from 3.75 to 7.5, seconds become milliseconds, and the space and the "s"
  // around 5400 are ignored.
  expect(readVodMeta(extra, ['Action'])).toEqual({
    plot: 'Un rêve.',
    genres: ['Action'],
    rating: 7.5,
    addedAt: 1_700_000_000_000,
    durationMs: 5_400_000,
    backdropUrl: 'http://img.example/b.jpg',
    credits: 'Jean Dupont · Marie Curie, Paul Martin',
    directors: ['Jean Dupont'],
    cast: ['Marie Curie', 'Paul Martin'],
    releaseDate: '2010-07-21',
    trailerId: 'abcdefghijk',
    episodeTitle: 'Pilote',
    seriesRef: '7',
  });
});

test('leaves out what has no value', () => {
  const extra = {
    rating: '0',
    added: 'hier',
    duration_secs: 'Infinity',
    director: 'n/a',
    release: '0000-00-00',
  };
  // The strict comparison also fails on a key that is present but undefined.
  expect(readVodMeta(extra, [])).toStrictEqual({});
});

// Both values are positive numbers, refused only for being above the highest number of seconds
// allowed.
test('an absurd number is an absent one', () => {
  expect(readVodMeta({ added: '1700000000000000', duration_secs: '1e20' }, [])).toStrictEqual({});
});

// Doubling 8.2 gives 16.4, which is cut to 10.
test('a rating never passes 10', () => {
  expect(readVodMeta({ rating: '8.2' }, [])).toEqual({ rating: 10 });
});
