/*
 * Words a match for the screen and for screen readers. `statusView` picks the text and tone of its
 * state and `scoreView` its two scores; `a11yLabel` joins both results into one spoken line, so
 * what is heard agrees with what is shown. The caller passes `now`, and nothing here reads the
 * clock itself.
 */
import { type BySide, joinPresent, type LiveMatch, type MatchSide, type PeriodScore } from '@/core/base';
import { hasStarted } from '@/core/sports';
import { versus } from './labels';
import { startText, withoutTime } from './time-window';

export type MatchStatusView = {
  primary: string;
  secondary: string | null;
  tone: 'live' | 'done' | 'off' | 'soon';
};

export function statusView(match: LiveMatch, now: number): MatchStatusView {
  const { clock, note, period, startsAt } = match;
  switch (match.status) {
    case 'live':
      // A note displaces the period: with both "Interrompu" and "1re période", only the note is
      // kept.
      return { primary: clock ?? 'En cours', secondary: note ?? period ?? null, tone: 'live' };
    case 'halftime':
      return { primary: 'Mi-temps', secondary: null, tone: 'live' };
    case 'finished':
      return { primary: 'Terminé', secondary: note ?? null, tone: 'done' };
    case 'postponed':
      return { primary: note ?? 'Reporté', secondary: null, tone: 'off' };
    case 'upcoming': {
      // A start that has passed gets its own wording, since a countdown to it would be zero or
      // negative.
      const primary = startsAt <= now ? 'Coup d’envoi imminent' : withoutTime(startText(startsAt, now));
      return { primary, secondary: null, tone: 'soon' };
    }
  }
}

export function scoreView({ status, home, away }: LiveMatch): BySide<string> {
  // A score of 0 is shown as "0"; the dash stands for a match that hasn't started or a score that
  // isn't given.
  const textOf = ({ score }: MatchSide) => (hasStarted(status) && score !== undefined ? String(score) : '–');
  return { home: textOf(home), away: textOf(away) };
}

/** "6–4 · 6–7 (5–7)" */
export function setsLine({ periods }: LiveMatch): string | null {
  return periods?.length ? periods.map(periodText).join(' · ') : null;
}

export function a11yLabel(match: LiveMatch, now: number): string {
  const { primary, secondary } = statusView(match, now);
  const { home, away } = scoreView(match);
  const score = hasStarted(match.status) ? `${home} à ${away}` : null;
  return joinPresent([versus(match), match.leagueLabel, score, joinPresent([primary, secondary], ' ')], ', ');
}

function periodText({ home, away, tiebreak }: PeriodScore): string {
  // Compared with undefined because 0 is a real score: 7 and 0 give "(7–0)".
  const hasTiebreak = tiebreak?.home !== undefined && tiebreak.away !== undefined;
  return hasTiebreak ? `${home}–${away} (${tiebreak.home}–${tiebreak.away})` : `${home}–${away}`;
}
