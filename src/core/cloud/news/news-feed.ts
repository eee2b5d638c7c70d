/*
 * Defines the news types and turns a decoded JSON document into a NewsFeed. The document is
 * refused as a whole only when its outline is wrong; after that each story, post and alert goes
 * through its own reader, which returns null to drop that entry alone. Within an entry, required
 * fields decide whether it survives, while optional ones fall back to null, zero or absence. The
 * story reader is split so that its common part can be used for other kinds of story.
 */
import { isRecord, oneOf, readEntries } from '@/core/base';
import {
  MAX_NAME_LENGTH,
  MAX_TEXT_LENGTH,
  MAX_TITLE_LENGTH,
  positiveNumber,
  safeLink,
  textWithin,
} from '@/core/cloud/feeds/feed-fields';
import type { Feed } from '@/core/cloud/feeds/worker-reader';

const MAX_STORIES = 120;
const MAX_POSTS = 60;
const MAX_ALERTS = 40;

/**
 * These lists serve twice: the types are derived from them, and the readers check incoming values
 * against them, so a new value has to be added only here.
 */
const TOPICS = ['une', 'monde', 'sport'] as const;
const NETWORKS = ['bluesky', 'mastodon'] as const;
const ALERT_KINDS = ['earthquake', 'cyclone', 'flood', 'volcano', 'drought', 'wildfire', 'tsunami'] as const;
const ALERT_LEVELS = ['red', 'orange', 'yellow', 'green'] as const;
const ALERT_SOURCES = ['USGS', 'GDACS'] as const;

type NewsTopic = (typeof TOPICS)[number];

type StorySource = { id: string; name: string; url: string };

/** What news and tech stories have in common. */
export type Story = {
  key: string;
  title: string;
  summary: string;
  url: string;
  /** At least one. */
  sources: StorySource[];
  at: number;
  /** Translated into French by the service. */
  translated: boolean;
};

export type NewsStory = Story & { topics: NewsTopic[]; updatedAt: number; breaking: boolean; image?: string };

export type SocialPost = {
  network: (typeof NETWORKS)[number];
  id: string;
  handle: string;
  name: string;
  text: string;
  url: string;
  at: number;
  /** Reactions on Bluesky; on Mastodon, the accounts that shared the link today. */
  engagement: number;
};

export type WorldAlert = {
  id: string;
  kind: (typeof ALERT_KINDS)[number];
  title: string;
  place: string;
  /**
   * Null when the service gives no number.
   */
  magnitude: number | null;
  level: (typeof ALERT_LEVELS)[number] | null;
  at: number;
  url: string;
  source: (typeof ALERT_SOURCES)[number];
  breaking: boolean;
};

export type NewsFeed = Feed & {
  generatedAt: number;
  stories: NewsStory[];
  social: SocialPost[];
  alerts: WorldAlert[];
};

/**
 * The time of fetching comes from the caller, as the document itself only says when it was
 * generated.
 */
export function parseNewsPayload(value: unknown, fetchedAt: number): NewsFeed | null {
  // Only the stories list is required. A document without posts or alerts still gives a feed.
  if (!isRecord(value) || !Array.isArray(value.stories)) return null;
  const generatedAt = positiveNumber(value.generatedAt);
  if (!generatedAt) return null;
  // The limits count entries as they arrive, including those that are then dropped: 119 invalid
  // stories leave room for one more.
  return {
    generatedAt,
    fetchedAt,
    stories: readEntries(value.stories, readNewsStory, MAX_STORIES),
    social: readEntries(value.social, readPost, MAX_POSTS),
    alerts: readEntries(value.alerts, readAlert, MAX_ALERTS),
    stale: false,
  };
}

/**
 * Returns null as soon as one required field is unusable, so callers never get a partly filled
 * story.
 */
export function readStory(entry: Record<string, unknown>): Story | null {
  const key = textWithin(entry.key, MAX_NAME_LENGTH);
  const title = textWithin(entry.title, MAX_TITLE_LENGTH);
  const summary = textWithin(entry.summary, MAX_TEXT_LENGTH);
  const url = safeLink(entry.url);
  // Invalid sources are left out one by one; the story is refused only if none remains.
  const sources = readEntries(entry.sources, readSource);
  const at = positiveNumber(entry.at);
  // The summary is compared with null because an empty one is acceptable, whereas an empty key or
  // title is not.
  if (!key || !title || summary === null || !url || sources.length === 0 || !at) return null;
  // Only a real true counts, so a loose value such as 1 reads as false.
  return { key, title, summary, url, sources, at, translated: entry.translated === true };
}

function readSource(entry: Record<string, unknown>): StorySource | null {
  const id = textWithin(entry.id, MAX_NAME_LENGTH);
  const name = textWithin(entry.name, MAX_NAME_LENGTH);
  const url = safeLink(entry.url);
  return id && name && url ? { id, name, url } : null;
}

function readNewsStory(entry: Record<string, unknown>): NewsStory | null {
  const story = readStory(entry);
  const updatedAt = positiveNumber(entry.updatedAt);
  if (!story || !updatedAt || !Array.isArray(entry.topics)) return null;
  // An unknown topic maps to an empty array, which flatMap removes: ['une', 'people'] becomes
  // ['une']. The story stays even if no topic is left.
  const topics = entry.topics.flatMap((topic) => oneOf(topic, TOPICS) ?? []);
  const image = safeLink(entry.image);
  // Without a valid link the spread adds nothing, so the image property is absent rather than
  // null.
  return { ...story, topics, updatedAt, breaking: entry.breaking === true, ...(image && { image }) };
}

function readPost(entry: Record<string, unknown>): SocialPost | null {
  const network = oneOf(entry.network, NETWORKS);
  const id = textWithin(entry.id, MAX_TEXT_LENGTH);
  const handle = textWithin(entry.handle, MAX_NAME_LENGTH);
  const name = textWithin(entry.name, MAX_NAME_LENGTH);
  const text = textWithin(entry.text, MAX_TEXT_LENGTH);
  const url = safeLink(entry.url);
  const at = positiveNumber(entry.at);
  if (!network || !id || !handle || !name || !text || !url || !at) return null;
  // A missing or negative count becomes 0 instead of costing the post: -3 reads as 0.
  return { network, id, handle, name, text, url, at, engagement: positiveNumber(entry.engagement) ?? 0 };
}

function readAlert(entry: Record<string, unknown>): WorldAlert | null {
  const id = textWithin(entry.id, MAX_NAME_LENGTH);
  const kind = oneOf(entry.kind, ALERT_KINDS);
  const title = textWithin(entry.title, MAX_TITLE_LENGTH);
  const place = textWithin(entry.place, MAX_TEXT_LENGTH);
  const at = positiveNumber(entry.at);
  const url = safeLink(entry.url);
  const source = oneOf(entry.source, ALERT_SOURCES);
  // An empty place passes, as the texts built from an alert can do without it. An unknown kind or
  // source drops the alert.
  if (!id || !kind || !title || place === null || !at || !url || !source) return null;
  // A magnitude sent as text, such as '7', becomes null; it isn't converted.
  const magnitude = typeof entry.magnitude === 'number' ? entry.magnitude : null;
  // An unknown level gives null and keeps the alert, which is then not treated as red.
  const level = oneOf(entry.level, ALERT_LEVELS);
  return { id, kind, title, place, magnitude, level, at, url, source, breaking: entry.breaking === true };
}
