import { type RankedEvent, timeline } from '@/core/cloud';
import type { EventChipId } from './event-copy';

export type EventGroup = { title: string; items: RankedEvent[] };

/** The chip's events: the followed ones first, and never again under their date. */
export function eventGroups(ranked: readonly RankedEvent[], chip: EventChipId, now: number): EventGroup[] {
  const shown = ranked.filter(({ event }) => chip === 'all' || event.kind === chip);
  const followed = shown.filter((item) => item.followed);
  const others = shown.filter((item) => !item.followed);
  return [
    ...(followed.length > 0 ? [{ title: 'Vos envies', items: followed }] : []),
    ...timeline(others, now),
  ];
}
