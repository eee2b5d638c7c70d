/*
 * Picks what a screen shows from a news feed: headlines for the home page and lines for the
 * player's ticker. Both functions return new lists cut to a size limit and leave the feed's own
 * arrays as they are.
 */
import { HOUR_MS } from '@/core/base';
import type { NewsFeed, NewsStory } from './news-feed';

export const HOME_HEADLINES = 5;
const MAX_FLASH_ITEMS = 3;
const FLASH_STORY_AGE_MS = 2 * HOUR_MS;

/** One line of the player's ticker. */
export type FlashItem = { key: string; text: string; url: string; severe: boolean };

/** Breaking stories first, otherwise in the feed's order. */
export function headlinesOf(stories: readonly NewsStory[], count = HOME_HEADLINES): NewsStory[] {
  // Sorting a copy keeps the caller's list intact, and the stable sort keeps the feed's order
  // among equals: with stories 1 to 7 where 3 and 7 are breaking, the first five are 3, 7, 1, 2,
  // 4.
  return [...stories].sort((a, b) => Number(b.breaking) - Number(a.breaking)).slice(0, count);
}

export function flashOf({ stories, alerts }: NewsFeed, now: number): FlashItem[] {
  const ofStories = stories
    .filter(({ breaking, updatedAt }) => breaking && now - updatedAt <= FLASH_STORY_AGE_MS)
    .map(({ key, title, url }) => ({ key, text: title, url, severe: false }));
  const ofAlerts = alerts
    .filter(({ breaking }) => breaking)
    .map(({ id, title, place, url, level }) => ({
      key: id,
      text: place ? `${title} · ${place}` : title,
      url,
      severe: level === 'red',
    }));
  return [...ofStories, ...ofAlerts].slice(0, MAX_FLASH_ITEMS);
}
