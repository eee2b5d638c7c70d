/*
 * Carries one queued row through a single download attempt and records how it ended. A run
 * resolves the address, takes the size of the file on disk as the resume point, hands both to the
 * transport and turns the result into an update of the row. While bytes arrive, callbacks feed the
 * live counts in the shared download state, and a timer cuts a connection that has gone silent. An
 * abort only records its reason and closes the connection; the run itself still settles the row.
 */
import { orNull, TimerSlot } from '@/core/base';
import { readSourceSecret } from '@/core/device';
import { isWebAddress, resolveHeaders, resolveLocator } from '@/core/sources';
import type { DownloadFailReason, DownloadPatch, DownloadRow } from '@/core/store';
import type { TransportRequest, TransportResult } from './download-adapters';
import type { DownloadState } from './download-state';
import { removeFile } from './folder';
import { type AbortReason, afterTransfer } from './queue-rules';
import type { RetryTimes } from './retry-times';
import { admit, effectiveQuota, usedBytes } from './space';

const STALL_MS = 45_000;

type Target = Pick<TransportRequest, 'url' | 'headers'>;

/** One attempt to download one row, from resolving its address to saving the outcome. */
export class ActiveTransfer {
  private readonly connection = new AbortController();
  private readonly stallWatch: TimerSlot;
  private why: AbortReason | null = null;
  private startBytes = 0;
  private lastProgressAt = 0;
  private hasWritten = false;
  private hasStalled = false;

  constructor(
    readonly row: DownloadRow,
    private readonly state: DownloadState,
    private readonly retries: RetryTimes,
  ) {
    this.stallWatch = new TimerSlot(state.context.timers);
  }

  get isAborted(): boolean {
    return this.why !== null;
  }

  abort(why: AbortReason): void {
    // The reason is set before the connection closes, because settling passes it on to tell a
    // requested stop from a failed transfer.
    this.why = why;
    this.stallWatch.cancel();
    this.connection.abort();
  }

  async run(): Promise<void> {
    const { row, state } = this;
    const target = await orNull(() => this.resolveAddress(), state.context.logger, 'address_not_resolved');
    if (target === null) return this.fail('unavailable', { bytesDone: 0 });
    try {
      // The file decides where to resume, not the row, whose saved count may lag behind what was
      // written.
      this.startBytes = await this.readSize();
      state.liveBytes.set(row.itemId, this.startBytes);
      await state.update(row.itemId, { status: 'downloading', bytesDone: this.startBytes });
      state.publish();
      await this.settle(await this.runTransport(target));
    } finally {
      // Cleared even when settling throws, so that no live count outlives its attempt.
      state.liveBytes.delete(row.itemId);
      state.totals.delete(row.itemId);
    }
  }

  private async resolveAddress(): Promise<Target> {
    const { row } = this;
    const { secrets, store } = this.state.context;
    const credentials = (await readSourceSecret(secrets, row.sourceId))?.streamCredentials;
    // The panel may have moved to another address since the title was added.
    const listed = await store.library.variant(row.variantId);
    // The library's address is used only while the variant still belongs to the row's source;
    // otherwise the address saved in the row serves.
    const isCurrent = listed?.sourceId === row.sourceId && isWebAddress(listed.locator);
    const { locator, headers } = isCurrent ? listed : row;
    return { url: resolveLocator(locator, credentials), headers: resolveHeaders(headers, credentials) };
  }

  private async runTransport(target: Target): Promise<TransportResult> {
    const { adapters, now, logger } = this.state.context;
    this.lastProgressAt = now();
    this.watchForStall();
    try {
      return await adapters.transport.run({
        ...target,
        path: adapters.files.pathOf(this.row.fileName),
        resumeFrom: this.startBytes,
        knownTotal: this.row.bytesTotal,
        signal: this.connection.signal,
        onProgress: (bytesDone, bytesTotal) => this.noteProgress(bytesDone, bytesTotal),
        admit: (remainingBytes, keptBytes) => this.findRefusal(remainingBytes, keptBytes),
      });
    } catch (error) {
      logger.warn('transport_threw', { error });
      // A throw becomes an ordinary network failure, so it goes through the same settling as any
      // other result.
      return { outcome: 'failed', failure: 'network', bytesDone: this.startBytes, bytesTotal: null };
    } finally {
      this.stallWatch.cancel();
    }
  }

  private watchForStall(): void {
    this.stallWatch.arm(() => {
      // Progress doesn't rearm the timer, so the silence is measured when it fires. With the last
      // bytes at 30 s, the check at 45 s sees 15 s and arms again; the one at 90 s sees 60 s and
      // aborts.
      this.hasStalled = this.state.context.now() - this.lastProgressAt >= STALL_MS;
      if (this.hasStalled) this.abort('network');
      else this.watchForStall();
    }, STALL_MS);
  }

  private noteProgress(bytesDone: number, bytesTotal: number | null): void {
    const { row, state } = this;
    const { now, logger } = state.context;
    this.lastProgressAt = now();
    state.liveBytes.set(row.itemId, bytesDone);
    // Only the first report of an attempt can save a total, which spares the store a write for
    // each later one.
    if (bytesTotal !== null && !this.hasWritten) {
      state.totals.set(row.itemId, bytesTotal);
      // Saved at once: after a kill, it is what tells whether the server still offers the same file.
      void orNull(() => state.update(row.itemId, { bytesTotal }), logger, 'size_not_saved');
    }
    this.hasWritten = true;
    state.publishProgress();
  }

  private async findRefusal(
    remainingBytes: number | null,
    keptBytes: number,
  ): Promise<'quota' | 'space' | null> {
    const { row, state } = this;
    await state.readFreeSpace();
    // The bytes beyond `keptBytes` are about to be freed.
    const freeBytes = state.freeBytes + (state.liveBytes.get(row.itemId) ?? 0) - keptBytes;
    // The row's own bytes leave the sum and only those that stay come back. With 1.5 GB on disk
    // and a file about to be emptied, `keptBytes` is 0 and the row counts for nothing.
    const used = usedBytes(state.rows.filter(({ itemId }) => itemId !== row.itemId)) + keptBytes;
    const quotaBytes = effectiveQuota(state.settings, freeBytes, used);
    const admission = admit({ remainingBytes, usedBytes: used, quotaBytes, freeBytes });
    return admission.ok ? null : admission.reason;
  }

  private async settle(result: TransportResult): Promise<void> {
    const { row, state, retries, why } = this;
    const verdict = afterTransfer({
      result,
      why,
      previousAttempts: row.attempts,
      startedAt: this.startBytes,
    });
    const hasGained = result.bytesDone > this.startBytes;
    // A stall after new bytes isn't a silence: the server did send something during this attempt.
    retries.countSilence(row.itemId, this.hasStalled && !hasGained);

    const bytesDone = await this.readSize();
    // After a restart that was decided but never began, the file is still the old one, with its old total.
    const announced = this.hasWritten || bytesDone === result.bytesDone ? result.bytesTotal : null;
    const reached = { bytesDone, bytesTotal: announced ?? row.bytesTotal };

    switch (verdict.kind) {
      case 'complete':
        // A reported completion is checked against the disk: 900 bytes of 1000 fail as a network
        // error, and so does an empty file. Without a known total, one byte is enough.
        if (bytesDone === 0 || bytesDone < (reached.bytesTotal ?? 0)) return this.fail('network', reached);
        return this.complete(bytesDone, reached.bytesTotal ?? bytesDone);
      case 'park':
        // Without a status nothing is written, and the row stays as it is.
        if (verdict.status) await state.update(row.itemId, { ...reached, status: verdict.status });
        return;
      case 'retry':
        retries.postpone(row.itemId, verdict.delayMs);
        return state.update(row.itemId, { ...reached, status: 'queued', attempts: verdict.attempts });
      case 'fail': {
        const isFull = verdict.reason === 'quota' || verdict.reason === 'space';
        // A body without a size ran out of room, so nothing tells how much more it would need. Its
        // partial file is removed instead of holding that room.
        const isEndless = isFull && this.hasWritten && result.bytesTotal === null;
        const { adapters, logger } = state.context;
        const isGone = isEndless && (await removeFile(adapters.files, row.fileName, logger));
        // Zero is recorded only once the file is gone; if the removal fails, the row keeps the
        // measured size.
        return this.fail(verdict.reason, isGone ? { bytesDone: 0 } : reached);
      }
    }
  }

  private async complete(bytesDone: number, bytesTotal: number): Promise<void> {
    const { row, state } = this;
    const { now, logger } = state.context;
    const completion = { bytesDone, bytesTotal, completedAt: now(), attempts: 0, failReason: null };
    // Saved before it is announced, so that a listener hears only of a completion that the store
    // holds.
    await state.update(row.itemId, { ...completion, status: 'completed' });
    this.retries.forget(row.itemId);
    state.announce(row, { type: 'completed' });
    // The file is complete even if its expiry warning can't be scheduled: the next sweep tries again.
    await orNull(() => state.reconcileWarnings(), logger, 'warnings_not_reconciled');
  }

  private async fail(reason: DownloadFailReason, reached: DownloadPatch): Promise<void> {
    await this.state.update(this.row.itemId, { ...reached, status: 'failed', failReason: reason });
    this.state.announce(this.row, { type: 'failed', reason });
  }

  private async readSize(): Promise<number> {
    return (await this.state.context.adapters.files.size(this.row.fileName)) ?? 0;
  }
}
