import { LOCAL_VARIANT_PREFIX, TimerSlot } from '@/core/base';
import { holdsConnection, type PlayerStatus } from '@/core/playback';
import type { DownloadState } from './download-state';
import type { TransferQueue } from './transfer-queue';

const RESUME_AFTER_PLAYBACK_MS = 3000;
const YIELD_LAPSE_MS = 10_000;

export type PlayerActivity = {
  status: PlayerStatus;
  /** An automatic retry is pending after an error. */
  liveRetry: boolean;
  variantId: string | null;
  itemId: string | null;
};

/** Leaves the connection to playback: a subscription often allows only one stream at a time. */
export class PlaybackHold {
  private readonly yieldLapse: TimerSlot;
  private readonly resumeDelay: TimerSlot;
  private isPlayerStreaming = false;
  /** From `yield` until the player has chosen a version: it is a stream, even of a downloaded title. */
  private isStreamComing = false;

  constructor(
    private readonly state: DownloadState,
    private readonly queue: TransferQueue,
  ) {
    this.yieldLapse = new TimerSlot(state.context.timers);
    this.resumeDelay = new TimerSlot(state.context.timers);
  }

  /** Pauses the queue before a stream starts. The pause expires unless the player's state confirms it. */
  async yield(): Promise<void> {
    this.yieldLapse.arm(() => this.endYield(), YIELD_LAPSE_MS);
    this.isStreamComing = true;
    await this.hold();
  }

  follow(activity: PlayerActivity): void {
    const { state } = this;
    const playingId = activity.status === 'idle' ? null : activity.itemId;
    const isStreaming = holdsConnection(activity) && !this.isLocal(activity);
    const hasItemChanged = playingId !== state.playingId;
    // A downloaded film that still plays goes on reporting its position while the next stream is prepared.
    if (this.yieldLapse.armed && !hasItemChanged && isStreaming === this.isPlayerStreaming) return;
    this.yieldLapse.cancel();
    if (activity.variantId !== null || playingId === null) this.isStreamComing = false;
    this.isPlayerStreaming = isStreaming;
    state.playingId = playingId;
    if (this.isPlayerStreaming === state.playbackHolds) {
      if (hasItemChanged) state.publish();
    } else if (this.isPlayerStreaming) void this.hold();
    else this.release();
  }

  stop(): void {
    this.yieldLapse.cancel();
    this.resumeDelay.cancel();
    this.state.playbackHolds = this.isPlayerStreaming;
  }

  private isLocal({ variantId, itemId }: PlayerActivity): boolean {
    if (variantId !== null) return variantId.startsWith(LOCAL_VARIANT_PREFIX);
    return !this.isStreamComing && itemId !== null && this.state.view.readyIds.has(itemId);
  }

  private endYield(): void {
    this.isStreamComing = false;
    if (!this.isPlayerStreaming) this.release();
  }

  private hold(): Promise<void> {
    const { state, queue } = this;
    const row = queue.runningRow;
    const wasHeld = state.playbackHolds;
    state.playbackHolds = true;
    this.resumeDelay.cancel();
    const stopped = queue.abortActive('playback');
    if (row) state.announce(row, { type: 'paused-for-playback' });
    if (!wasHeld) state.publish();
    return stopped;
  }

  private release(): void {
    const { state, queue } = this;
    state.playbackHolds = false;
    this.resumeDelay.arm(() => {
      state.events.emit({ type: 'resumed' });
      queue.pump();
    }, RESUME_AFTER_PLAYBACK_MS);
    state.publish();
  }
}
