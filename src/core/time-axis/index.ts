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
export { isTonight, tonightWindow } from './tonight-window';
