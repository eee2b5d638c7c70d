/*
 * Maps any path to the tab it belongs to, through one table of prefixes from which the `Tab` type
 * and `TABS` are derived too.
 */
import type { IconName } from '@/ui';

/** A tab is named by its route. Only some have a button in the dock. */
export type Tab = '/' | (typeof TAB_OF_PREFIX)[number][1];

export type NavEntry = { route: Tab; tabLabel: string; icon: IconName };

export const NAV: readonly NavEntry[] = [
  { route: '/', tabLabel: 'Accueil', icon: 'home' },
  { route: '/live', tabLabel: 'Direct', icon: 'live' },
  { route: '/movies', tabLabel: 'Films', icon: 'film' },
  { route: '/series', tabLabel: 'Séries', icon: 'series' },
  { route: '/library', tabLabel: 'Biblio.', icon: 'lib' },
];

/**
 * The first matching prefix wins, and it needn't end at a slash: "/movie" covers "/movies" as well
 * as "/movie/12".
 */
const TAB_OF_PREFIX = [
  ['/channel', '/live'],
  ['/live', '/live'],
  ['/movie', '/movies'],
  ['/person', '/movies'],
  ['/serie', '/series'],
  ['/search', '/search'],
  ['/library', '/library'],
  ['/actus', '/actus'],
  ['/scores', '/scores'],
  ['/pronostics', '/scores'],
  ['/envies', '/envies'],
  ['/downloads', '/downloads'],
  ['/sources', '/sources'],
  ['/settings', '/settings'],
  ['/badges', '/settings'],
] as const;

/**
 * Home has no row in the table, so it is added by hand; the set drops tabs that several prefixes
 * share.
 */
export const TABS: readonly Tab[] = ['/', ...new Set(TAB_OF_PREFIX.map(([, tab]) => tab))];

export function tabOf(path: string): Tab {
  return TAB_OF_PREFIX.find(([prefix]) => path.startsWith(prefix))?.[1] ?? '/';
}
