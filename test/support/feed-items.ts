/*
 * Builds feed items that are complete from just a key or an id, so a test states only the fields
 * it cares about. Overrides are spread last and win over the defaults.
 */
import type { Deal, NearbyEvent, NewsFeed, NewsStory, WorldAlert } from '@/core/cloud';

const url = 'https://journal.example/a';
/**
 * One object shared by all the stories, so a test should replace it through the overrides rather
 * than change it.
 */
const source = { id: 'journal', name: 'Journal', url };

export function story(key: string, more: Partial<NewsStory> = {}): NewsStory {
  const texts = { key, title: `Titre ${key}`, summary: '', url, sources: [source] };
  // All stories carry the same time by default; a test of order or age has to set its own.
  return { ...texts, topics: ['une'], at: 1, updatedAt: 1, breaking: false, translated: false, ...more };
}

export function worldAlert(id: string, more: Partial<WorldAlert> = {}): WorldAlert {
  const texts = { id, title: 'Séisme', place: 'Tonga', url };
  return {
    ...texts,
    kind: 'earthquake',
    magnitude: 7,
    level: 'red',
    at: 1,
    source: 'USGS',
    breaking: true,
    ...more,
  };
}

export function newsFeed(stories: NewsStory[], alerts: WorldAlert[] = []): NewsFeed {
  // Both arrays go in as they are, not copied, so later changes to them show in the feed.
  return { generatedAt: 1, fetchedAt: 1, stories, social: [], alerts, stale: false };
}

export function deal(key: string, more: Partial<Deal> = {}): Deal {
  const figures = { price: null, oldPrice: null, discountPct: null, heat: 150, at: 1 };
  return {
    key,
    title: 'Écran 4K OLED',
    url,
    image: null,
    merchant: null,
    source: { id: 'f', name: 'F' },
    ...figures,
    ...more,
  };
}

export function nearbyEvent(id: string, more: Partial<NearbyEvent> = {}): NearbyEvent {
  const venue = { name: 'Zénith', city: 'Paris', lat: 48.9, lng: 2.3 };
  return {
    id,
    kind: 'concert',
    title: id,
    performers: [],
    venue,
    startsAt: 1,
    url,
    major: false,
    source: '',
    ...more,
  };
}
