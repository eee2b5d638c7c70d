/*
 * Holds the wording of the events feature: titles, chips, icons, and the labels for dates,
 * distances, prices and places. The functions build on one another, so that a card, a page and a
 * summary describe the same value in the same words. Dates are worded relative to a time given by
 * the caller.
 */
import {
  capitalise,
  dayAndShortMonth,
  dayOf,
  localHour,
  twoDigits,
  weekdayAndDate,
  weekdayName,
} from '@/core/base';
import type { EventKind, NearbyEvents } from '@/core/cloud';
import { type IconName, plural } from '@/ui';

export const EVENTS_TITLE = 'Près de chez vous';

export const EVENTS_ATTRIBUTION =
  'Agendas publics OpenAgenda et « Que faire à Paris ? » (Ville de Paris), calendriers de Ligue 1, du Top 14, de la LNH, de la NBA, de la NFL, de la LCF, de la MLB et de la MLS, Wikidata pour le catch, Ticketmaster quand une clé est configurée. Ivro ne vend aucun billet : chaque page s’ouvre chez l’organisateur.';

export type EventChipId = EventKind | 'all';

/**
 * The kind "spectacle" has an icon and a label but no chip of its own.
 */
export const EVENT_CHIPS: readonly { id: EventChipId; label: string }[] = [
  { id: 'all', label: 'Tout' },
  { id: 'concert', label: 'Concerts' },
  { id: 'catch', label: 'Catch' },
  { id: 'humour', label: 'Humour' },
  { id: 'festival', label: 'Festivals' },
  { id: 'sport', label: 'Sport' },
];

/**
 * Typed as a full Record, like the labels below, so a new kind doesn't compile until it has an
 * icon and a name.
 */
export const KIND_ICONS: Record<EventKind, IconName> = {
  concert: 'audio',
  catch: 'swords',
  humour: 'laugh',
  festival: 'sparkles',
  sport: 'live',
  spectacle: 'mask',
};

const KIND_LABELS: Record<EventKind, string> = {
  concert: 'Concert',
  catch: 'Catch',
  humour: 'Humour',
  festival: 'Festival',
  sport: 'Sport',
  spectacle: 'Spectacle',
};

/**
 * Events that start today at this hour or later read "Ce soir", earlier ones "Aujourd’hui".
 */
const EVENING_HOUR = 18;

export function kindLabel(kind: EventKind): string {
  return KIND_LABELS[kind];
}

export function followedText(label: string): string {
  return `Vous suivez ${label}`;
}

/** "20 h", "9 h 05" */
export function clock(time: number): string {
  const minutes = new Date(time).getMinutes();
  return `${localHour(time)} h${minutes === 0 ? '' : ` ${twoDigits(minutes)}`}`;
}

export function eventDateLabel(start: number, now: number): string {
  return `${dayLabel(start, now)} · ${clock(start)}`;
}

/** "samedi 14 juin 2025" */
export function longDate(time: number): string {
  return `${weekdayAndDate(time)} ${new Date(time).getFullYear()}`;
}

/**
 * Rounded more coarsely as the distance grows: 4.9 reads "tout près", 12.4 gives 12 km and 47
 * gives 50 km.
 */
export function distanceLabel(km: number): string {
  if (km < 5) return 'tout près';
  return `à ${km < 20 ? Math.round(km) : Math.round(km / 10) * 10} km`;
}

/**
 * Unknown and free are different: undefined gives null, so callers can leave the price out, while
 * 0 gives "Gratuit". Whole prices have no decimals and others have two, with a comma: 25 gives
 * "dès 25 €" and 12.5 gives "dès 12,50 €".
 */
export function priceLabel(price: number | undefined): string | null {
  if (price === undefined) return null;
  if (price === 0) return 'Gratuit';
  return `dès ${Number.isInteger(price) ? price : price.toFixed(2).replace('.', ',')} €`;
}

export function radiusLabel(km: number): string {
  return `${km} km`;
}

export function areaLabel({ place, radiusKm }: NearbyEvents): string {
  return `${place.name} · ${radiusLabel(radiusKm)}`;
}

/**
 * Counts the whole ranked list, whatever chip is selected.
 */
export function eventsSummary(result: NearbyEvents): string {
  return `${areaLabel(result)} · ${plural(result.ranked.length, 'évènement', 'évènements')}`;
}

function dayLabel(start: number, now: number): string {
  // Counts calendar days, not spans of 24 hours: at 23 h, an event at 1 h the next morning is
  // already "Demain".
  const days = dayOf(start) - dayOf(now);
  if (days === 0) return localHour(start) >= EVENING_HOUR ? 'Ce soir' : 'Aujourd’hui';
  if (days === 1) return 'Demain';
  const weekday = capitalise(weekdayName(start));
  // A weekday stands alone from 2 to 6 days ahead. At 7 it would be today's own weekday, so the
  // date is added, as it is for an event that began on an earlier day: "Samedi" is cut to "Sam."
  // and followed by the day and month.
  return days > 0 && days < 7 ? weekday : `${weekday.slice(0, 3)}. ${dayAndShortMonth(start)}`;
}
