import { IMPORT_STAGES, type ImportProgress, type ImportStage, type OnImportProgress } from '@/core/import';
import { createValueStore, type FollowedStore } from './stores/value-store';

/** `progress` runs from 0 to 1 over the whole import. */
export type ImportActivity = { label: string; stage: ImportStage; progress: number };

export type ImportJob<Result> = (onProgress: OnImportProgress) => Promise<Result>;

export function overallProgress({ stage, done, total }: ImportProgress): number {
  const stagesBehind = Math.max(0, IMPORT_STAGES.indexOf(stage));
  const shareOfStage = total ? Math.min(1, done / total) : 0;
  return Math.min(1, (stagesBehind + shareOfStage) / (IMPORT_STAGES.length - 1));
}

/** Runs imports and publishes how far they are. Of several at once it shows the one started last. */
export class ImportTracker {
  private readonly shown = createValueStore<ImportActivity | null>(null);
  private readonly running = new Map<symbol, ImportActivity>();

  readonly activity: FollowedStore<ImportActivity | null> = this.shown;

  /** `onEnded` is called after every import, failed ones included. */
  constructor(private readonly onEnded: () => void) {}

  readonly run = async <Result>(label: string, job: ImportJob<Result>): Promise<Result> => {
    const key = Symbol(label);
    this.running.set(key, { label, stage: 'download', progress: 0 });
    this.publish();
    try {
      return await job((progress) => this.advance(key, progress));
    } finally {
      this.running.delete(key);
      this.publish();
      this.onEnded();
    }
  };

  private advance(key: symbol, report: ImportProgress): void {
    const last = this.running.get(key);
    if (!last) return;
    const next = { label: last.label, stage: report.stage, progress: overallProgress(report) };
    if (looksTheSame(last, next)) return;
    this.running.set(key, next);
    this.publish();
  }

  private publish(): void {
    this.shown.set([...this.running.values()].at(-1) ?? null);
  }
}

/**
 * Screens show whole percents: a finer step would re-render them for nothing, while the import needs the
 * thread.
 */
function looksTheSame(a: ImportActivity, b: ImportActivity): boolean {
  return a.stage === b.stage && Math.round(a.progress * 100) === Math.round(b.progress * 100);
}
