/*
 * Builds the service's subjects, each with a `routes` table. `Cloud` flattens those tables into
 * one map by method and path, so a key used by two subjects would lead to the later one.
 */
import { Schedule } from '@test/stand-ins/scores';
import { createAi } from './ai';
import { FEED_ROUTES } from './feeds/routes';
import { createMatchDetails } from './match-details';
import { PicksGame } from './picks/picks-game';
import type { Routes } from './route';
import { SyncMailbox } from './sync/mailbox';
import { PairingDesk } from './sync/pairing';

/** One module a subject. Each keeps its own state, which tests reach through `cloud.subjects`. */
export function createSubjects() {
  // Match details and picks are handed the same schedule object.
  const schedule = new Schedule();
  return {
    matches: createMatchDetails(schedule),
    picks: new PicksGame(schedule),
    feeds: { routes: FEED_ROUTES },
    ai: createAi(),
    mailbox: new SyncMailbox(),
    pairing: new PairingDesk(),
  } satisfies Record<string, { routes: Routes }>;
}
