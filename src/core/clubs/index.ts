export { findCompetition, isPlayedIn, leadingCompetition, listCompetitions } from './competitions';
export { frenchTeamName } from './french-names';
export { readNationalTeam } from './national-teams';
export {
  isAroundTheMatch,
  MATCHUP_MARKS,
  type Matchup,
  mayNameMatch,
  namesRace,
  parseMatchup,
} from './parse-matchup';
export { isRerun, withoutMarks } from './reruns';
export { readCategory, sportNamedIn } from './sport-clues';
export {
  clusterSportEvents,
  EVENT_START_TOLERANCE_MS,
  findSportEvents,
  guideChannelCount,
  type SportEvent,
} from './sport-events';
export {
  AMERICAN_SPORTS,
  clubNamesFor,
  clubSportOf,
  listTeams,
  plainTeamKey,
  type Team,
  teamKeysFor,
} from './teams';
export { takeBrackets } from './title-parts';
