/*
 * Holds the geometry for nearby events: rounding positions, measuring distances between them, and
 * checking or snapping untyped values. The functions are pure and share nothing but constants.
 */
import { isFiniteNumber } from '@/core/base';

export const EVENT_RADII_KM = [25, 50, 100] as const;
export const DEFAULT_EVENT_RADIUS_KM = 50;
const MAX_EVENT_RADIUS_KM = 100;
const EARTH_DIAMETER_KM = 12_742;
const RADIANS_PER_DEGREE = Math.PI / 180;

export type EventRadiusKm = (typeof EVENT_RADII_KM)[number];

/** In decimal degrees. */
export type Point = { lat: number; lng: number };

/** To a tenth of a degree, about ten kilometres: no finer position is ever stored or sent. */
export function coarse(degrees: number): number {
  // 48.8566 becomes 488.566, then 489.066 with the half added, is floored to 489 and gives 48.9.
  return Math.floor(degrees * 10 + 0.5) / 10;
}

export function coarsePoint({ lat, lng }: Point): Point {
  return { lat: coarse(lat), lng: coarse(lng) };
}

export function distanceKm(a: Point, b: Point): number {
  const latitudes = Math.cos(a.lat * RADIANS_PER_DEGREE) * Math.cos(b.lat * RADIANS_PER_DEGREE);
  const arc = haversine(b.lat - a.lat) + latitudes * haversine(b.lng - a.lng);
  // Rounding can push the root just above 1 for opposite points, where `asin` would return NaN.
  return EARTH_DIAMETER_KM * Math.asin(Math.min(1, Math.sqrt(arc)));
}

export function snapRadius(value: unknown): EventRadiusKm {
  if (!isFiniteNumber(value)) return DEFAULT_EVENT_RADIUS_KM;
  // The radii must stay in ascending order, as the first one large enough wins: 30 gives 50, and
  // 400 falls back to 100.
  return EVENT_RADII_KM.find((radius) => radius >= value) ?? MAX_EVENT_RADIUS_KM;
}

export function isPoint(value: { lat?: unknown; lng?: unknown }): value is Point {
  const { lat, lng } = value;
  return isFiniteNumber(lat) && isFiniteNumber(lng) && Math.abs(lat) <= 90 && Math.abs(lng) <= 180;
}

function haversine(degrees: number): number {
  return Math.sin((degrees * RADIANS_PER_DEGREE) / 2) ** 2;
}
