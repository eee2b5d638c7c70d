/*
 * Turns the figures of a match into rows ready to draw, one for each statistic and in the order
 * received. statBars is the way in: it joins a French label, a text for both sides, the home
 * side's share of the bar and the side that is ahead. A row depends on its own statistic alone.
 */
import { clamp, type Side } from '@/core/base';
import type { MatchStat } from './match-detail';

export type StatBar = {
  key: string;
  label: string;
  homeText: string;
  awayText: string;
  /** The home side's part of the bar, from 0 to 1. */
  homeShare: number;
  leader: Side | null;
};

const POSSESSION = 'possessionPct';

const STAT_LABELS = new Map([
  [POSSESSION, 'Possession'],
  ['totalShots', 'Tirs'],
  ['shotsOnTarget', 'Tirs cadrés'],
  ['wonCorners', 'Corners'],
  ['foulsCommitted', 'Fautes'],
  ['offsides', 'Hors-jeu'],
  ['saves', 'Arrêts'],
  ['totalPasses', 'Passes'],
  ['yellowCards', 'Cartons jaunes'],
  ['redCards', 'Cartons rouges'],
  ['shotsTotal', 'Tirs'],
  ['hits', 'Mises en échec'],
  ['blockedShots', 'Tirs bloqués'],
  ['takeaways', 'Récupérations'],
  ['giveaways', 'Pertes de rondelle'],
  ['powerPlayGoals', 'Buts en supériorité'],
  ['faceoffPercent', 'Mises au jeu gagnées'],
  ['penaltyMinutes', 'Minutes de pénalité'],
  ['totalYards', 'Yards gagnés'],
  ['firstDowns', 'Premiers essais'],
  ['netPassingYards', 'Yards à la passe'],
  ['rushingYards', 'Yards à la course'],
  ['turnovers', 'Balles perdues'],
  ['possessionTime', 'Temps de possession'],
  ['totalPenaltiesYards', 'Yards de pénalité'],
]);

/**
 * A key outside the map keeps the label that came with it, so an unknown statistic still shows.
 */
function statLabel({ key, label }: MatchStat): string {
  return STAT_LABELS.get(key) ?? label;
}

export function statBars(stats: readonly MatchStat[]): StatBar[] {
  return stats.map((stat) => ({
    key: stat.key,
    label: statLabel(stat),
    homeText: stat.homeText ?? valueText(stat.key, stat.home),
    awayText: stat.awayText ?? valueText(stat.key, stat.away),
    homeShare: homeShareOf(stat),
    leader: leaderOf(stat),
  }));
}

/**
 * Used only where the statistic brings no text of its own. Possession of 54.6 gives "55 %"; any
 * other figure keeps one decimal at most, so 12.34 gives "12.3".
 */
function valueText(key: string, value: number): string {
  return key === POSSESSION ? `${Math.round(value)} %` : String(Math.round(value * 10) / 10);
}

function homeShareOf({ key, home, away }: MatchStat): number {
  // Possession is already a percentage, so 60 gives 0.6 whatever the other side says. Other
  // figures are shared out: 6 against 2 gives 0.75, and 0 against 0 gives an even 0.5.
  const whole = key === POSSESSION ? 100 : home + away;
  // Yards can be negative, and the bar must not overflow.
  return whole > 0 ? clamp(home / whole, 0, 1) : 0.5;
}

function leaderOf({ home, away }: MatchStat): Side | null {
  if (home === away) return null;
  return home > away ? 'home' : 'away';
}
