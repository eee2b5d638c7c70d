export { type EpgStrip, epgStrip } from './epg-strip';
export {
  type GuideRange,
  guideRange,
  layoutRow,
  type ProgramState,
  scrollToNow,
  timeAt,
  timelineWidth,
  timeTicks,
  xOf,
} from './guide-grid';

export type {
  GuideDeps,
  GuideOutcome,
} from './guide-types';
export { importApiGuide } from './import-api-guide';
export { importEpg } from './import-epg';
export { relinkGuide } from './relink-guide';
export { tonightWindow } from './tonight-window';
