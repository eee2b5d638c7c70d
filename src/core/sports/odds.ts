/*
 * Converts American betting lines to decimal odds, and those to chances in whole percent.
 * oddsFromAmerican reads the lines through americanToDecimal and gives up on the whole set when
 * one it needs can't be read. winProbability then works on the decimal prices, with or without a
 * draw.
 */
import { type Odds, sumBy } from '@/core/base';

type AmericanLine = number | string | null | undefined;

export type AmericanLines = { home: AmericanLine; away: AmericanLine; draw?: AmericanLine };

/** Whole percentages that add up to 100. */
export type WinProbability = { home: number; draw?: number; away: number };

const EVEN_WORDS = new Set(['EVEN', 'EVENS', 'PK', 'PICK']);
const EVEN_ODDS = 2;
const LINE = /^[+-]?\d+(?:\.\d+)?$/;

export function americanToDecimal(value: AmericanLine): number | null {
  if (value === null || value === undefined) return null;
  if (typeof value === 'string') {
    // LINE only knows the plain hyphen, so a typographic minus is replaced first. The number then
    // goes through this function again for the range check.
    const line = value.trim().toUpperCase().replace('−', '-');
    if (EVEN_WORDS.has(line)) return EVEN_ODDS;
    return LINE.test(line) ? americanToDecimal(Number(line)) : null;
  }
  if (!Number.isFinite(value) || Math.abs(value) < 100) return null;
  // A positive line is the gain on a stake of 100: 150 gives 2.5. A negative one is the stake that
  // gains 100: -200 gives 1.5.
  return value > 0 ? 1 + value / 100 : 1 + 100 / -value;
}

export function oddsFromAmerican(lines: AmericanLines, source: string, updatedAt: number): Odds | undefined {
  const homeWin = americanToDecimal(lines.home);
  const awayWin = americanToDecimal(lines.away);
  if (homeWin === null || awayWin === null) return undefined;
  const odds = { homeWin, awayWin, source, updatedAt };
  // No draw line means a contest with two outcomes. One that is there but unreadable voids the
  // odds, since sharing 100 between the other two would overstate both.
  if (lines.draw === null || lines.draw === undefined) return odds;
  const draw = americanToDecimal(lines.draw);
  return draw === null ? undefined : { ...odds, draw };
}

export function winProbability({ homeWin, draw, awayWin }: Odds): WinProbability | undefined {
  const prices = draw === undefined ? [homeWin, awayWin] : [homeWin, draw, awayWin];
  if (!prices.every((price) => Number.isFinite(price) && price > 1)) return undefined;
  const implied = prices.map((price) => 1 / price);
  // The inverse prices rarely add up to 1, so they are divided by their sum.
  const total = sumBy(implied, (share) => share);
  const [home = 0, second = 0, third] = roundToHundred(implied.map((share) => (share / total) * 100));
  return third === undefined ? { home, away: second } : { home, draw: second, away: third };
}

/** The largest-remainder method. */
function roundToHundred(shares: readonly number[]): number[] {
  // Shares of 37.83, 29.56 and 32.61 have floors that add up to 98. The two missing points go to
  // the largest remainders, .83 and .61, which gives 38, 29 and 33. On a tie the earlier share
  // wins, as the sort is stable.
  const floors = shares.map(Math.floor);
  const roundedUp = shares
    .map((share, position) => ({ position, remainder: share - Math.floor(share) }))
    .sort((a, b) => b.remainder - a.remainder)
    .slice(0, Math.max(0, 100 - sumBy(shares, Math.floor)))
    .map(({ position }) => position);
  return floors.map((floor, position) => (roundedUp.includes(position) ? floor + 1 : floor));
}
