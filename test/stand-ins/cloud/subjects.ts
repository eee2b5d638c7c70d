import { Schedule } from '@test/stand-ins/scores';
import { createAi } from './ai';
import { FEED_ROUTES } from './feeds/routes';
import { createMatchDetails } from './match-details';
import { PicksGame } from './picks/picks-game';
import type { Routes } from './route';

/** One module a subject. Each keeps its own state, which tests reach through `cloud.subjects`. */
export function createSubjects() {
  const schedule = new Schedule();
  return {
    matches: createMatchDetails(schedule),
    picks: new PicksGame(schedule),
    feeds: { routes: FEED_ROUTES },
    ai: createAi(),
  } satisfies Record<string, { routes: Routes }>;
}
