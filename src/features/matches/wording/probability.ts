/*
 * Prepares the odds bar of an upcoming match: `winProbability` turns the odds into shares, and
 * each share becomes a labelled segment, in the order home, draw, away.
 */
import { type LiveMatch, NARROW_NO_BREAK_SPACE, type Side } from '@/core/base';
import { winProbability } from '@/core/sports';

const ODDS_CAPTION = 'Cotes des bookmakers, indicatif';
export const RISK_NOTICE = 'Informations indicatives. Jouer comporte des risques.';

type ProbabilitySegment = { key: Side | 'draw'; label: string; percent: number; text: string };

export type ProbabilityBarData = { segments: ProbabilitySegment[]; caption: string; notice: string };

export function probabilityBar(match: LiveMatch, showPredictions: boolean): ProbabilityBarData | null {
  // Missing odds, or a falsy result from `winProbability`, end in null just like a match under
  // way. Odds of 2, 4 and 4 give 50, 25 and 25.
  const shares = showPredictions && match.status === 'upcoming' && match.odds && winProbability(match.odds);
  if (!shares) return null;
  // Without a draw share the bar has two segments; an undefined one would be printed as text.
  const segments = [
    segment('home', match.home.shortName, shares.home),
    ...(shares.draw === undefined ? [] : [segment('draw', 'Nul', shares.draw)]),
    segment('away', match.away.shortName, shares.away),
  ];
  return { segments, caption: ODDS_CAPTION, notice: RISK_NOTICE };
}

/** Whether a list of cards shows odds, and so needs the risk notice. */
export function hasOddsToShow(matches: readonly LiveMatch[]): boolean {
  return matches.some(({ status, odds }) => status === 'upcoming' && odds);
}

function segment(key: ProbabilitySegment['key'], label: string, percent: number): ProbabilitySegment {
  return { key, label, percent, text: `${label} ${percent}${NARROW_NO_BREAK_SPACE}%` };
}
