/*
 * Puts the events of a match into French words and picks out its goals. GOAL_MARKS decides what
 * counts as a goal, and isGoal carries that choice to newGoals, which compares two readings of a
 * match, and to scorersOf, which groups one side's goals by player. Minutes go through minuteLabel
 * wherever they are shown, so that they look alike.
 */
import { groupBy, type Side, withDe } from '@/core/base';
import type { MatchDetail, MatchEvent, MatchEventKind } from './match-detail';

export type ScorerEntry = { player: string; minutes: string[] };

/** The kinds that are goals, and what follows their minute in a list of scorers. */
const GOAL_MARKS: Partial<Record<MatchEventKind, string>> = {
  goal: '',
  'penalty-goal': ' (pen.)',
  'own-goal': ' (c.s.c.)',
};

const MINUTE = /^\d[\d+]*$/;

/**
 * Tests for the key and not for its mark: that of a plain goal is an empty string, which a truth
 * test would take for no goal.
 */
export function isGoal({ kind }: MatchEvent): boolean {
  return kind in GOAL_MARKS;
}

export function isHighlight({ kind }: MatchEvent): boolean {
  return kind !== 'sub';
}

export function minuteLabel(minute: string | null | undefined): string {
  if (!minute) return '';
  // Apostrophes are removed first and one is put back at the end, so "45'+2'" and "45+2" both give
  // "45+2'". A text that isn't a minute, such as "HT", comes back untouched.
  const bare = minute.replaceAll("'", '').trim();
  return MINUTE.test(bare) ? `${bare}'` : minute;
}

export function phaseLabel({ phase, clock }: Pick<MatchDetail, 'phase' | 'clock'>): string {
  switch (phase) {
    case 'live':
      return clock ? `En direct · ${minuteLabel(clock)}` : 'En direct';
    case 'halftime':
      return 'Mi-temps';
    case 'finished':
      return 'Terminé';
    case 'postponed':
      return 'Reporté';
    case 'upcoming':
      return 'À venir';
  }
}

export function eventTitle({ kind, player, assist, playerOut, text }: MatchEvent): string {
  // Both fragments carry their own leading space and are empty without a player, so a title still
  // ends cleanly: "Carton jaune".
  const naming = (link: string) => (player ? ` ${link} ${player}` : '');
  const ofPlayer = player ? ` ${withDe(player)}` : '';
  switch (kind) {
    case 'goal':
      if (!player) return 'But !';
      return assist ? `But${ofPlayer} · passe ${withDe(assist)}` : `But${ofPlayer}`;
    case 'penalty-goal':
      return `But${ofPlayer} sur penalty`;
    case 'own-goal':
      return `But contre son camp${ofPlayer}`;
    case 'penalty-missed':
      return `Penalty manqué${naming('par')}`;
    case 'yellow':
      return `Carton jaune${naming('pour')}`;
    case 'second-yellow':
      return `Deuxième jaune, expulsion${ofPlayer}`;
    case 'red':
      return `Carton rouge${naming('pour')}`;
    case 'sub':
      if (!player) return 'Remplacement';
      return playerOut ? `${player} remplace ${playerOut}` : `${player} entre en jeu`;
    case 'var':
      return 'Contrôle vidéo (VAR)';
    case 'score':
      return text ?? 'Point marqué';
  }
}

/** The goals to celebrate. Those already there when the page opens are not news. */
export function newGoals(previous: MatchDetail | null, current: MatchDetail): MatchEvent[] {
  if (!previous) return [];
  // Goals are told apart by id, so one whose scorer or minute is corrected isn't celebrated twice.
  // An event that only now becomes a goal under the same id does count as new.
  const seen = new Set(previous.events.filter(isGoal).map(({ id }) => id));
  return current.events.filter((event) => isGoal(event) && !seen.has(event.id));
}

export function scorersOf(detail: MatchDetail, side: Side): ScorerEntry[] {
  const goals = detail.events.filter((event) => isGoal(event) && event.side === side);
  // Goals without a player form a group that is dropped here. A player who scores at 12 and again
  // from the spot at 60 gets one entry, with "12'" and "60' (pen.)".
  return [...groupBy(goals, ({ player }) => player)].flatMap(([player, scored]) =>
    player
      ? { player, minutes: scored.map(({ minute, kind }) => minuteLabel(minute) + GOAL_MARKS[kind]) }
      : [],
  );
}
