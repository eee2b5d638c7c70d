/*
 * Turns a panel's untyped answer into programmes, skipping whatever lacks a title or a proper time
 * span. One text reader is made from all titles and descriptions before the loop, since a single
 * short text can't show whether the panel encodes them.
 */
import { isRecord } from '@/core/base';
import type { Program } from '@/core/store';
import { panelTextReader } from './panel-text';

/** The programmes of a panel's short guide, by start. Of two with the same start, the first stays. */
export function parseXtreamListings(answer: unknown, epgChannelId: string): Program[] {
  if (!isRecord(answer) || !Array.isArray(answer.epg_listings)) return [];
  const listings = answer.epg_listings.filter(isRecord);
  const readText = panelTextReader(listings.flatMap(({ title, description }) => [title, description]));

  const byStart = new Map<number, Program>();
  for (const listing of listings) {
    const start = readTime(listing.start_timestamp);
    const end = readTime(listing.stop_timestamp ?? listing.end_timestamp);
    const title = readText(listing.title);
    // A rejected listing doesn't occupy its start, so a later one with the same start can still be
    // taken.
    if (start === null || end === null || end <= start || !title || byStart.has(start)) continue;
    const description = readText(listing.description);
    byStart.set(start, { epgChannelId, start, end, title, description, category: null });
  }
  return [...byStart.values()].sort((a, b) => a.start - b.start);
}

function readTime(value: unknown): number | null {
  // Seconds become milliseconds: "1700003600" gives 1700003600000. Zero, negative and unreadable
  // times give null.
  const seconds = typeof value === 'string' ? Number.parseInt(value, 10) : value;
  return typeof seconds === 'number' && Number.isFinite(seconds) && seconds > 0 ? seconds * 1000 : null;
}
