import { wholeWords } from '@/core/base';
import type { Scan } from './scan';
import { GENRE_RULES, PHRASE_STOPWORDS } from './word-tables';

const SHORT_BELOW_MIN = 90;
const LONG_ABOVE_MIN = 130;
const NOT_TOO_LONG_MAX_MIN = 110;
const FIRST_TIME_OF_DAY = 6;

/** Both bounds are inclusive. */
export type DurationBounds = { maxDurationMin: number | null; minDurationMin: number | null };

/** A strict bound is kept as the inclusive one a minute inside it. */
type Bound = { side: keyof DurationBounds; shiftMin: number };

type PhraseParts = Partial<Record<'before' | 'hours' | 'fraction' | 'minutes' | 'after' | 'to', string>>;

const AT_MOST: Bound = { side: 'maxDurationMin', shiftMin: 0 };
const AT_LEAST: Bound = { side: 'minDurationMin', shiftMin: 0 };
const LESS_THAN: Bound = { side: 'maxDurationMin', shiftMin: -1 };
const MORE_THAN: Bound = { side: 'minDurationMin', shiftMin: 1 };

const HOUR_WORDS = new Map(Object.entries({ un: 1, une: 1, deux: 2, trois: 3, quatre: 4 }));
const FRACTION_MINUTES = new Map(
  Object.entries({
    demie: 30,
    demi: 30,
    quart: 15,
    vingt: 20,
    trente: 30,
    'quarante cinq': 45,
    quarante: 40,
  }),
);

const LEAD = '\\b(?:(?:qui )?(?:dure|durant) )?(?:de )?';
const BEFORE =
  '(?:(?:en )?(?<before>(?:pas plus|moins|plus) (?:de?|long(?:ue)?s? que?)|au (?:moins|maximum|plus)|entre|minimum|maximum|jusqu a|environ|de?) )?';
const AFTER =
  '(?: (?<after>environ|a peu pres|(?:au|ou) (?:plus|moins)|(?:au )?(?:maximum|minimum)|maxi?|mini)\\b)?';
const MINUTE_UNIT = ' *(?:minutes?|mins?|mn)(?![a-z])';
const HOUR_UNIT = ' *(?:heures?|h)(?![a-z])';
const HOUR_COUNT = `\\d{1,2}|${[...HOUR_WORDS.keys()].join('|')}`;
// "Entre 90 et 120 minutes" and "de une à deux heures" name their unit once.
const FIRST_HOURS = `(?<=\\b(?:entre|de) (?:\\d|[a-z]+))(?= (?:et|a) (?:${HOUR_COUNT})${HOUR_UNIT})`;
const FIRST_MINUTES = `(?<=\\b(?:entre|de) \\d+)(?= (?:et|a) \\d{1,3}${MINUTE_UNIT})`;
const HOURS = `(?<hours>${HOUR_COUNT})(?:${HOUR_UNIT}|${FIRST_HOURS})`;
const PAST_THE_HOUR = ` *(?:(?:et )?(?<fraction>${[...FRACTION_MINUTES.keys()].join('|')})(?![a-z])|(?<minutes>\\d{1,2})(?!\\d))`;

// "De 1h30 à 2h" is a range, "de 2h à 21h" a film and its time.
const TO = `(?:(?<to>(?= a (?:(?:[1-5]|[a-z]+)${HOUR_UNIT}|\\d{1,3}${MINUTE_UNIT})))|)`;

const HOUR_PHRASE = new RegExp(
  `${LEAD}${BEFORE}${HOURS}(?:${PAST_THE_HOUR})?(?:${MINUTE_UNIT})?${AFTER}${TO}`,
);
const MINUTE_PHRASE = new RegExp(
  `${LEAD}${BEFORE}(?<minutes>\\d{1,3})(?:${MINUTE_UNIT}|${FIRST_MINUTES})${AFTER}${TO}`,
);
const NOT_TOO_LONG = wholeWords('pas (?:(?:trop|tres) )?long(?:ue)?s?');
const SHORT = /(?<!\bpas (?:(?:trop|tres) )?)\bcourte?s?(?: metrages?)?\b/;
// "Tout le long" and "au long de" are not about length.
const LONG = /\b(?:((?:rien de )?trop |moins )|(?<!\b(?:le|au) ))long(?:ue)?s?\b/;

/** The first phrase that mentions a bound sets it; hours are read before minutes. */
export function readDurations(scan: Scan): DurationBounds {
  const bounds: DurationBounds = { maxDurationMin: null, minDurationMin: null };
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
  for (const match of scan.findAll(LONG).filter(isAboutLength)) {
    scan.take(match);
    const [, isRefused] = match;
    if (!isRefused) bounds.minDurationMin ??= LONG_ABOVE_MIN + 1;
    // "Plus de 2h, mais rien de trop long" still asks for two hours.
    else if ((bounds.minDurationMin ?? 0) < NOT_TOO_LONG_MAX_MIN)
      bounds.maxDurationMin ??= NOT_TOO_LONG_MAX_MIN;
  }
  return bounds;
}

/** "Un film long" and "un long thriller" are about length, "une longue journée" isn't. */
function isAboutLength({ 0: word, index, input }: RegExpExecArray): boolean {
  const rest = input.slice(index + word.length).trimStart();
  const [next = ''] = rest.split(' ');
  const isFreeText = next !== '' && !next.startsWith('#') && !PHRASE_STOPWORDS.has(next);
  return !isFreeText || GENRE_RULES.some(({ pattern }) => rest.search(pattern) === 0);
}

function minutesOf({ hours = '0', fraction = '', minutes = '0' }: PhraseParts): number {
  return (HOUR_WORDS.get(hours) ?? Number(hours)) * 60 + (FRACTION_MINUTES.get(fraction) ?? Number(minutes));
}

function boundOf({ before = '', hours = '', after = '', to }: PhraseParts): Bound {
  if (/max|au plus|ou moins/.test(after)) return AT_MOST;
  if (/mini|au moins|ou plus/.test(after)) return AT_LEAST;
  if (/au moins|minimum/.test(before)) return AT_LEAST;
  if (/pas plus|maximum|au plus|jusqu/.test(before)) return AT_MOST;
  if (before.includes('moins')) return LESS_THAN;
  if (before.includes('plus')) return MORE_THAN;
  const opensRange = before === 'entre' || to !== undefined;
  // "Entre 20h et 22h" is a time of day, which no film is as long as.
  return opensRange && !(Number(hours) >= FIRST_TIME_OF_DAY) ? AT_LEAST : AT_MOST;
}
