/*
 * Turns the untrusted JSON of the events endpoint into typed events. parseEventsPayload checks the
 * envelope and hands the entries to readEvent, which refuses an entry lacking a required field but
 * only leaves out an optional one that is wrong. One bad entry therefore costs itself and not the
 * feed.
 */
import { isFiniteNumber, isRecord, oneOf, readEntries, textsOf } from '@/core/base';
import { safeLink } from '@/core/cloud/feeds/feed-fields';
import type { Feed } from '@/core/cloud/feeds/worker-reader';
import { isMatchId } from '@/core/sports';
import type { Point } from './geography';

/**
 * The type is derived from this list, and an event of a kind outside it is refused.
 */
const EVENT_KINDS = ['concert', 'catch', 'humour', 'festival', 'sport', 'spectacle'] as const;

const MAX_EVENTS = 300;
const MAX_PERFORMERS = 6;
const MAX_LENGTH = { id: 120, title: 200, performer: 80, venue: 120, city: 80, source: 40, matchId: 80 };
// Engines agree on ISO dates only. A time without an offset is local.
const ISO_DATE_TIME = /^\d{4}-\d\d-\d\dT\d\d:\d\d/;

export type EventKind = (typeof EVENT_KINDS)[number];

export type Venue = Point & { name: string; city: string };

export type NearbyEvent = {
  id: string;
  kind: EventKind;
  title: string;
  performers: string[];
  venue: Venue;
  startsAt: number;
  url: string;
  image?: string;
  priceFrom?: number;
  major: boolean;
  source: string;
  matchId?: string;
};

export type EventsFeed = Feed & { events: NearbyEvent[]; radiusKm: number; generatedAt: number };

export function parseEventsPayload(json: unknown, fetchedAt: number): EventsFeed | null {
  // Null marks the answer as unusable, which EventsClient handles as a failed read. An empty array
  // is a valid feed without events.
  if (!isRecord(json) || !Array.isArray(json.events)) return null;
  return {
    events: readEntries(json.events, readEvent, MAX_EVENTS),
    radiusKm: isFiniteNumber(json.radiusKm) ? json.radiusKm : 0,
    generatedAt: isFiniteNumber(json.generatedAt) ? json.generatedAt : fetchedAt,
    fetchedAt,
    stale: false,
  };
}

/** "Zénith, Paris" */
export function venueText({ name, city }: Venue): string {
  return city ? `${name}, ${city}` : name;
}

function readEvent(entry: Record<string, unknown>): NearbyEvent | null {
  const id = cutText(entry.id, MAX_LENGTH.id);
  const kind = oneOf(entry.kind, EVENT_KINDS);
  const title = cutText(entry.title, MAX_LENGTH.title);
  const venue = readVenue(entry.venue);
  const startsAt = readTime(entry.startsAt);
  const url = safeLink(entry.url);
  // A missing text arrives here as an empty string. The time is compared with null because 0 is a
  // valid time.
  if (!id || !kind || !title || !venue || startsAt === null || !url) return null;
  // Blank names go before the limit is applied: from a blank, a number and seven names, the first
  // six names remain.
  const performers = textsOf(entry.performers)
    .flatMap((name) => cutText(name, MAX_LENGTH.performer) || [])
    .slice(0, MAX_PERFORMERS);
  const image = safeLink(entry.image);
  const matchId = cutText(entry.matchId, MAX_LENGTH.matchId);
  // A price of 0 is kept. A negative or non-numeric one is left out.
  const { priceFrom } = entry;
  return {
    id,
    kind,
    title,
    performers,
    venue,
    startsAt,
    url,
    ...(image && { image }),
    ...(isFiniteNumber(priceFrom) && priceFrom >= 0 && { priceFrom }),
    major: entry.major === true,
    source: cutText(entry.source, MAX_LENGTH.source),
    ...(isMatchId(matchId) && { matchId }),
  };
}

function readVenue(value: unknown): Venue | null {
  if (!isRecord(value)) return null;
  const { lat, lng } = value;
  const name = cutText(value.name, MAX_LENGTH.venue);
  if (!name || !isFiniteNumber(lat) || !isFiniteNumber(lng)) return null;
  return { name, city: cutText(value.city, MAX_LENGTH.city), lat, lng };
}

/**
 * The pattern refuses texts such as "Salle 12", which some engines may parse as a date. The finite
 * check refuses what has the right shape but no such month, as in 2026-13-01.
 */
function readTime(value: unknown): number | null {
  const text = typeof value === 'string' ? value.trim() : '';
  const time = Date.parse(text);
  return ISO_DATE_TIME.test(text) && Number.isFinite(time) ? time : null;
}

/** In this feed a long text is cut, not refused. Empty when there is none. */
function cutText(value: unknown, maxLength: number): string {
  return typeof value === 'string' ? value.trim().slice(0, maxLength) : '';
}
