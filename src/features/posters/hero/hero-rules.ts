/*
 * Holds the hero's rules as pure functions: which works become slides, which artwork they use, and
 * how positions, dots and tags are counted.
 */
import { clamp, uniqueBy } from '@/core/base';
import type { FeaturedSlide } from '@/core/home';
import type { Poster } from '@/core/vod';

const MAX_SLIDES = 5;
const MAX_DOTS = 8;

export type HeroSlide = FeaturedSlide;

/** The given slides that have artwork, topped up from the pool, where backdrops go before posters. */
export function pickHeroSlides(slides: readonly HeroSlide[], pool: readonly Poster[]): HeroSlide[] {
  const featured = slides.filter(({ item }) => heroArtwork(item));
  // Works with a backdrop occur in both halves, and the first occurrence is kept, which puts them
  // ahead of those with just a poster.
  const extras = uniqueBy(
    [...pool.filter(({ backdropUrl }) => usable(backdropUrl)), ...pool.filter(heroArtwork)],
    ({ id }) => id,
  ).filter(({ id }) => !featured.some(({ item }) => item.id === id));
  return [...featured, ...extras.map((item) => ({ item, play: null }))].slice(0, MAX_SLIDES);
}

export function heroArtwork(item: Pick<Poster, 'backdropUrl' | 'posterUrl'>): string | null {
  return usable(item.backdropUrl) ?? usable(item.posterUrl);
}

/**
 * Adding `count` keeps a step back from going negative: of three slides, -1 from 0 gives (0 - 1 +
 * 3) % 3 = 2.
 */
export function nextSlide(index: number, count: number, step: number): number {
  return count < 2 ? 0 : (index + step + count) % count;
}

export function heroDotCount(count: number): number {
  return clamp(count, 0, MAX_DOTS);
}

export function tagsOf(eyebrow: string, max = 4): string[] {
  return eyebrow
    .split('·')
    .map((piece) => piece.trim())
    .filter(Boolean)
    .slice(0, max);
}

/**
 * Turns blank into null so that `??` can move on to the next address.
 */
function usable(address: string | null): string | null {
  return address?.trim() ? address : null;
}
