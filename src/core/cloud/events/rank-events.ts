import { DAY_MS, fold } from '@/core/base';
import type { Interest } from '@/core/store';
import type { NearbyEvent } from './events-feed';
import { distanceKm, type Point } from './geography';

const HOME_PICKS = 6;
const MAJOR_HORIZON_MS = 60 * DAY_MS;

/** `followed` is the label of the interest that the event matches. */
export type RankedEvent = { event: NearbyEvent; distanceKm: number; followed: string | null };

type Followed = Pick<Interest, 'kind' | 'label' | 'terms' | 'adult'>;

/** The events within the radius: followed ones first, then by start. */
export function rankEvents(
  events: readonly NearbyEvent[],
  { origin, radiusKm, interests }: { origin: Point; radiusKm: number; interests: readonly Followed[] },
): RankedEvent[] {
  const labelOf = labelFinder(interests);
  return events
    .map((event) => ({ event, distanceKm: distanceKm(origin, event.venue), followed: labelOf(event) }))
    .filter((ranked) => ranked.distanceKm <= radiusKm)
    .sort(
      (a, b) =>
        Number(a.followed === null) - Number(b.followed === null) || a.event.startsAt - b.event.startsAt,
    );
}

export function followedLabel(event: NearbyEvent, interests: readonly Followed[]): string | null {
  return labelFinder(interests)(event);
}

/** What is to come: followed events, then the major ones of the next two months, then the rest. */
export function homePicks(ranked: readonly RankedEvent[], now: number, count = HOME_PICKS): RankedEvent[] {
  function groupOf({ event, followed }: RankedEvent): number {
    if (followed !== null) return 0;
    return event.major && event.startsAt - now <= MAJOR_HORIZON_MS ? 1 : 2;
  }
  return ranked
    .filter(({ event }) => event.startsAt >= now)
    .sort((a, b) => groupOf(a) - groupOf(b))
    .slice(0, count);
}

function labelFinder(interests: readonly Followed[]): (event: NearbyEvent) => string | null {
  const needles = interests
    .filter(({ adult, kind }) => !adult && kind !== 'genre')
    .flatMap(({ kind, label, terms }) =>
      [label, ...terms].map((term) => ({ kind, label, words: fold(term) })),
    )
    .filter(({ words }) => words.length > 1);
  return ({ kind: eventKind, performers, title }) => {
    const haystack = ` ${fold([...performers, title].join(' | '))} `;
    // Many clubs go by their town's name: a concert "à Paris" is nothing to a fan of PSG.
    const canName = (kind: Followed['kind']) => kind !== 'team' || eventKind === 'sport';
    return needles.find(({ kind, words }) => canName(kind) && haystack.includes(` ${words} `))?.label ?? null;
  };
}
