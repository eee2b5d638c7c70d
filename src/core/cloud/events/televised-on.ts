/*
 * Matches an event with the rows of a TV guide by start time and by the words of both titles.
 * Short words and stop words don't count, and a title with no others matches nothing.
 */
import { fold, HOUR_MS } from '@/core/base';
import type { NearbyEvent } from './events-feed';

const MAX_START_GAP_MS = 6 * HOUR_MS;
const STOP_WORDS = new Set(['live', 'en', 'direct', 'de', 'la', 'le', 'les', 'the', 'a', 'paris']);

type GuideRow = { channel: { name: string }; program: { title: string; start: number } };

/** The names of the channels whose programme is this event. */
export function televisedOn(
  event: Pick<NearbyEvent, 'title' | 'startsAt'>,
  rows: readonly GuideRow[],
): string[] {
  const wanted = tellingWords(event.title);
  if (wanted.length === 0) return [];
  const airings = rows.filter(({ program }) => {
    const words = tellingWords(program.title);
    // A gap of exactly six hours still counts. The programme's title may hold further words, but
    // none of the event's may be missing.
    return (
      Math.abs(program.start - event.startsAt) <= MAX_START_GAP_MS &&
      wanted.every((word) => words.includes(word))
    );
  });
  // A channel that airs it twice is named once.
  return [...new Set(airings.map(({ channel }) => channel.name))];
}

function tellingWords(title: string): string[] {
  return fold(title)
    .split(' ')
    .filter((word) => word.length > 1 && !STOP_WORDS.has(word));
}
