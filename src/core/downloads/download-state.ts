/*
 * Holds the state that the parts of the download service share, and derives from it the view that
 * listeners read. A change to a row goes to the store first; `reload` then reads the whole list
 * back, and `publish` rebuilds the view and calls the listeners. Neither `update` nor `reload`
 * publishes, so a caller that wants its change shown must call `publish` afterwards.
 */
import { type Clock, Emitter, type Logger, orNull, TaskQueue, type Timers } from '@/core/base';
import type { AdultLock, NotificationPort, SecretStore } from '@/core/device';
import type { DownloadFailReason, DownloadPatch, DownloadRow, Store } from '@/core/store';
import type { DownloadAdapters, NetworkKind } from './download-adapters';
import { isShown } from './download-row';
import { artworkFileName } from './file-names';
import { removeFile } from './folder';
import { DOWNLOAD_SETTINGS_DEFAULT } from './policy';
import { buildDownloadsView, type DownloadsView } from './view';
import { reconcileWarnings } from './warnings';

const VIEW_THROTTLE_MS = 700;

type RowEvent =
  { type: 'paused-for-playback' | 'completed' } | { type: 'failed'; reason: DownloadFailReason };

export type DownloadEvent = (RowEvent & { title: string }) | { type: 'resumed' };

export type DownloadContext = {
  store: Store;
  secrets: SecretStore;
  adapters: DownloadAdapters;
  supported: boolean;
  notifications: NotificationPort;
  adult: Pick<AdultLock, 'isUnlocked' | 'subscribe'>;
  now: Clock;
  timers: Timers;
  logger: Logger;
};

/** The state shared by the parts of the download service, and the view derived from it. */
export class DownloadState {
  /** In queue order, as last read from the store. */
  rows: readonly DownloadRow[] = [];
  /**
   * Turns true once a first `reload` has succeeded; until then, empty `rows` mean "not read yet",
   * not "no downloads".
   */
  isLoaded = false;
  settings = DOWNLOAD_SETTINGS_DEFAULT;
  network: NetworkKind = 'unknown';
  freeBytes = 0;
  playbackHolds = false;
  playingId: string | null = null;
  activeId: string | null = null;
  summarySeenAt = 0;
  artworks = new Set<string>();
  readonly liveBytes = new Map<string, number>();
  readonly totals = new Map<string, number>();

  view: DownloadsView;
  readonly viewChanges = new Emitter();
  readonly events = new Emitter<DownloadEvent>();
  /**
   * Everything that reads a row and then changes or starts it goes through this queue, except the running
   * transfer.
   */
  readonly turns = new TaskQueue();

  /**
   * Separate from `turns` because a sweep awaits `reconcileWarnings` inside its own turn: on the
   * same queue it would wait for itself.
   */
  private readonly warningTurns = new TaskQueue();
  private publishedAt = 0;

  constructor(readonly context: DownloadContext) {
    this.view = this.buildView();
    context.adult.subscribe(() => this.publish());
  }

  rowOf(itemId: string): DownloadRow | undefined {
    return this.rows.find((row) => row.itemId === itemId);
  }

  async reload(): Promise<void> {
    this.rows = await this.context.store.downloads.all();
    await this.readFreeSpace();
    this.isLoaded = true;
  }

  async readFreeSpace(): Promise<void> {
    const { adapters, logger } = this.context;
    // A failed reading keeps the last known figure, which is 0 before the first success.
    this.freeBytes =
      (await orNull(() => adapters.files.freeBytes(), logger, 'free_space_not_read')) ?? this.freeBytes;
  }

  async update(itemId: string, patch: DownloadPatch): Promise<void> {
    await this.context.store.downloads.update(itemId, patch);
    await this.reload();
  }

  /**
   * Leaves the row itself alone. The artwork is forgotten before the files go, so a view built
   * meanwhile no longer counts on it.
   */
  async deleteFilesOf({ itemId, fileName }: DownloadRow): Promise<void> {
    const { adapters, logger } = this.context;
    const artwork = artworkFileName(itemId);
    this.artworks.delete(artwork);
    for (const name of [fileName, artwork]) await removeFile(adapters.files, name, logger);
  }

  reconcileWarnings(): Promise<void> {
    const { store, notifications: port, now, logger } = this.context;
    return this.warningTurns.enqueue(async () => {
      // Read inside the turn, so that a call that had to wait works on the current rows.
      const { rows, settings, playingId } = this;
      if (await reconcileWarnings({ store, port, rows, settings, now: now(), playingId, logger }))
        await this.reload();
    });
  }

  publish(): void {
    this.publishedAt = this.context.now();
    this.view = this.buildView();
    this.viewChanges.emit();
  }

  /** Throttled: progress is reported with every chunk. */
  publishProgress(): void {
    // Progress that comes too early is dropped, not postponed: after a publish at 1000 ms, a
    // report at 1699 shows nothing and one at 1700 publishes.
    if (this.context.now() - this.publishedAt >= VIEW_THROTTLE_MS) this.publish();
  }

  /**
   * An event for a title that the adult lock hides is dropped, not held back until the lock opens.
   */
  announce(row: DownloadRow, event: RowEvent): void {
    if (isShown(row, this.context.adult.isUnlocked())) this.events.emit({ ...event, title: row.title });
  }

  private buildView(): DownloadsView {
    const { adapters, supported, now, adult } = this.context;
    const files = supported ? adapters.files : null;
    return buildDownloadsView({ ...this, files, now: now(), adultUnlocked: adult.isUnlocked() });
  }
}
