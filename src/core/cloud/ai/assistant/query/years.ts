/*
 * Reads the periods named in a query and merges them into one range of years. The patterns run
 * from whole phrases down to bare years, and what one takes from the scan is gone for the next, so
 * the 1980 of "avant 1980" is not read again as a single year. Decade phrases are turned into
 * first and last years before the merge.
 */
import { wholeWords } from '@/core/base';
import type { Scan } from './scan';

const RECENT_YEARS = 5;
const OLD_UNTIL_YEAR = 1989;
/**
 * Two digits from 30 up belong to the 1900s and lower ones to the 2000s: "années 30" starts in
 * 1930, "années 20" in 2020.
 */
const FIRST_DECADE_OF_THE_1900S = 30;

/** Both bounds are inclusive. */
export type YearRange = { yearFrom: number | null; yearTo: number | null };

type Period = { from?: number; to?: number };

const YEAR = '((?:19|20)\\d\\d)';
const THE_YEAR = `(?:l an(?:nee)? )?${YEAR}`;
// The "s" of "80’s" stands alone once folded, but so does that of "s’il te plaît".
const PLURAL = '(?: ?s(?! il\\b))';
const DECADE = `\\d{2,4}${PLURAL}?\\b`;

const BETWEEN = wholeWords(`(?:entre|de|du) ${YEAR} (?:et|a|au) ${YEAR}`);
const BEFORE = wholeWords(`avant ${THE_YEAR}`);
const AFTER = wholeWords(`apres ${THE_YEAR}`);
const SINCE = wholeWords(`(?:depuis|a partir de) ${THE_YEAR}`);
const UNTIL = wholeWords(`jusqu (?:en|a) ${THE_YEAR}`);
/**
 * The captured text is compared word for word in periodOfDecades. "A partir" and "jusqu aux" stop
 * there because the "des" of "à partir des années 80" is matched by the article that follows.
 */
const BOUND = '(?:(avant|apres|depuis|a partir|jusqu aux) )?';
const DECADE_LIST = wholeWords(
  `${BOUND}(?:(?:debut|milieu|fin) )?(?:(?:des|les|de la) )?annees? ${DECADE}(?: (?:et|ou|a) (?:(?:les|annees?) )?${DECADE})*`,
);
/**
 * Without "années" the plural "s" is required, so a plain "80" is not a decade.
 */
const PLURAL_DECADE = wholeWords(`${BOUND}(?:les )?(?:19|20)?\\d0${PLURAL}`);
const RECENT = /(?<!\bpas (?:(?:trop|tres) )?)\brecente?s?\b/;
const OLD = /\b(?:vieux|vieille|ancien(?:ne)?s?|retro)(?= (?:film|serie|classique))/;
const SINGLE_YEAR = wholeWords(`(?:(sorti en|datant de|de|en|vers) )?${YEAR}`);

/** The range that spans every period the query mentions. */
export function readYears(scan: Scan, currentYear: number): YearRange {
  const periods: Period[] = [
    ...scan.takeAll(BETWEEN).map(([, from, to]) => ({ from: Number(from), to: Number(to) })),
    ...scan.takeAll(BEFORE).map(([, year]) => ({ to: Number(year) - 1 })),
    ...scan.takeAll(AFTER).map(([, year]) => ({ from: Number(year) + 1 })),
    ...scan.takeAll(SINCE).map(([, year]) => ({ from: Number(year) })),
    ...scan.takeAll(UNTIL).map(([, year]) => ({ to: Number(year) })),
    ...scan.takeAll(DECADE_LIST).map(periodOfDecades),
    ...scan.takeAll(PLURAL_DECADE).map(periodOfDecades),
    ...scan.takeAll(RECENT).map(() => ({ from: currentYear - RECENT_YEARS })),
    ...scan.takeAll(OLD).map(() => ({ to: OLD_UNTIL_YEAR })),
    ...readSingleYears(scan, currentYear),
  ];
  return periods.reduce<YearRange>(widen, { yearFrom: null, yearTo: null });
}

/** A year on its own ("1917") or far ahead ("Blade Runner 2049") is more likely a title. */
function readSingleYears(scan: Scan, currentYear: number): Period[] {
  // The matches are collected beforehand because the rejected ones stay in the line, for a title.
  // Their positions hold while others are taken, since take keeps the length of the line.
  return scan.findAll(SINGLE_YEAR).flatMap((match) => {
    const [, preposition, digits] = match;
    const year = Number(digits);
    if (year > currentYear + 1 || (!preposition && scan.tokenCount === 1)) return [];
    scan.take(match);
    return { from: year, to: year };
  });
}

function periodOfDecades([phrase, bound]: RegExpExecArray): Period {
  const starts = (phrase.match(/\d+/g) ?? []).map(decadeStart);
  // "Années 60 et 70" gives the starts 1960 and 1970, hence 1960 to 1979; with "avant" it gives up
  // to 1959. Both callers' patterns require digits, so the list is not empty.
  const from = Math.min(...starts);
  const to = Math.max(...starts) + 9;
  if (bound === 'avant') return { to: from - 1 };
  if (bound === 'apres') return { from: to + 1 };
  if (bound === 'jusqu aux') return { to };
  return bound ? { from } : { from, to };
}

function decadeStart(digits: string): number {
  const value = Number(digits);
  if (digits.length === 4) return value - (value % 10);
  return value + (value >= FIRST_DECADE_OF_THE_1900S ? 1900 : 2000);
}

function widen({ yearFrom, yearTo }: YearRange, { from, to }: Period): YearRange {
  // A bound that the period leaves open changes nothing. "1975 ou 1982" grows from 1975–1975 to
  // 1975–1982.
  return {
    yearFrom: from === undefined ? yearFrom : Math.min(yearFrom ?? from, from),
    yearTo: to === undefined ? yearTo : Math.max(yearTo ?? to, to),
  };
}
