import { router } from 'expo-router';
import { matchPath } from '@/core/sports';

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
