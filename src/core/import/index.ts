export type { VodAudioProgress } from './enrichment/enrichment-job';
export { type Fiche, readFiche } from './enrichment/fiches/fiche';

export type { GuideOutcome } from './guide';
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
export { isCutOff } from './take-up-import';
