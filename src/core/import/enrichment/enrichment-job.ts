/*
 * Learns spoken languages in the background, one run at a time. A kick starts a run or, while one
 * is going, leaves a scope that endRun turns into the next run. A run waits for the foreground,
 * drops outdated results, then works batch after batch until one promises nothing more. The
 * batches and the recorder share the film rows in queueRows, which exist only while withQueueRows
 * is at work. Listeners are told when a run really begins, after each of its batches and when it
 * ends.
 */
import {
  type AudioExamProgress,
  describeError,
  Emitter,
  isYoungerThan,
  MINUTE_MS,
  toFailureKind,
} from '@/core/base';
import { AccountWatch } from './account-watch';
import { type BatchDeps, EnrichBatch, type EnrichBatchResult } from './enrich-batch';
import type { EnrichmentDeps } from './enrichment-deps';
import { LanguageRecorder } from './language-recorder';
import { forgetOutdatedResults } from './pauses';
import { PLAYBACK_QUIET_MS, PlaybackGate } from './playback-gate';
import { loadFilmQueues } from './queues/film-queues';
import { SeriesBacklog } from './queues/series-backlog';
import { VisibleQueue, type VisibleWork } from './queues/visible-queue';
import { VodRowsCache } from './queues/vod-rows-cache';

export const ENRICH_BATCH_SIZE = 8;
/** Scrolling reports posters all the time, and queueing a large library is heavy work for a phone. */
const LIBRARY_REST_MS = MINUTE_MS;

export type VodAudioProgress = AudioExamProgress;

/** A run that only posters asked for may leave the library out. */
type Scope = 'library' | 'screen';

/** Learns in the background which languages the panels' films and series are spoken in. One run at a time. */
export class EnrichmentJob {
  readonly gate: PlaybackGate;
  readonly recorder: LanguageRecorder;

  private readonly deps: BatchDeps;
  private readonly events = new Emitter();
  private run: Promise<void> | null = null;
  private nextScope: Scope | null = null;
  private wentThroughLibraryAt = 0;
  private queueRows: VodRowsCache | null = null;

  constructor(deps: EnrichmentDeps) {
    this.gate = new PlaybackGate(deps.now, deps.sleep);
    // Passed as a function because queueRows is replaced or null from one run to the next.
    this.recorder = new LanguageRecorder(deps, () => this.queueRows);
    const backlog = new SeriesBacklog((sourceId) => deps.store.vod.seriesWithoutLanguages(sourceId));
    this.deps = {
      ...deps,
      gate: this.gate,
      recorder: this.recorder,
      visible: new VisibleQueue(),
      backlog,
      accounts: new AccountWatch({ ...deps, gate: this.gate }),
    };
  }

  /** Any number of calls during a run schedule one more run. */
  kickVodAudioQueue(scope: Scope = 'library'): void {
    if (this.run) {
      // A waiting request can only widen: 'library' replaces 'screen', but posters reported later
      // never narrow a waiting 'library'.
      if (this.nextScope !== 'library') this.nextScope = scope;
      return;
    }
    // The catch stands before endRun, so a failed run also clears its state. Otherwise run would
    // stay set and later kicks would only queue.
    this.run = this.drainVodAudioQueue(scope)
      .catch((error: unknown) =>
        this.deps.logger.error('vod audio queue stopped', { kind: toFailureKind(error) }),
      )
      .then(() => this.endRun());
  }

  prioritize(works: readonly VisibleWork[]): void {
    this.deps.visible.add(works);
    this.kickVodAudioQueue('screen');
  }

  setOnMobileData(isOnMobileData: boolean): void {
    const wasHeldBack = this.gate.isOnMobileData;
    this.gate.isOnMobileData = isOnMobileData;
    if (wasHeldBack && !isOnMobileData) this.kickVodAudioQueue();
  }

  forgetQueueRows(): void {
    this.queueRows?.invalidate();
    this.deps.backlog.expire();
  }

  isCountedAsStream(sourceId: string, askedAt = this.deps.now()): boolean {
    return this.deps.accounts.mayCountRead(sourceId, askedAt);
  }

  subscribe(listener: () => void): () => void {
    // A listener's error is caught here, so it can't travel through emit and stop the run or keep
    // endRun from starting the next one.
    return this.events.subscribe(() => {
      try {
        listener();
      } catch (error) {
        this.deps.logger.warn('vod audio listener failed', { error: describeError(error) });
      }
    });
  }

  async progress(): Promise<VodAudioProgress> {
    const { library } = this.deps.store;
    const [examined, total] = await Promise.all([library.examinedMovieCount(), library.panelMovieCount()]);
    return { running: this.run !== null, examined, total };
  }

  async whenIdle(): Promise<void> {
    // A loop, because endRun may already have put the next run in place when the awaited one
    // resolves.
    while (this.run) await this.run;
  }

  /** Runs one batch, outside the background runs. */
  enrichOnce(limit: number): Promise<EnrichBatchResult> {
    return this.withQueueRows((films) => new EnrichBatch(this.deps, films, limit).run());
  }

  private async drainVodAudioQueue(scope: Scope): Promise<void> {
    const { backlog, now, sleep, slicer } = this.deps;
    await this.gate.untilForeground();
    await forgetOutdatedResults(this.deps);
    this.events.emit();
    // Posters get a run of their own only within a minute of the last pass through the library: 20
    // seconds after it the run stays with the screen, 70 seconds after it the library is included.
    // The initial 0 makes the first run a library run.
    let isForScreen = scope === 'screen' && isYoungerThan(LIBRARY_REST_MS, this.wentThroughLibraryAt, now());
    await this.withQueueRows(async (films) => {
      for (;;) {
        const batch = new EnrichBatch(this.deps, films, ENRICH_BATCH_SIZE, isForScreen);
        const result = await batch.run();
        this.events.emit();
        if (batch.isWaiting) backlog.expire();
        if (!promisesMore(result)) {
          // A batch that is waiting keeps the run alive and is tried again after the quiet time; a
          // pause or an empty queue ends the run.
          if (result.paused || !batch.isWaiting) return;
          await sleep(PLAYBACK_QUIET_MS);
        }
        // Only the first batch can be limited to the screen. If the run goes on, the library joins
        // in.
        isForScreen = false;
        await slicer().maybeYield();
      }
    });
    if (!isForScreen) this.wentThroughLibraryAt = now();
  }

  private async withQueueRows<T>(work: (films: VodRowsCache) => Promise<T>): Promise<T> {
    // An overlapping call works on the rows already there; the call that created them clears the
    // field.
    if (this.queueRows) return work(this.queueRows);
    this.queueRows = new VodRowsCache(() => loadFilmQueues(this.deps));
    this.deps.backlog.expire();
    try {
      return await work(this.queueRows);
    } finally {
      this.queueRows = null;
    }
  }

  private endRun(): void {
    const { nextScope } = this;
    this.nextScope = null;
    // Cleared before the kick below, which would otherwise find a run and merely queue itself
    // again.
    this.run = null;
    this.events.emit();
    if (nextScope) this.kickVodAudioQueue(nextScope);
  }
}

/**
 * A full count hints at more in the queue: 8 probes call for another batch, 3 don't. For series,
 * one is enough.
 */
function promisesMore({ paused, probed, headers, series }: EnrichBatchResult): boolean {
  return !paused && (probed >= ENRICH_BATCH_SIZE || headers >= ENRICH_BATCH_SIZE || series > 0);
}
