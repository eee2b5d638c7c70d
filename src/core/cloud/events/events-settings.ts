/*
 * Turns any stored or passed value into valid settings for nearby events. Both the whole record
 * and the device's position end up in `placeFrom`, so a place has a bounded name and a coarse
 * point whichever way it came in.
 */
import { isRecord } from '@/core/base';
import {
  coarsePoint,
  DEFAULT_EVENT_RADIUS_KM,
  type EventRadiusKm,
  isPoint,
  type Point,
  snapRadius,
} from './geography';

export const EVENTS_SETTINGS_KEY = 'events.settings';
const DEVICE_PLACE_NAME = 'Autour de moi';
const MAX_PLACE_TEXT_LENGTH = 80;

/** A coarse point. `sub` is the department, province or country shown with the name. */
export type EventPlace = Point & { name: string; sub: string };

export type NearbyEventsSettings = {
  place: EventPlace | null;
  /** The place comes from the device's position. */
  useDevice: boolean;
  radiusKm: EventRadiusKm;
};

export const EVENTS_SETTINGS_DEFAULT: NearbyEventsSettings = {
  place: null,
  useDevice: false,
  radiusKm: DEFAULT_EVENT_RADIUS_KM,
};

/**
 * Each field is repaired by itself: a broken place becomes null while a valid radius beside it is
 * kept.
 */
export function eventsSettingsFrom(value: unknown): NearbyEventsSettings {
  if (!isRecord(value)) return EVENTS_SETTINGS_DEFAULT;
  return {
    place: placeFrom(value.place),
    useDevice: value.useDevice === true,
    radiusKm: snapRadius(value.radiusKm),
  };
}

export function devicePlace(point: Point): EventPlace | null {
  // Goes through `placeFrom` for its range check, so a position that is no valid point gives null.
  return placeFrom({ name: DEVICE_PLACE_NAME, sub: 'Position approximative', ...coarsePoint(point) });
}

function placeFrom(value: unknown): EventPlace | null {
  if (!isRecord(value)) return null;
  const { name, sub } = value;
  // A place needs a name and a valid point; a missing `sub` merely becomes empty.
  if (typeof name !== 'string' || !isPoint(value)) return null;
  return {
    name: name.slice(0, MAX_PLACE_TEXT_LENGTH),
    sub: typeof sub === 'string' ? sub.slice(0, MAX_PLACE_TEXT_LENGTH) : '',
    ...coarsePoint(value),
  };
}
