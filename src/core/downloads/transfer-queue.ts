import { orNull, TimerSlot } from '@/core/base';
import { GUARD_OWN_RELEASE_MS } from '@/core/playback';
import type { DownloadRow } from '@/core/store';
import { ActiveTransfer } from './active-transfer';
import type { DownloadState } from './download-state';
import { type AbortReason, networkHold, nextRetryAt, pickNext } from './queue-rules';
import { RetryTimes, retryDelayMs } from './retry-times';

/** Runs the queued rows, one at a time, while it is open and not on hold. */
export class TransferQueue {
  readonly retries: RetryTimes;
  private readonly retryTimer: TimerSlot;
  private active: { transfer: ActiveTransfer; done: Promise<void> } | null = null;
  private isOpen = false;
  private releasedAt = Number.NEGATIVE_INFINITY;

  constructor(private readonly state: DownloadState) {
    this.retries = new RetryTimes(state.context.now);
    this.retryTimer = new TimerSlot(state.context.timers);
  }

  /** The row being transferred, unless it is being stopped already. */
  get runningRow(): DownloadRow | null {
    const transfer = this.active?.transfer;
    return transfer && !transfer.isAborted ? transfer.row : null;
  }

  /** Whether an account may count a stream that is, or just was, a download of this device. */
  get isCountedAsStream(): boolean {
    return this.active !== null || this.state.context.now() - this.releasedAt < GUARD_OWN_RELEASE_MS;
  }

  open(): void {
    this.isOpen = true;
    this.pump();
  }

  close(): void {
    this.isOpen = false;
    this.retryTimer.cancel();
    void this.abortActive('network');
  }

  /** Starts the next row, if one may start. */
  pump(): void {
    const { turns, context } = this.state;
    void orNull(() => turns.enqueue(() => this.startNext()), context.logger, 'queue_not_started');
  }

  /** Resolves once the transfer has settled. Never rejects. */
  async abortActive(why: AbortReason): Promise<void> {
    const { active } = this;
    active?.transfer.abort(why);
    await active?.done;
  }

  /** Call this when the network or the Wi-Fi setting changes. */
  judgeNetwork(): void {
    const { state } = this;
    if (networkHold(state.network, state.settings.wifiOnly)) void this.abortActive('network');
    else this.pump();
    state.publish();
  }

  private async startNext(): Promise<void> {
    const { state } = this;
    if (this.active) return;
    if (this.isOpen) await this.reloadRows();
    if (!this.isOpen) return;
    const times = { now: state.context.now(), retryAt: this.retries.retryAt };
    const network = networkHold(state.network, state.settings.wifiOnly);
    const row = pickNext(state.rows, { ...times, playbackHolds: state.playbackHolds, network });
    this.retryTimer.cancel();
    if (row) {
      const transfer = new ActiveTransfer(row, state, this.retries);
      state.activeId = row.itemId;
      this.active = { transfer, done: this.run(transfer) };
      return;
    }
    const retryAt = nextRetryAt(state.rows, times);
    if (retryAt !== null) this.retryTimer.arm(() => this.pump(), retryAt - times.now);
    state.publish();
  }

  /** While no transfer runs, a row still marked as downloading is one whose end could not be saved. */
  private async reloadRows(): Promise<void> {
    const { state } = this;
    await state.reload();
    for (const { itemId, status } of state.rows) {
      if (status === 'downloading') await state.update(itemId, { status: 'queued' });
    }
  }

  private async run(transfer: ActiveTransfer): Promise<void> {
    const { state } = this;
    const { itemId } = transfer.row;
    const { logger } = state.context;
    try {
      await transfer.run();
    } catch (error) {
      logger.warn('transfer_broke', { error });
      this.retries.postpone(itemId, retryDelayMs(1));
      await orNull(() => state.update(itemId, { status: 'queued' }), logger, 'transfer_not_requeued');
    }
    this.active = null;
    this.releasedAt = state.context.now();
    state.activeId = null;
    this.pump();
    state.publish();
  }
}
