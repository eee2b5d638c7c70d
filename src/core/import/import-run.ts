import type { HttpClient } from '@/core/sources';
import type { ImportContext } from './import-deps';
import { unknownSource } from './import-errors';
import type { ImportStage, OnImportProgress } from './import-progress';
import type { StageTimes, TimedStage } from './import-result';

/** One operation on one source: its timings, its progress, and its early end when the source is removed. */
export class ImportRun {
  /** Its requests are aborted when the source is removed. */
  readonly context: ImportContext;
  readonly startedAt: number;
  readonly stageMs: StageTimes = {};

  constructor(
    context: ImportContext,
    readonly sourceId: string,
    private readonly removal: AbortSignal,
    readonly onProgress?: OnImportProgress,
  ) {
    this.context = { ...context, http: withSignal(context.http, removal) };
    this.startedAt = context.now();
  }

  get isAbandoned(): boolean {
    return this.removal.aborted;
  }

  get elapsedMs(): number {
    return this.context.now() - this.startedAt;
  }

  report(stage: ImportStage, done: number, total: number | null): void {
    this.onProgress?.({ stage, done, total });
  }

  /**
   * Adds the step's duration to its stage, less that of the steps timed within it. If the source is being
   * removed, the operation stops after the step.
   */
  async timed<T>(stage: TimedStage, step: () => Promise<T>): Promise<T> {
    this.stopIfAbandoned();
    const untimedBefore = this.untimedMs;
    try {
      return await step();
    } finally {
      this.stageMs[stage] = (this.stageMs[stage] ?? 0) + this.untimedMs - untimedBefore;
      this.stopIfAbandoned();
    }
  }

  private get untimedMs(): number {
    return Object.values(this.stageMs).reduce((left, stageMs) => left - stageMs, this.elapsedMs);
  }

  private stopIfAbandoned(): void {
    if (this.isAbandoned) throw unknownSource();
  }
}

function withSignal(http: HttpClient, signal: AbortSignal): HttpClient {
  return { get: (url, options) => http.get(url, { signal, ...options }) };
}
