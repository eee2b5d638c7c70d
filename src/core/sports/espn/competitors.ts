/*
 * Turns the raw competitors of one competition into the parts of a match: named sides, period
 * scores, sets won, recent form and red cards. `competitorsOf` has to succeed first, since the
 * other readers work on the home and away pair it returns, and `setsWon` counts over the periods
 * that `periodsOf` has read. What is absent is returned as undefined or left out of the object, so
 * callers can spread the results without creating empty fields.
 */
import type { BySide, FormResult, MatchSide, PeriodScore, Side, Sport } from '@/core/base';
import { type Fields, hexColor, httpsUrl, list, num, rec, records, str } from './json-readers';

export type Competitors = BySide<Fields>;

/**
 * A tie, "T", counts as a draw. Letters outside this map are dropped by `formOf`.
 */
const FORM_LETTERS = new Map<string, FormResult>([
  ['W', 'W'],
  ['D', 'D'],
  ['T', 'D'],
  ['L', 'L'],
]);

/**
 * Sides are found by their `homeAway` mark, not by position, as the away side may be listed first.
 * Both are needed.
 */
export function competitorsOf(competition: Fields): Competitors | undefined {
  const all = records(competition.competitors);
  const home = all.find(({ homeAway }) => homeAway === 'home');
  const away = all.find(({ homeAway }) => homeAway === 'away');
  return home && away && { home, away };
}

/**
 * A side without a name is no side, which makes the caller drop the match. A score of 0 is kept,
 * because only undefined counts as no score.
 */
export function sideOf(competitor: Fields, sport: Sport, score: number | undefined): MatchSide | undefined {
  const who = rec(competitor.team) ?? rec(competitor.athlete) ?? {};
  const name = str(who.displayName) ?? str(who.name) ?? str(who.fullName);
  if (!name) return undefined;
  const abbreviation = str(who.abbreviation);
  const picture = httpsUrl(who.logo) ?? httpsUrl(rec(who.flag)?.href);
  // In rugby, "USA" is Perpignan, and gets the flag of the United States.
  const crest = sport === 'rugby' && picture?.includes('/countries/') ? undefined : picture;
  const color = hexColor(who.color);
  const altColor = hexColor(who.alternateColor);
  return {
    name,
    shortName: str(who.shortDisplayName) ?? str(who.shortName) ?? name,
    ...(abbreviation && { abbreviation }),
    ...(crest && { crest }),
    ...(color && { color }),
    ...(altColor && { altColor }),
    ...(score !== undefined && { score }),
  };
}

/** Stops at the first period that lacks a score on either side. */
export function periodsOf(competitors: Competitors): PeriodScore[] {
  const awayLines = list(competitors.away.linescores);
  const periods: PeriodScore[] = [];
  for (const [index, line] of list(competitors.home.linescores).entries()) {
    const period = periodOf({ home: rec(line) ?? {}, away: rec(awayLines[index]) ?? {} });
    if (!period) break;
    periods.push(period);
  }
  return periods;
}

/**
 * While the match runs, the last set is still in play and counts for nobody: 6-4, 6-7, 3-1 gives
 * 1-1. Once it is finished, the last set counts too.
 */
export function setsWon(sets: readonly PeriodScore[], isFinished: boolean): BySide<number> {
  const played = isFinished ? sets : sets.slice(0, -1);
  return {
    home: played.filter(({ home, away }) => home > away).length,
    away: played.filter(({ home, away }) => away > home).length,
  };
}

/**
 * Form is given for both sides or not at all; "wl?" reads as W, L.
 */
export function formOf(competitors: Competitors): BySide<FormResult[]> | undefined {
  const results = (side: Side) =>
    [...(str(competitors[side].form) ?? '').toUpperCase()].flatMap(
      (letter) => FORM_LETTERS.get(letter) ?? [],
    );
  const form = { home: results('home'), away: results('away') };
  return form.home.length > 0 && form.away.length > 0 ? form : undefined;
}

export function redCardsOf(details: unknown, competitors: Competitors): BySide<number> | undefined {
  // Only a literal `true` counts, and a card without a team id is dropped here, so a competitor
  // without an id can't match one below.
  const carded = records(details).flatMap((detail) => (detail.redCard === true && teamIdOf(detail)) || []);
  const count = (side: Side) => carded.filter((id) => id === teamIdOf(competitors[side])).length;
  const cards = { home: count('home'), away: count('away') };
  return cards.home + cards.away > 0 ? cards : undefined;
}

function periodOf(lines: BySide<Fields>): PeriodScore | undefined {
  const home = num(lines.home.value);
  const away = num(lines.away.value);
  if (home === undefined || away === undefined) return undefined;
  const homeTiebreak = num(lines.home.tiebreak);
  const awayTiebreak = num(lines.away.tiebreak);
  // A tiebreak may be known for one side only; the object then holds just that side.
  if (homeTiebreak === undefined && awayTiebreak === undefined) return { home, away };
  const tiebreak = {
    ...(homeTiebreak !== undefined && { home: homeTiebreak }),
    ...(awayTiebreak !== undefined && { away: awayTiebreak }),
  };
  return { home, away, tiebreak };
}

function teamIdOf({ team }: Fields): string | undefined {
  return str(rec(team)?.id);
}
