/*
 * Reads limits on running time from a French query, in minutes. `readDurations` handles phrases
 * with numbers and "pas trop long"; its result then goes to `readShortAndLong`, which fills only
 * the sides still empty. A phrase is split into named groups, from which `minutesOf` gets the
 * amount and `boundOf` the side.
 */
import { wholeWords } from '@/core/base';
import type { Scan } from './scan';

/**
 * The first two values are themselves outside the range: "court" allows up to 89 minutes and
 * "long" starts at 131. The third is still allowed.
 */
const SHORT_BELOW_MIN = 90;
const LONG_ABOVE_MIN = 130;
const NOT_TOO_LONG_MAX_MIN = 110;

/** Both bounds are inclusive. */
export type DurationBounds = { maxDurationMin: number | null; minDurationMin: number | null };

/** A strict bound is kept as the inclusive one a minute inside it. */
type Bound = { side: keyof DurationBounds; shiftMin: number };

type PhraseParts = Partial<Record<'before' | 'hours' | 'fraction' | 'minutes' | 'after', string>>;

const AT_MOST: Bound = { side: 'maxDurationMin', shiftMin: 0 };
const AT_LEAST: Bound = { side: 'minDurationMin', shiftMin: 0 };
const LESS_THAN: Bound = { side: 'maxDurationMin', shiftMin: -1 };
const MORE_THAN: Bound = { side: 'minDurationMin', shiftMin: 1 };

const HOUR_WORDS = new Map(Object.entries({ un: 1, une: 1, deux: 2, trois: 3, quatre: 4 }));
const FRACTION_MINUTES = new Map(Object.entries({ demi: 30, demie: 30, quart: 15 }));

const LEAD = '\\b(?:(?:qui )?(?:dure|durant) )?(?:de )?';
const BEFORE =
  '(?:(?:en )?(?<before>(?:pas plus|moins|plus) de?|au (?:moins|maximum|plus)|minimum|maximum|jusqu a|environ|de?) )?';
const AFTER =
  '(?: (?<after>environ|a peu pres|(?:au|ou) (?:plus|moins)|(?:au )?(?:maximum|minimum)|maxi?|mini)\\b)?';
const MINUTE_UNIT = ' *(?:minutes?|mins?|mn)(?![a-z])';
/**
 * The unit must not run on into a word, or "2 hommes" would be two hours.
 */
const HOURS = `(?<hours>\\d{1,2}|${[...HOUR_WORDS.keys()].join('|')}) *(?:heures?|h)(?![a-z])`;
/**
 * The minutes must not be followed by a digit, or the year in "2h 1984" would give 19 minutes.
 */
const PAST_THE_HOUR = ' *(?:et (?<fraction>demie?|quart)(?![a-z])|(?<minutes>\\d{1,2})(?!\\d))';

const HOUR_PHRASE = new RegExp(`${LEAD}${BEFORE}${HOURS}(?:${PAST_THE_HOUR})?(?:${MINUTE_UNIT})?${AFTER}`);
const MINUTE_PHRASE = new RegExp(`${LEAD}${BEFORE}(?<minutes>\\d{1,3})${MINUTE_UNIT}${AFTER}`);
const NOT_TOO_LONG = wholeWords('pas trop long(?:ue)?s?');
const SHORT = wholeWords('courte?s?(?: metrages?)?');
// "Tout le long" and "au long de" are not about length.
const LONG = /(?<!\b(?:le|au) )\blong(?:ue)?s?\b/;

/** The first phrase that mentions a bound sets it; hours are read before minutes. */
export function readDurations(scan: Scan): DurationBounds {
  const bounds: DurationBounds = { maxDurationMin: null, minDurationMin: null };
  // The two sides are independent: "plus de 1h et moins de 2h" gives 61 to 119.
  for (const { groups = {} } of [...scan.takeAll(HOUR_PHRASE), ...scan.takeAll(MINUTE_PHRASE)]) {
    const { side, shiftMin } = boundOf(groups);
    bounds[side] ??= minutesOf(groups) + shiftMin;
  }
  if (scan.takeAll(NOT_TOO_LONG).length > 0) bounds.maxDurationMin ??= NOT_TOO_LONG_MAX_MIN;
  return bounds;
}

/** "Court" and "long" only set the bounds that no number has set. */
export function readShortAndLong(scan: Scan, stated: DurationBounds): DurationBounds {
  const bounds = { ...stated };
  if (scan.takeAll(SHORT).length > 0) bounds.maxDurationMin ??= SHORT_BELOW_MIN - 1;
  if (scan.takeAll(LONG).length > 0) bounds.minDurationMin ??= LONG_ABOVE_MIN + 1;
  return bounds;
}

/**
 * Groups that took no part are undefined and fall back to zero. "Deux heures et demie" gives 2 ×
 * 60 + 30 = 150.
 */
function minutesOf({ hours = '0', fraction = '', minutes = '0' }: PhraseParts): number {
  return (HOUR_WORDS.get(hours) ?? Number(hours)) * 60 + (FRACTION_MINUTES.get(fraction) ?? Number(minutes));
}

/**
 * What follows the number decides first: "2h ou moins" is a maximum, "2h au moins" a minimum. The
 * order matters for the words before it too: "au moins" contains "moins" and "pas plus" contains
 * "plus", so both must be tested before the strict bounds. A bare or approximate length, such as
 * "environ 2h", is a maximum.
 */
function boundOf({ before = '', after = '' }: PhraseParts): Bound {
  if (/max|au plus|ou moins/.test(after)) return AT_MOST;
  if (/mini|au moins|ou plus/.test(after)) return AT_LEAST;
  if (/au moins|minimum/.test(before)) return AT_LEAST;
  if (/pas plus|maximum|au plus|jusqu/.test(before)) return AT_MOST;
  if (before.includes('moins')) return LESS_THAN;
  return before.includes('plus') ? MORE_THAN : AT_MOST;
}
