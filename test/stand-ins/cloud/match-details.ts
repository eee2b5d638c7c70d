/*
 * Answers requests for one match from the given schedule, as of the request's time; a missing or
 * unknown id is refused.
 */
import { detailOf, type Schedule } from '@test/stand-ins/scores';
import { type Routes, refusal } from './route';

export function createMatchDetails(schedule: Schedule) {
  const routes: Routes = {
    'GET /v1/match': ({ query, now }) => {
      const game = schedule.find(query.get('id') ?? '');
      return game ? { json: detailOf(game, now) } : refusal(400, 'unknown_match');
    },
  };
  return { schedule, routes };
}
