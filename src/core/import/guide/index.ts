export { type EpgStrip, epgStrip, nowNext } from './epg-strip';
export {
  GUIDE_PX_PER_MIN,
  type GuideCell,
  type GuideRange,
  guideRange,
  layoutRow,
  type ProgramState,
  programState,
  scrollToNow,
  timeAt,
  timelineWidth,
  timeTicks,
  xOf,
} from './guide-grid';
export { GuideImporter } from './guide-importer';
export { channelNameKeys } from './guide-links';
export type {
  GuideDeps,
  GuideOutcome,
  GuideProgress,
  GuideProgressListener,
  PanelGuideOutcome,
} from './guide-types';
export { tonightWindow } from './tonight-window';
