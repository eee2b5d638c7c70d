import {
  type Clock,
  LOCAL_SOURCE_ID,
  LOCAL_VARIANT_PREFIX,
  type Logger,
  orNull,
  type PlayRequest,
  type PlayVariant,
  silentLogger,
  systemClock,
  systemTimers,
  type Timers,
} from '@/core/base';
import { type NotificationPort, UNSUPPORTED_NOTIFICATIONS } from '@/core/device';
import { type DownloadAdapters, type NetworkKind, NO_DOWNLOAD_ADAPTERS } from './download-adapters';
import { isShown } from './download-row';
import { type DownloadContext, type DownloadEvent, DownloadState } from './download-state';
import { reconcileFiles } from './folder';
import { followTitles } from './follow-titles';
import { type EnqueueResult, Intake, type RequestFactory, type SeriesRefs } from './intake';
import type { EpisodeRef } from './next-episodes';
import {
  downloadedRequest,
  type LibraryRequests,
  nextDownloadedRequest,
  versionToRetry,
} from './play-request';
import { PlaybackHold, type PlayerActivity } from './playback-hold';
import { DOWNLOAD_SETTINGS_KEY, type DownloadPolicy, readDownloadSettings } from './policy';
import { RowActions } from './row-actions';
import { deleteExpired, learnViewing, type SweepResult } from './sweep';
import { TransferQueue } from './transfer-queue';
import type { DownloadsView } from './view';

const SUMMARY_SEEN_KEY = 'downloads.summary-seen';

export type DownloadServiceDeps = Pick<DownloadContext, 'store' | 'secrets' | 'adult'> & {
  vod: LibraryRequests;
  /** Null on a host that can't download. */
  adapters: DownloadAdapters | null;
  notifications?: NotificationPort;
  now?: Clock;
  timers?: Timers;
  logger?: Logger;
};

/** Keeps films and episodes on the device, to be watched without a connection. */
export class DownloadService {
  readonly supported: boolean;
  private readonly vod: LibraryRequests;
  private readonly context: DownloadContext;
  private readonly state: DownloadState;
  private readonly queue: TransferQueue;
  private readonly intake: Intake;
  private readonly actions: RowActions;
  private readonly playback: PlaybackHold;
  /** Set from a `start` until `stop`. */
  private session: { stopWatching(): void; isPrepared: boolean } | null = null;

  constructor({ vod, store, secrets, adult, adapters, ...optional }: DownloadServiceDeps) {
    this.supported = adapters !== null;
    this.vod = vod;
    this.context = {
      store,
      secrets,
      adult,
      adapters: adapters ?? NO_DOWNLOAD_ADAPTERS,
      supported: this.supported,
      notifications: optional.notifications ?? UNSUPPORTED_NOTIFICATIONS,
      now: optional.now ?? systemClock,
      timers: optional.timers ?? systemTimers,
      logger: (optional.logger ?? silentLogger).child('downloads'),
    };
    this.state = new DownloadState(this.context);
    this.queue = new TransferQueue(this.state);
    this.intake = new Intake(this.state, this.queue);
    this.actions = new RowActions(this.state, this.queue);
    this.playback = new PlaybackHold(this.state, this.queue);
  }

  readonly subscribe = (listener: () => void): (() => void) => this.state.viewChanges.subscribe(listener);

  /** The same object until the listeners are called. */
  readonly getView = (): DownloadsView => this.state.view;

  /** The listeners of the view also hear of its changes. */
  get network(): NetworkKind {
    return this.state.network;
  }

  onEvent(listener: (event: DownloadEvent) => void): () => void {
    return this.state.events.subscribe(listener);
  }

  /** Call this when the app starts, and each time it returns to the foreground. */
  async start(): Promise<void> {
    if (!this.supported) return;
    const { state, queue } = this;
    const { adapters } = this.context;
    this.session ??= { stopWatching: this.watchNetwork(), isPrepared: false };
    const { session } = this;
    await state.turns.enqueue(async () => {
      await adapters.files.ensureFolder();
      state.settings = await this.readSettings();
      if (!session.isPrepared) await this.prepare();
      session.isPrepared = true;
    });
    await this.sweep();
    if (this.session === session) queue.open();
  }

  stop(): void {
    this.session?.stopWatching();
    this.session = null;
    this.playback.stop();
    this.queue.close();
  }

  /** The stored settings. The view only has them once the service has started. */
  async readSettings(): Promise<DownloadPolicy> {
    return readDownloadSettings(await this.context.store.kv.get(DOWNLOAD_SETTINGS_KEY));
  }

  async setSettings(change: Partial<DownloadPolicy>): Promise<DownloadPolicy> {
    const settings = await this.state.turns.enqueue(async () => {
      this.state.settings = await this.context.store.kv.update(DOWNLOAD_SETTINGS_KEY, (stored) =>
        readDownloadSettings({ ...readDownloadSettings(stored), ...change }),
      );
      return this.state.settings;
    });
    await this.sweep();
    this.queue.judgeNetwork();
    return settings;
  }

  /** The variant, when one is named, is tried first. */
  enqueueMovie(movieId: string, variantId?: string): Promise<EnqueueResult> {
    return this.enqueue([() => this.vod.movieRequest(movieId, variantId)], variantId);
  }

  enqueueEpisodes(seriesId: string, refs: readonly EpisodeRef[]): Promise<EnqueueResult> {
    const factories = refs.map((ref) => () => this.vod.episodeRequest(seriesId, ref.season, ref.episode));
    return this.enqueue(factories, undefined, { seriesId, refs });
  }

  async enqueue(
    factories: readonly RequestFactory[],
    variantId?: string,
    series?: SeriesRefs,
  ): Promise<EnqueueResult> {
    if (!this.supported) return { ok: false, reason: 'unsupported', added: 0 };
    return this.intake.enqueue(factories, variantId, series);
  }

  pause(itemId: string): Promise<void> {
    return this.actions.pause(itemId);
  }

  resume(itemId: string): Promise<void> {
    return this.actions.resume(itemId);
  }

  /** Downloads a failed or expired title again, from its first byte. */
  async retry(itemId: string): Promise<void> {
    const findVersion = () => versionToRetry(this.context, this.vod, itemId);
    await this.actions.retry(itemId, await orNull(findVersion, this.context.logger, 'version_not_found'));
  }

  keep(itemId: string, kept: boolean): Promise<void> {
    return this.actions.keep(itemId, kept);
  }

  async remove(itemId: string): Promise<void> {
    await this.actions.removeWhere((row) => row.itemId === itemId);
  }

  /**
   * Returns how many rows were removed. Titles that the adult lock hides stay: the user didn't see them in
   * the list.
   */
  removeAll(): Promise<number> {
    return this.actions.removeWhere((row) => isShown(row, this.context.adult.isUnlocked()));
  }

  async dismissExpired(): Promise<void> {
    await this.actions.removeWhere(({ status }) => status === 'expired');
    await this.acknowledgeSummary();
  }

  async acknowledgeSummary(): Promise<void> {
    const { store, now } = this.context;
    this.state.summarySeenAt = now();
    await store.kv.set(SUMMARY_SEEN_KEY, this.state.summarySeenAt);
    this.state.publish();
  }

  /** Await this before starting a stream: it resolves once the running transfer has released the connection. */
  async yieldToPlayback(): Promise<void> {
    if (this.supported) await this.playback.yield();
  }

  /** While this is true, an account that seems full may only be counting a download. */
  isCountedAsStream(): boolean {
    return this.queue.isCountedAsStream;
  }

  onPlayerState(activity: PlayerActivity): void {
    if (this.supported) this.playback.follow(activity);
  }

  async askNotifications(): Promise<'unsupported' | 'granted' | 'denied'> {
    const { notifications, logger } = this.context;
    if (!notifications.supported) return 'unsupported';
    if ((await orNull(() => notifications.request(), logger, 'permission_not_asked')) !== 'granted')
      return 'denied';
    await this.state.reconcileWarnings();
    return 'granted';
  }

  /** What to play for a download, whether or not its title is still in the library. */
  requestFor(itemId: string): Promise<PlayRequest | null> {
    return downloadedRequest(this.context, this.vod, itemId);
  }

  /** The episode to play after a downloaded one when the library names none. */
  requestAfter(itemId: string): Promise<PlayRequest | null> {
    return nextDownloadedRequest(this.context, this.vod, itemId);
  }

  /**
   * The request with the item's downloaded file ahead of its own variants, when there is such a file. Another
   * version that the user picked stays first.
   */
  async localRequest(request: PlayRequest): Promise<PlayRequest> {
    const { store, adapters } = this.context;
    const row = this.supported ? await store.downloads.get(request.item.id) : null;
    if (row?.status !== 'completed' || !(await adapters.files.size(row.fileName))) return request;
    const local: PlayVariant = {
      id: `${LOCAL_VARIANT_PREFIX}${row.itemId}`,
      sourceId: LOCAL_SOURCE_ID,
      locator: adapters.files.playUriOf(row.fileName),
      headers: null,
      label: 'Téléchargé',
    };
    const { variants, chosenVariantId } = request;
    const isPicked = ({ id }: PlayVariant) => id === chosenVariantId && id !== row.variantId;
    const others = variants.filter((variant) => !isPicked(variant));
    return { ...request, variants: [...variants.filter(isPicked), local, ...others] };
  }

  hasLocal(itemId: string): boolean {
    return this.state.view.readyIds.has(itemId);
  }

  /** Learns what has been watched, dates the next deletions and their warnings, and deletes what is due. */
  async sweep(): Promise<SweepResult> {
    if (!this.supported) return { expired: 0, freedBytes: 0 };
    const { state } = this;
    const { store, adapters, now, logger } = this.context;
    return state.turns.enqueue(async () => {
      // After a start that failed, the defaults would delete files that the user's own settings keep.
      state.settings = await this.readSettings();
      await state.reload();
      await followTitles(state, this.queue);
      if (await learnViewing(store, state.rows)) await state.reload();
      await state.reconcileWarnings();
      const { rows, playingId } = state;
      const { files } = adapters;
      const result = await deleteExpired({ store, files, rows, now: now(), playingId, logger });
      await state.reload();
      state.publish();
      return result;
    });
  }

  private watchNetwork(): () => void {
    return this.context.adapters.network.watch((network) => {
      this.state.network = network;
      this.queue.judgeNetwork();
    });
  }

  private async prepare(): Promise<void> {
    const { state } = this;
    const { store, adapters, logger } = this.context;
    // A transfer from before `stop` may still be writing.
    await this.queue.abortActive('network');
    const seenAt = await store.kv.get(SUMMARY_SEEN_KEY);
    state.summarySeenAt = typeof seenAt === 'number' ? seenAt : 0;
    state.network = (await orNull(() => adapters.network.current(), logger, 'network_not_read')) ?? 'unknown';
    state.artworks = await reconcileFiles(
      store.downloads,
      adapters.files,
      await store.downloads.all(),
      logger,
    );
  }
}
