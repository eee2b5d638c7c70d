/*
 * Checks the rules that arrange home: where the page's own blocks go, what the hero may show, when
 * evening starts and how a traveller is asked about a change of region.
 */
import { poster } from '@test/support/posters';
import { expect, test } from 'vitest';
import type { HomeModule } from '@/core/home';
import { tripQuestion } from './banners/banner-copy';
import { heroCandidates, homeBlocks, isEvening } from './home-rules';

/**
 * Its slides are empty, so heroCandidates has to build the one slide from item and play.
 */
const FEATURED: HomeModule = { kind: 'featured', item: poster('star'), play: null, slides: [] };
const because = (id: string): HomeModule => ({ kind: 'because', seed: poster('seed'), items: [poster(id)] });

// Ideas follow the first module and services the third, or the last when there are fewer. The
// featured module takes no number, so the keys start at because-0.
test.each([
  [0, 'services'],
  [1, 'because-0 ideas services'],
  [2, 'because-0 ideas because-1 services'],
  [4, 'because-0 ideas because-1 because-2 services because-3'],
])('places its own blocks among %i modules', (count, keys) => {
  const modules = [FEATURED, ...Array.from({ length: count }, () => because('a'))];
  expect(
    homeBlocks(modules)
      .map(({ key }) => key)
      .join(' '),
  ).toBe(keys);
});

// The series already begun stays out of the pool, and so does the seed of the "because" module.
test('offers the hero the featured title, then what the feed suggests', () => {
  const begun: HomeModule = { kind: 'currentSeries', items: [{ poster: poster('begun'), label: '' }] };
  expect(
    heroCandidates([FEATURED, because('a'), begun, { kind: 'recentlyAdded', items: [poster('b')] }]),
  ).toEqual({
    featured: [{ item: poster('star'), play: null }],
    pool: [poster('a'), poster('b')],
  });
});

// The times have no offset, so they are parsed as local time. Midnight is hour 0, below the limit
// of 17.
test.each([
  ['16:59', false],
  ['17:00', true],
  ['00:00', false],
])('at %s, evening is %s', (time, expected) => {
  expect(isEvening(new Date(`2031-06-04T${time}`).getTime())).toBe(expected);
});

test.each([
  [{ country: 'ES' }, 'en Espagne'],
  [{ country: 'MA' }, 'au Maroc'],
  [{ country: 'US' }, 'aux États-Unis'],
  [{ country: 'CA', subdivision: 'QC' }, 'en Canada · Québec'],
])('asks a traveller in %o whether they are %s', (region, place) => {
  expect(tripQuestion({ ...region, source: 'gps' })).toBe(`Vous semblez être ${place}. Changer de région ?`);
});
