export type { VodAudioProgress } from './enrichment/enrichment-job';
export { type Fiche, readFiche } from './enrichment/fiches/fiche';
export type { VisibleWork } from './enrichment/queues/visible-queue';
export {
  channelNameKeys,
  type EpgStrip,
  epgStrip,
  GUIDE_PX_PER_MIN,
  type GuideCell,
  type GuideOutcome,
  type GuideRange,
  guideRange,
  layoutRow,
  nowNext,
  type ProgramState,
  programState,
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
  IMPORT_STAGE_LABEL,
  IMPORT_STAGES,
  type ImportProgress,
  type ImportStage,
  type OnImportProgress,
} from './import-progress';
export type { ImportResult, StageTimes } from './import-result';
export { ImportService } from './import-service';
export { audioLanguagesOf, languageBadge, languageCodes } from './rows/audio-languages';
export type { EditableSource, OriginInput, SourceDraft, SourceEdit } from './source-draft';
export {
  type Competition,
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
  parseMatchup,
  plainTeamKey,
  resolveTeams,
  type SportEvent,
  type Team,
  type TeamRef,
  teamKeysFor,
} from './sport';
