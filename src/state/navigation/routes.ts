import { router } from 'expo-router';
import { matchPath } from '@/core/sports';

/** "/movies" alone shows that page as it was left, perhaps with the films of one genre. */
export const ALL_FILMS_ROUTE = '/movies?genre=';

export function navigate(route: string): void {
  router.navigate(route);
}

/** Does nothing for a match that has no page. */
export function openMatch(matchId: string): void {
  followHandler(matchId)?.();
}

/** What a tap on a match does; undefined when it has no page, so that its card isn't a button. */
export function followHandler(matchId: string): (() => void) | undefined {
  const path = matchPath(matchId);
  return path ? () => navigate(path) : undefined;
}
