export type {
  GuideDeps,
  GuideOutcome,
} from './guide-types';
export { importApiGuide } from './import-api-guide';
export { importEpg } from './import-epg';
export { relinkGuide } from './relink-guide';
