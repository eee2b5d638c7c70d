/*
 * Checks which slides the hero gets, in what order, and how an eyebrow is cut into tags.
 * One-letter ids let a whole selection be compared as a short string.
 */
import { poster } from '@test/support/posters';
import { expect, test } from 'vitest';
import type { Poster } from '@/core/vod';
import { pickHeroSlides, tagsOf } from './hero-rules';

const wide = (id: string) => poster(id, { backdropUrl: `${id}.jpg` });
/**
 * The backdrop is blank and not null, to show that white space doesn't count as artwork.
 */
const tall = (id: string) => poster(id, { backdropUrl: ' ', posterUrl: `${id}.jpg` });

// In the first case B has no artwork, A is featured already, and D's backdrop overtakes C's
// poster.
test.each<[string, Poster[], Poster[], string]>([
  [
    'backdrops before posters, nothing twice',
    [wide('A'), poster('B')],
    [tall('C'), wide('D'), wide('A'), wide('D')],
    'ADC',
  ],
  ['five at most, the featured first', [...'ABCDEF'].map(tall), [wide('G')], 'ABCDE'],
  ['none without artwork', [poster('A')], [poster('B')], ''],
])('picks the slides: %s', (_, featured, pool, ids) => {
  const slides = featured.map((item) => ({ item, play: null }));
  expect(
    pickHeroSlides(slides, pool)
      .map(({ item }) => item.id)
      .join(''),
  ).toBe(ids);
});

// The blank piece goes before the cut to four, so FR still gets in.
test('makes tags of the first pieces of an eyebrow', () => {
  expect(tagsOf('Pour vous ·  · 2024 · 112 min · FR · EN')).toEqual(['Pour vous', '2024', '112 min', 'FR']);
});
