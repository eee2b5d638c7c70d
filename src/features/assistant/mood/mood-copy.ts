/*
 * Maps each kind of pick to an action and writes the mood feature's French texts from it. The
 * card's visible call, its spoken label and the sheet's behaviour all go through moodAction, so
 * they agree on what a press does.
 */
import { withDe } from '@/core/base';
import type { Mood, MoodPick, MoodSuggestion } from '@/core/cloud';

export const MOOD_TITLE = 'Quoi regarder ce soir ?';
export const MOOD_CARD_SUB = 'Choisissez une ambiance, Ivro vous propose trois idées.';

export type MoodAction = 'play-movie' | 'open-series' | 'play-channel';

/**
 * The Record type makes a new kind without an action a type error.
 */
const ACTIONS: Record<MoodPick['kind'], MoodAction> = {
  movie: 'play-movie',
  series: 'open-series',
  channel: 'play-channel',
};

export const CALLS_TO_ACTION: Record<MoodAction, string> = {
  'play-movie': 'Lire',
  'open-series': 'Voir la série',
  'play-channel': 'Regarder en direct',
};

export function moodAction({ kind }: Pick<MoodPick, 'kind'>): MoodAction {
  return ACTIONS[kind];
}

/**
 * A movie titled "Dune" with the reason "court et drôle" gives "Lire Dune. court et drôle".
 */
export function pickAccessibilityLabel(pick: Pick<MoodPick, 'kind' | 'title' | 'why'>): string {
  return `${moodActionLabel(moodAction(pick), pick.title)}. ${pick.why}`;
}

/**
 * Null stands for the grid, before a mood is chosen; afterwards the mood's emoji and label become
 * the title.
 */
export function moodSheetCopy(mood: Mood | null): { title: string; sub: string } {
  return mood
    ? { title: `${mood.emoji} ${mood.label}`, sub: 'Trois idées pour ce soir, à portée de pouce.' }
    : { title: MOOD_TITLE, sub: 'Quelle ambiance ce soir ? Ivro choisit dans votre catalogue.' };
}

export function sourceNote(source: MoodSuggestion['source']): string {
  return source === 'ai'
    ? 'Choisi par l’assistant d’Ivro parmi votre catalogue.'
    : 'Sélection d’Ivro d’après votre catalogue.';
}

export function emptyCopy({ label }: Mood): { title: string; text: string } {
  return {
    title: 'Rien à proposer pour l’instant',
    text: `Votre catalogue n’a encore rien pour l’ambiance « ${label} ». Essayez une autre ambiance, ou ajoutez une source.`,
  };
}

/**
 * Unlike CALLS_TO_ACTION, these labels name the title, so that cards with the same action can be
 * told apart by ear. withDe joins "de" to the name.
 */
function moodActionLabel(action: MoodAction, name: string): string {
  switch (action) {
    case 'play-movie':
      return `Lire ${name}`;
    case 'open-series':
      return `Ouvrir la fiche ${withDe(name)}`;
    case 'play-channel':
      return `Regarder ${name} en direct`;
  }
}
