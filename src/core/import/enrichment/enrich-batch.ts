import { describeError } from '@/core/base';
import { type PanelOrigin, panelProvider } from '@/core/import/panel-access';
import { resolveLocator, xtreamMovieIdOf } from '@/core/sources';
import type { Variant } from '@/core/store';
import type { AccountWatch } from './account-watch';
import type { EnrichmentDeps } from './enrichment-deps';
import { type HeaderProbeVerdict, probeContainerHeader } from './header/header-probe';
import type { LanguageRecorder } from './language-recorder';
import { Panels } from './panels';
import { isPaused, rememberProbePause, Strikes } from './pauses';
import { PLAYBACK_QUIET_MS, type PlaybackGate } from './playback-gate';
import { awaitsPanel, PROBE_INTERVAL_MS } from './probe-policy';
import type { SeriesBacklog } from './queues/series-backlog';
import type { VisibleQueue, VisibleWork } from './queues/visible-queue';
import type { FilmPass, VodRowsCache } from './queues/vod-rows-cache';
import { isUnread, visibleFiles } from './visible-files';

const SERIES_PER_BATCH = 2;

export type BatchDeps = EnrichmentDeps & {
  gate: PlaybackGate;
  recorder: LanguageRecorder;
  visible: VisibleQueue;
  backlog: SeriesBacklog;
  accounts: AccountWatch;
};

export type EnrichBatchResult = {
  /** Calls to a panel about a film. */
  probed: number;
  /** Header reads, those for the backlog's series aside. */
  headers: number;
  /** Series taken from the backlog. */
  series: number;
  /** Works rebuilt. */
  visible: number;
  paused: boolean;
};

type PanelFile = { file: Variant; origin: PanelOrigin; isRetry: boolean };

/** One round of the four passes. `limit` bounds the requests of each, and three failures in a row end it. */
export class EnrichBatch {
  private readonly done = { probed: 0, headers: 0, series: 0 };
  private readonly rebuiltKeys = new Set<string>();
  private readonly skippedSources = new Set<string>();
  private readonly panels: Panels;

  constructor(
    private readonly deps: BatchDeps,
    private readonly films: VodRowsCache,
    private readonly limit: number,
    /** Ends it after the works on screen, unless a file of theirs was read. */
    private readonly isForScreen = false,
  ) {
    this.panels = new Panels(deps);
  }

  /** Whether files were left alone that can probably be read soon. */
  get isWaiting(): boolean {
    return [...this.skippedSources].some((sourceId) => this.deps.accounts.mayComeFree(sourceId));
  }

  async run(): Promise<EnrichBatchResult> {
    await this.deps.gate.untilForeground();
    if (await isPaused(this.deps)) return this.result(true);
    const paused = await this.runPasses();
    const { probed, headers, series } = this.done;
    await rememberProbePause(this.deps, paused, probed + headers + series);
    return this.result(paused);
  }

  /** Returns whether a pass ended on too many failures. */
  private async runPasses(): Promise<boolean> {
    if ((await this.panels.sourceIds()).length === 0) return false;
    for (const pass of [this.probeVisible, this.probeHeaders, this.probeSeriesBacklog, this.probePanels]) {
      const strikes = new Strikes();
      await pass.call(this, strikes);
      if (strikes.isOut) return true;
      if (this.isForScreen && this.done.headers === 0) break;
    }
    return false;
  }

  private async probeVisible(strikes: Strikes): Promise<void> {
    const { visible, gate, store } = this.deps;
    const leftAlone: VisibleWork[] = [];
    while (this.done.headers < this.limit && !strikes.isOut) {
      const work = visible.next();
      if (!work) break;
      await gate.untilPlaybackEnds();
      const item = await store.vod.get(work.kind, work.id);
      // Not the files' language: the episodes of a French series may have none of their own.
      const isHidden = (item?.movie ?? item?.series)?.language === 'und';
      if (gate.isOnMobileData && !isHidden) continue;
      const files = await visibleFiles(this.deps, work);
      this.done.headers += await this.readHeaders(files, strikes, isHidden);
      if (files.some(({ sourceId }) => this.skippedSources.has(sourceId))) leftAlone.push(work);
    }
    if (this.isWaiting) visible.add(leftAlone);
  }

  private async probeHeaders(strikes: Strikes): Promise<void> {
    const { gate } = this.deps;
    // Those on screen count too: as long as there are more, no other film is read.
    while (this.done.headers < this.limit && !strikes.isOut && !gate.isOnMobileData) {
      const film = await this.nextFilm('header', (file) => isUnread(this.deps, file), this.skippedSources);
      if (!film) return;
      if (await this.readHeader(film, strikes)) this.done.headers++;
      else this.films.putBack(film.file, film.isRetry);
    }
  }

  private async probeSeriesBacklog(strikes: Strikes): Promise<void> {
    const { backlog, gate, logger } = this.deps;
    while (this.done.series < SERIES_PER_BATCH && !strikes.isOut && !gate.isOnMobileData) {
      const id = await backlog.next();
      if (id === null) return;
      await gate.untilPlaybackEnds();
      const files = await visibleFiles(this.deps, { kind: 'series', id }).catch((error: unknown) => {
        logger.warn('series-episodes-failed', { error: describeError(error) });
        strikes.note(true);
        return [];
      });
      await this.readHeaders(files, strikes);
      const leftAlone = files.find(({ sourceId }) => this.skippedSources.has(sourceId));
      if (leftAlone) await backlog.putOff(id, leftAlone.sourceId);
      else this.done.series++;
    }
  }

  private async probePanels(strikes: Strikes): Promise<void> {
    const { gate, recorder, sleep } = this.deps;
    while (this.done.probed < this.limit && !strikes.isOut) {
      const film = await this.nextFilm('panel', awaitsPanel);
      if (!film) return;
      const movieId = xtreamMovieIdOf(film.file.entryKey);
      if (movieId === null) continue;
      await gate.untilPlaybackEnds();
      const answer = await panelProvider(this.deps, film.origin).probeVodAudio(movieId);
      if (await recorder.notePanelAnswer(film.file.id, answer)) this.rebuiltKeys.add(film.file.canonicalKey);
      this.noteAnswer('panel', film, answer === 'backoff', strikes);
      this.done.probed++;
      await sleep(PROBE_INTERVAL_MS);
    }
  }

  private noteAnswer(pass: FilmPass, film: PanelFile, hasFailed: boolean, strikes: Strikes): void {
    strikes.note(hasFailed, film.isRetry);
    if (!film.isRetry) this.films.noteAnswer(pass, film.file.sourceId, hasFailed);
  }

  /** Skips the films that something else has settled since they were queued. */
  private async nextFilm(
    pass: FilmPass,
    isStillWanted: (file: Variant) => boolean | Promise<boolean>,
    skippedSources?: ReadonlySet<string>,
  ): Promise<PanelFile | null> {
    const { gate, store, slicer } = this.deps;
    for (;;) {
      const queued = await this.films.next(pass, skippedSources);
      if (!queued) return null;
      await gate.untilPlaybackEnds();
      const file = await store.library.variant(queued.id);
      const origin = file && (await this.panels.originOf(file));
      if (origin && (await isStillWanted(file))) return { file, origin, isRetry: queued.isRetry };
      await slicer().maybeYield();
    }
  }

  /** Returns how many of the files were read: files from playlists are never read. */
  private async readHeaders(files: readonly Variant[], strikes: Strikes, isHidden = false): Promise<number> {
    let reads = 0;
    for (const file of files) {
      if (strikes.isOut) break;
      const origin = await this.panels.originOf(file);
      if (origin && (await this.readHeader({ file, origin, isRetry: false }, strikes, isHidden))) reads++;
    }
    return reads;
  }

  /** False when the file was left alone: its account is full, or the phone has left the Wi-Fi. */
  private async readHeader(film: PanelFile, strikes: Strikes, isHidden = false): Promise<boolean> {
    const { http, logger, gate, recorder, accounts, sleep } = this.deps;
    const { file, origin } = film;
    const url = resolveLocator(file.locator, origin);
    // Asked before each attempt: a viewing may have interrupted the last one for hours.
    const verdict = await gate.betweenViewings(async (signal) => {
      const isFull = await accounts.isFull(file.sourceId, origin);
      if (isFull || (gate.isOnMobileData && !isHidden) || signal.aborted) return null;
      const outcome = await probeContainerHeader(url, { http, logger: logger.child('header'), signal });
      // The panel also counts a read that playback has just interrupted.
      if (signal.aborted || wasServed(outcome)) accounts.noteRead(file.sourceId);
      return outcome;
    });
    if (!verdict) {
      this.skippedSources.add(file.sourceId);
      return false;
    }
    this.noteAnswer('header', film, verdict.kind === 'error', strikes);
    if (await recorder.noteHeader(file.id, verdict)) this.rebuiltKeys.add(file.canonicalKey);
    // A panel cuts off the older stream: somebody may have begun to watch, whom the next read would cut off in turn. So
    // the account is asked about again first, once that viewer had time to return. A film that has failed before is
    // probably dead, and isn't worth that wait.
    const wasCutOff = verdict.kind === 'error' && verdict.status === null;
    if (wasCutOff) accounts.doubt(file.sourceId);
    // Two televisions that reads cut off in turn are never counted together. So the last connection gets that wait after
    // each read.
    const mayCutOff = (wasCutOff && !film.isRetry) || accounts.hasOneLeft(file.sourceId);
    await sleep(mayCutOff ? PLAYBACK_QUIET_MS : PROBE_INTERVAL_MS);
    return true;
  }

  private result(paused: boolean): EnrichBatchResult {
    return { ...this.done, visible: this.rebuiltKeys.size, paused };
  }
}

function wasServed({ status }: HeaderProbeVerdict): boolean {
  return status === 200 || status === 206;
}
