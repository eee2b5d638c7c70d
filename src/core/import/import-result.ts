import type { EntryDiff, ItemCounts } from '@/core/store';
import type { GuideOutcome } from './guide';

/** "download" includes parsing; "epg" covers both kinds of guide and the relinking. */
export type TimedStage = 'download' | 'normalize' | 'dedup' | 'index' | 'epg';

export type StageTimes = Partial<Record<TimedStage, number>>;

export type ImportResult = {
  sourceId: string;
  diff: EntryDiff;
  counts: ItemCounts;
  /** null when the source has no guide address and no panel guide came in. */
  epg: GuideOutcome | null;
  stageMs: StageTimes;
  totalMs: number;
};
