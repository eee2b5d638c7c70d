export type { VodAudioProgress } from './enrichment/enrichment-job';
export { type Fiche, readFiche } from './enrichment/fiches/fiche';

export {
  type EpgStrip,
  epgStrip,
  type GuideOutcome,
  type GuideRange,
  guideRange,
  layoutRow,
  type ProgramState,
  scrollToNow,
  timeAt,
  timelineWidth,
  timeTicks,
  tonightWindow,
  xOf,
} from './guide';
export type { ImportDeps } from './import-deps';
export { storedSourceIdOf } from './import-errors';
export {
  IMPORT_STAGES,
  type ImportProgress,
  type ImportStage,
  type OnImportProgress,
} from './import-progress';
export type { ImportResult } from './import-result';
export { ImportService } from './import-service';
export { languageBadge } from './rows/audio-languages';
export type { EditableSource, OriginInput, SourceDraft, SourceEdit } from './source-draft';
export {
  clubSportOf,
  clusterSportEvents,
  EVENT_START_TOLERANCE_MS,
  findCompetition,
  findSportEvents,
  isAroundTheMatch,
  listCompetitions,
  listTeams,
  MATCHUP_MARKS,
  type Matchup,
  namesRace,
  parseMatchup,
  plainTeamKey,
  type SportEvent,
  type Team,
  takeBrackets,
  teamKeysFor,
} from './sport';
export { isCutOff } from './take-up-import';
