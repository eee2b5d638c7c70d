/*
 * Small readers that narrow unknown JSON values to the types the parsers need. Since a failed read
 * gives undefined, or an empty list, calls can be chained with `??` and `?.` without checking each
 * level.
 */
import { isFiniteNumber, isRecord } from '@/core/base';

// Each reader takes any value of a response; what isn't of the expected form counts as absent.

export type Fields = Record<string, unknown>;

/**
 * Tested before `Number`, which would turn a blank string into 0 and accept "0x10".
 */
const DECIMAL = /^[+-]?(?:\d+\.?\d*|\.\d+)(?:e[+-]?\d+)?$/i;
const HEX_COLOR = /^[0-9a-f]{6}$/i;
const HTTPS_URL = /^https:\/\/\S*$/i;
const ISO_DATE_TIME = /^(\d{4}-\d\d-\d\dT\d\d)(:\d\d)?(?::(\d\d)(?:[.,](\d+))?)?(?:Z|([+-]\d\d):?(\d\d)?)$/;

export function rec(value: unknown): Fields | undefined {
  return isRecord(value) ? value : undefined;
}

export function list(value: unknown): unknown[] {
  return Array.isArray(value) ? value : [];
}

export function records(value: unknown): Fields[] {
  return list(value).filter(isRecord);
}

/**
 * Blank text counts as absent, but other text is returned untrimmed.
 */
export function str(value: unknown): string | undefined {
  return typeof value === 'string' && value.trim() ? value : undefined;
}

export function num(value: unknown): number | undefined {
  const number = typeof value === 'string' && DECIMAL.test(value.trim()) ? Number(value) : value;
  return isFiniteNumber(number) ? number : undefined;
}

/**
 * Expects six digits without "#": "00417A" becomes "#00417a", while "#ffd500" is refused.
 */
export function hexColor(value: unknown): string | undefined {
  return typeof value === 'string' && HEX_COLOR.test(value) ? `#${value.toLowerCase()}` : undefined;
}

export function httpsUrl(value: unknown): string | undefined {
  return typeof value === 'string' && HTTPS_URL.test(value) ? value : undefined;
}

/** Script engines only agree on the full ISO form, and some make a date out of any text. */
export function instant(text: string | undefined): number | undefined {
  const parts = ISO_DATE_TIME.exec(text?.trim() ?? '');
  if (!parts) return undefined;
  const [, upToHour, minutes = ':00', seconds = '00', fraction = '', zoneHours = '+00', zoneMinutes = '00'] =
    parts;
  // Exactly three digits: "5" becomes "500" and "1234" becomes "123".
  const milliseconds = fraction.padEnd(3, '0').slice(0, 3);
  // "2026-03-14T12:15Z" is rebuilt as "2026-03-14T12:15:00.000+00:00". An impossible date parses
  // to NaN, which `num` turns into undefined.
  return num(Date.parse(`${upToHour}${minutes}:${seconds}.${milliseconds}${zoneHours}:${zoneMinutes}`));
}
