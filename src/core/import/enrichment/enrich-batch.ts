import { describeError } from '@/core/base';
import { type PanelOrigin, panelProvider } from '@/core/import/panel-access';
import { resolveLocator, xtreamMovieIdOf } from '@/core/sources';
import type { Variant } from '@/core/store';
import type { AccountWatch } from './account-watch';
import type { EnrichmentDeps } from './enrichment-deps';
import { probeContainerHeader } from './header/header-probe';
import type { LanguageRecorder } from './language-recorder';
import { Panels } from './panels';
import { isPaused, rememberProbePause, Strikes } from './pauses';
import type { PlaybackGate } from './playback-gate';
import { awaitsPanel, PROBE_INTERVAL_MS } from './probe-policy';
import type { SeriesBacklog } from './queues/series-backlog';
import type { VisibleQueue } from './queues/visible-queue';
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

type PanelFile = { file: Variant; origin: PanelOrigin };
type PanelFilm = PanelFile & { isRetry: boolean };

/** One round of the four passes. `limit` bounds the requests of each, and three failures in a row end it. */
export class EnrichBatch {
  private readonly done = { probed: 0, headers: 0, series: 0 };
  private readonly rebuiltKeys = new Set<string>();
  private readonly panels: Panels;

  constructor(
    private readonly deps: BatchDeps,
    private readonly films: VodRowsCache,
    private readonly limit: number,
  ) {
    this.panels = new Panels(deps);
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
    }
    return false;
  }

  private async probeVisible(strikes: Strikes): Promise<void> {
    const { visible, gate } = this.deps;
    const enough = this.done.headers + this.limit;
    while (this.done.headers < enough && !strikes.isOut) {
      const work = visible.next();
      if (!work) return;
      await gate.untilPlaybackEnds();
      this.done.headers += await this.readHeaders(await visibleFiles(this.deps, work), strikes);
    }
  }

  private async probeHeaders(strikes: Strikes): Promise<void> {
    const { gate } = this.deps;
    for (let reads = 0; reads < this.limit && !strikes.isOut && !gate.isOnMobileData; reads++) {
      const film = await this.nextFilm(
        'header',
        async (file) => (await this.mayRead(file, strikes)) && isUnread(this.deps, file),
      );
      if (!film) return;
      this.noteAnswer('header', film, !(await this.readHeader(film)), strikes);
      this.done.headers++;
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
      if (files[0] && !(await this.mayRead(files[0], strikes))) {
        await backlog.putOff(id, files[0].sourceId);
        continue;
      }
      this.done.series++;
      await this.readHeaders(files, strikes);
    }
  }

  private async probePanels(strikes: Strikes): Promise<void> {
    const { gate, recorder, sleep } = this.deps;
    const enough = this.done.probed + this.limit;
    while (this.done.probed < enough && !strikes.isOut) {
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

  /**
   * Whether a file that no screen shows may be read: not on mobile data, nor while its panel's account is full.
   * The other two passes go on until that is certain.
   */
  private async mayRead({ sourceId }: Variant, strikes: Strikes): Promise<boolean> {
    const { gate, accounts, sleep } = this.deps;
    while (!gate.isOnMobileData && !strikes.isOut) {
      const isFull = await accounts.isFull(sourceId);
      if (isFull === false) return true;
      if (isFull) break;
      await sleep(PROBE_INTERVAL_MS);
      await this.probeVisible(strikes);
      await this.probePanels(strikes);
    }
    this.films.putOff('header', sourceId);
    return false;
  }

  private noteAnswer(pass: FilmPass, film: PanelFilm, hasFailed: boolean, strikes: Strikes): void {
    strikes.note(hasFailed, film.isRetry);
    if (!film.isRetry) this.films.noteAnswer(pass, film.file.sourceId, hasFailed);
  }

  /** Skips the films that something else has settled since they were queued. */
  private async nextFilm(
    pass: FilmPass,
    isStillWanted: (file: Variant) => boolean | Promise<boolean>,
  ): Promise<PanelFilm | null> {
    const { gate, store, slicer } = this.deps;
    for (;;) {
      const queued = await this.films.next(pass);
      if (!queued) return null;
      await gate.untilPlaybackEnds();
      const file = await store.library.variant(queued.id);
      const origin = file && (await this.panels.originOf(file));
      if (origin && (await isStillWanted(file))) return { file, origin, isRetry: queued.isRetry };
      await slicer().maybeYield();
    }
  }

  /** Returns how many of the files were read: files from playlists are never read. */
  private async readHeaders(files: readonly Variant[], strikes: Strikes): Promise<number> {
    let reads = 0;
    for (const file of files) {
      if (strikes.isOut) break;
      const origin = await this.panels.originOf(file);
      if (!origin) continue;
      strikes.note(!(await this.readHeader({ file, origin })));
      reads++;
    }
    return reads;
  }

  /** False when the read failed. */
  private async readHeader({ file, origin }: PanelFile): Promise<boolean> {
    const { http, logger, gate, recorder, accounts, sleep } = this.deps;
    const url = resolveLocator(file.locator, origin);
    const verdict = await gate.betweenViewings((signal) =>
      probeContainerHeader(url, { http, logger: logger.child('header'), signal }),
    );
    accounts.noteRead(file.sourceId);
    if (await recorder.noteHeader(file.id, verdict)) this.rebuiltKeys.add(file.canonicalKey);
    await sleep(PROBE_INTERVAL_MS);
    return verdict.kind !== 'error';
  }

  private result(paused: boolean): EnrichBatchResult {
    return { ...this.done, visible: this.rebuiltKeys.size, paused };
  }
}
