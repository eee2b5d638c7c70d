/*
 * Defines the library's tabs, what each one says when it is empty, and how a route parameter
 * becomes a tab. The list of tabs is the source: the type of their ids is derived from it, and the
 * empty states are keyed by that type, so a tab without one doesn't compile.
 */
import { ALL_FILMS_ROUTE } from '@/state';
import type { IconName } from '@/ui';

/**
 * The chips appear in this order. Without `as const` the ids would widen to `string`, and
 * `LibraryTab` would accept any text.
 */
export const LIBRARY_TABS = [
  { id: 'resume', label: 'Reprendre' },
  { id: 'favorites', label: 'Favoris' },
  { id: 'watch', label: 'À voir' },
  { id: 'channels', label: 'Chaînes favorites' },
  { id: 'history', label: 'Historique' },
] as const;

export type LibraryTab = (typeof LIBRARY_TABS)[number]['id'];

type EmptyTab = { icon: IconName; title: string; text: string; action: string; route: string };

export const EMPTY_TABS: Record<LibraryTab, EmptyTab> = {
  resume: {
    icon: 'play',
    title: 'Rien à reprendre',
    text: 'Ce que vous commencez apparaîtra ici, prêt à reprendre à la seconde près.',
    action: 'Parcourir les films',
    route: ALL_FILMS_ROUTE,
  },
  favorites: {
    icon: 'heart',
    title: 'Pas encore de favoris',
    text: 'Touchez le cœur sur un film ou une série. Tout se retrouve ici.',
    action: 'Parcourir les films',
    route: ALL_FILMS_ROUTE,
  },
  watch: {
    icon: 'plus',
    title: 'Votre liste est vide',
    text: 'Ajoutez un film ou une série à voir plus tard avec le bouton +.',
    action: 'Parcourir les séries',
    route: '/series',
  },
  channels: {
    icon: 'heart',
    title: 'Aucune chaîne favorite',
    text: 'Ajoutez une chaîne depuis le player pour la retrouver en tête du direct.',
    action: 'Parcourir le direct',
    route: '/live',
  },
  history: {
    icon: 'clock',
    title: 'Rien dans l’historique',
    text: 'Les chaînes, films et épisodes que vous regardez apparaîtront ici.',
    action: 'Voir le direct',
    route: '/live',
  },
};

/**
 * The match is exact, so 'watch' gives that tab, while 'Watch', an unknown name or no parameter
 * gives 'resume'.
 */
export function tabFromParam(param: string | undefined): LibraryTab {
  return LIBRARY_TABS.find(({ id }) => id === param)?.id ?? 'resume';
}
