/*
 * Holds the French wording for the envies, as constants and small functions that only build text.
 * Labels for kinds and errors sit in Records keyed by the core types, so a new kind or error fails
 * type checking until it has its words.
 */
import type { FilmPick, InterestError, InterestSuggestion } from '@/core/interests';
import type { InterestKind } from '@/core/store';
import { plural } from '@/ui';

export const EMPTY_COPY = {
  title: 'Dites-nous ce que vous aimez',
  text: 'Un club, une émission, un genre : Ivro cherche dans le guide et le catalogue, et vous le remonte tout seul.',
  homeAction: 'Choisir mes envies',
};

export const HOME_TITLE = 'Vos envies';
export const HOME_WHY = 'ce que vous aimez, trouvé dans le guide';

const KIND_LABELS: Record<InterestKind, string> = {
  team: 'Club',
  competition: 'Compétition',
  show: 'Émission',
  keyword: 'Mot-clé',
  genre: 'Genre',
};

const ERROR_MESSAGES: Record<InterestError, string> = {
  'adult-locked': 'Déverrouillez les contenus adultes pour modifier cette envie.',
  'too-many': 'Vous avez atteint le maximum d’envies. Retirez-en une pour en ajouter.',
  'empty-label': 'Écrivez au moins un mot.',
  'not-found': 'Cette envie n’existe plus.',
};

/**
 * At zero it gives the invitation to choose something instead of a count.
 */
export function followedLine(count: number): string {
  if (count === 0) return EMPTY_COPY.text;
  return `${plural(count, 'envie suivie', 'envies suivies')}, Ivro les cherche pour vous.`;
}

export function kindLabel(kind: InterestKind): string {
  return KIND_LABELS[kind];
}

export function interestErrorMessage(code: InterestError): string {
  return ERROR_MESSAGES[code];
}

/**
 * A null or empty hint is dropped before joining: "PSG" as a team without a hint reads "Ajouter
 * PSG, club".
 */
export function suggestionA11y({
  label,
  kind,
  hint,
}: Pick<InterestSuggestion, 'label' | 'kind' | 'hint'>): string {
  return [`Ajouter ${label}`, kindLabel(kind).toLowerCase(), hint].filter(Boolean).join(', ');
}

export function addedMessage(label: string): string {
  return `Envie ajoutée : ${label}`;
}

export function removedMessage(label: string): string {
  return `Envie retirée : ${label}`;
}

export function alertLabel(label: string, notify: boolean): string {
  return notify
    ? `Alerte activée pour ${label}, toucher pour la couper`
    : `M’alerter au coup d’envoi : ${label}`;
}

/**
 * Repeats are removed before the cut to two, and the first-seen order is kept: films for Polar,
 * Polar, Espace and Mer name "Polar, Espace". Without films it returns null, not a sentence with
 * nothing after the colon.
 */
export function filmsWhy(films: readonly Pick<FilmPick, 'interestLabel'>[]): string | null {
  const labels = [...new Set(films.map(({ interestLabel }) => interestLabel))];
  return labels.length > 0 ? `d’après vos envies : ${labels.slice(0, 2).join(', ')}` : null;
}
