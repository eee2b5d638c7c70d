export { type Competition, findCompetition, listCompetitions } from './competitions';
export { isAroundTheMatch, MATCHUP_MARKS, type Matchup, parseMatchup } from './parse-matchup';
export {
  clusterSportEvents,
  EVENT_START_TOLERANCE_MS,
  eventTiming,
  findSportEvents,
  type SportEvent,
} from './sport-events';
export {
  clubSportOf,
  listTeams,
  plainTeamKey,
  resolveTeams,
  type Team,
  type TeamRef,
  teamKeysFor,
} from './teams';
