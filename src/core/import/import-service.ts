import { noYield, silentLogger, systemClock, systemSleep, TaskQueue, type TimeSlicer } from '@/core/base';
import type { PlaylistReader } from '@/core/sources';
import type { ItemCounts, Source, VodKind } from '@/core/store';
import { importNewSource, sourceIdFor } from './add-source';
import type { EnrichBatchResult } from './enrichment/enrich-batch';
import { ENRICH_BATCH_SIZE, EnrichmentJob, type VodAudioProgress } from './enrichment/enrichment-job';
import { readTrailer } from './enrichment/fiches/trailers';
import type { VisibleWork } from './enrichment/queues/visible-queue';
import { finishInterruptedWork } from './finish-interrupted';
import { type GuideOutcome, relinkGuide } from './guide';
import type { ImportContext, ImportDeps } from './import-deps';
import type { OnImportProgress } from './import-progress';
import type { ImportResult } from './import-result';
import { ImportRun } from './import-run';
import { itemCounts } from './item-counts';
import { rebuild } from './rebuild-rows';
import { refreshFile, resync } from './refresh-source';
import { reindexVodClassification } from './reindex-vod';
import { removeSource } from './remove-source';
import { renewChannels } from './renew-channels';
import { renewGuide, sourcesToRenew } from './renew-guide';
import { loadEpisodes, SERIES_EPISODES_MAX_AGE_MS } from './series-episodes';
import type { EditableSource, SourceDraft, SourceEdit } from './source-draft';
import { SourceQueue } from './source-queue';
import { sourcesToTakeUp, takeUpImport } from './take-up-import';
import { refreshEpg, sourceDraft, updateSource } from './update-source';

/**
 * During the very first import the user only watches its progress, so it yields to the event loop less often.
 */
const ONBOARDING_SLICE_BUDGET_MS = 50;

/** Adds, edits, refreshes and removes sources, and turns what they offer into the library. */
export class ImportService {
  private readonly context: ImportContext;
  private readonly enrichment: EnrichmentJob;
  private readonly queue = new SourceQueue();
  private onboardingSlicer: TimeSlicer | undefined;

  constructor(private readonly deps: ImportDeps) {
    const shared = {
      ...deps,
      now: deps.now ?? systemClock,
      slicer: () => this.onboardingSlicer ?? deps.slicer ?? noYield,
      logger: deps.logger?.child('import') ?? silentLogger,
    };
    this.enrichment = new EnrichmentJob({
      ...shared,
      sleep: deps.sleep ?? systemSleep,
      rebuild: (canonicalKeys) => this.rebuild(canonicalKeys),
      // It logs its own failures. Each series without episodes would fill the log.
      loadSeriesEpisodes: (seriesId) =>
        this.loadSeriesEpisodes(seriesId, SERIES_EPISODES_MAX_AGE_MS, silentLogger),
    });
    this.context = {
      ...shared,
      enrichment: this.enrichment,
      rebuilds: new TaskQueue(),
      relinks: new TaskQueue(),
    };
  }

  /** When it fails after the source was stored, `storedSourceIdOf` gets that source's id from the error. */
  async addSource(draft: SourceDraft, onProgress?: OnImportProgress): Promise<ImportResult> {
    const sources = await this.deps.store.sources.list();
    const sourceId = await sourceIdFor(this.context, draft, sources);
    const isFirst = sources.every(({ id }) => id === sourceId);
    if (isFirst) this.onboardingSlicer = this.deps.slicer?.withBudget?.(ONBOARDING_SLICE_BUDGET_MS);
    try {
      return await this.run(sourceId, onProgress, (run) => importNewSource(run, draft));
    } finally {
      if (isFirst) this.onboardingSlicer = undefined;
    }
  }

  updateSource(sourceId: string, edit: SourceEdit, onProgress?: OnImportProgress): Promise<ImportResult> {
    return this.run(sourceId, onProgress, (run) => updateSource(run, edit));
  }

  resync(sourceId: string, onProgress?: OnImportProgress): Promise<ImportResult> {
    return this.run(sourceId, onProgress, resync);
  }

  refreshFile(sourceId: string, read: PlaylistReader, onProgress?: OnImportProgress): Promise<ImportResult> {
    return this.run(sourceId, onProgress, (run) => refreshFile(run, read));
  }

  /** null when the source has no guide address. */
  refreshEpg(sourceId: string, onProgress?: OnImportProgress): Promise<GuideOutcome | null> {
    return this.run(sourceId, onProgress, (run) => refreshEpg(run));
  }

  sourceDraft(sourceId: string): Promise<EditableSource | null> {
    return sourceDraft(this.context, sourceId);
  }

  /** Doesn't wait for a running refresh to end by itself: that one fails with "Unknown source". */
  removeSource(sourceId: string): Promise<void> {
    this.queue.interrupt(sourceId);
    return this.queue.run(sourceId, () => removeSource(this.context, sourceId));
  }

  /**
   * Finishes what a killed import or removal left half done. Call it once at start, without waiting for it.
   * It never rejects; true means that screens should reload.
   */
  finishInterruptedWork(): Promise<boolean> {
    return finishInterruptedWork(this.context, this.queue);
  }

  /** The sources whose first import was cut off, for `takeUpImport`. Ask at start, after the unfinished work. */
  sourcesToTakeUp(): Promise<Source[]> {
    return sourcesToTakeUp(this.context);
  }

  takeUpImport(sourceId: string, onProgress?: OnImportProgress): Promise<void> {
    return this.run(sourceId, onProgress, takeUpImport);
  }

  /** The sources whose guide has grown old, for `renewGuide`. */
  sourcesToRenew(): Promise<string[]> {
    return sourcesToRenew(this.context);
  }

  /** Reads a guide that has grown old again. Whatever the user asks of its source meanwhile goes first. */
  renewGuide(sourceId: string, wasLeft = () => false): Promise<boolean> {
    return this.queue.run(
      sourceId,
      (interruption) => renewGuide(new ImportRun(this.context, sourceId, interruption), wasLeft),
      { givesWay: true },
    );
  }

  counts(sourceId: string): Promise<ItemCounts> {
    return itemCounts(this.deps.store, sourceId);
  }

  rebuild(canonicalKeys: readonly string[]): Promise<number> {
    return rebuild(this.context, canonicalKeys);
  }

  relinkGuide(): Promise<number> {
    return relinkGuide(this.context);
  }

  reindexVodClassification(): Promise<number> {
    return reindexVodClassification(this.context);
  }

  /** Brings the channels that an earlier version of the app stored in line with the present rules. */
  renewChannels(): Promise<boolean> {
    return renewChannels(this.context);
  }

  /** Returns whether the series' episodes changed. */
  async loadSeriesEpisodes(
    seriesId: string,
    maxAgeMs = SERIES_EPISODES_MAX_AGE_MS,
    logger = this.context.logger,
  ): Promise<boolean> {
    const canonicalKey = await this.deps.store.vod.canonicalKey('series', seriesId);
    if (canonicalKey === null) return false;
    // Queued under the series' own key: its page must not wait for a whole import of its source.
    return this.queue.run(canonicalKey, () =>
      loadEpisodes({ ...this.context, logger }, canonicalKey, maxAgeMs),
    );
  }

  vodTrailer(kind: VodKind, id: string): Promise<string | null> {
    return readTrailer(this.context, kind, id);
  }

  /** Starts examining the languages of films and series in the background. */
  kickVodAudioQueue(): void {
    this.enrichment.kickVodAudioQueue();
  }

  /** Moves the works on screen to the front of the examination queue. */
  prioritizeVod(works: readonly VisibleWork[]): void {
    this.enrichment.prioritize(works);
  }

  /** The listener is called when a run of the examination starts, after each batch, and when it ends. */
  onVodAudio(listener: () => void): () => void {
    return this.enrichment.subscribe(listener);
  }

  vodAudioProgress(): Promise<VodAudioProgress> {
    return this.enrichment.progress();
  }

  whenVodAudioIdle(): Promise<void> {
    return this.enrichment.whenIdle();
  }

  enrichVodAudio(limit = ENRICH_BATCH_SIZE): Promise<EnrichBatchResult> {
    return this.enrichment.enrichOnce(limit);
  }

  /** While this is true, an account that seems full may only be counting a film that was examined. */
  isCountedAsStream(sourceId: string): boolean {
    return this.enrichment.isCountedAsStream(sourceId);
  }

  /** True while the player or a download holds a connection: the examination then makes no request. */
  setPlaybackActive(isActive: boolean): void {
    this.enrichment.gate.setPlaybackActive(isActive);
  }

  setAppActive(isActive: boolean): void {
    this.enrichment.gate.setAppActive(isActive);
  }

  /** On mobile data, only files of works on screen that are hidden for lack of a language are read. */
  setOnMobileData(isOnMobileData: boolean): void {
    this.enrichment.setOnMobileData(isOnMobileData);
  }

  /** Returns whether the library changed, like `notePlaybackTracks`. */
  notePlaybackAudio(variantId: string, language: string): Promise<boolean> {
    return this.enrichment.recorder.notePlaybackAudio(variantId, language);
  }

  notePlaybackTracks(
    variantId: string,
    audio: readonly string[],
    subtitles: readonly string[],
  ): Promise<boolean> {
    return this.enrichment.recorder.notePlaybackTracks(variantId, audio, subtitles);
  }

  private run<T>(
    sourceId: string,
    onProgress: OnImportProgress | undefined,
    operation: (run: ImportRun) => Promise<T>,
  ): Promise<T> {
    return this.queue.run(sourceId, (removal) =>
      operation(new ImportRun(this.context, sourceId, removal, onProgress)),
    );
  }
}
