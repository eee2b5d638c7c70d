import { type PlayItem, type PlayRequest, TimerSlot } from '@/core/base';
import { UP_NEXT_SECONDS, UP_NEXT_TICK_MS } from '@/core/playback/player/up-next';
import type { SessionContext } from './context';

type Phase = { name: 'idle' | 'pending' | 'closed' } | { name: 'offered'; request: PlayRequest };

/** Offers the episode after this one and counts down to it. */
export class UpNextCountdown {
  private phase: Phase = { name: 'idle' };
  private readonly timer: TimerSlot;

  constructor(
    private readonly item: PlayItem,
    private readonly context: SessionContext,
    /** Whether the viewer has paused before the end of the episode: the countdown then waits. */
    private readonly isPaused: () => boolean,
  ) {
    this.timer = new TimerSlot(context.timers);
  }

  offer(): void {
    const { deps, sleep } = this.context;
    const isDue = this.item.kind === 'series-episode' && this.phase.name === 'idle' && !sleep.holdsTitleEnd();
    if (isDue && deps.nextEpisode) void this.lookUp(deps.nextEpisode);
  }

  async launch(): Promise<void> {
    if (this.phase.name === 'offered') await this.context.playNext(this.phase.request);
  }

  /** Takes the offer back until the tail is reached again. */
  withdraw(): void {
    if (this.phase.name !== 'closed') this.leave({ name: 'idle' });
  }

  /** Refuses an offer that is being made; one may still come if none is. */
  decline(): void {
    if (this.phase.name !== 'idle') this.close();
  }

  /** No further offer for this item. */
  close(): void {
    this.leave({ name: 'closed' });
  }

  private async lookUp(nextEpisode: (item: PlayItem) => Promise<PlayRequest | null>): Promise<void> {
    const pending: Phase = { name: 'pending' };
    this.phase = pending;
    let request: PlayRequest | null;
    try {
      request = await nextEpisode(this.item);
    } catch {
      if (this.phase === pending) this.close();
      return;
    }
    if (this.phase !== pending) return;

    if (request) {
      this.phase = { name: 'offered', request: { ...request, startAtMs: 0 } };
      this.countFrom(UP_NEXT_SECONDS, request.item);
    } else {
      this.close();
      this.context.state.publish({ seriesEnded: true });
    }
  }

  private countFrom(secondsLeft: number, item: PlayItem): void {
    this.armTick(() => {
      if (secondsLeft > 1) this.countFrom(secondsLeft - 1, item);
      else void this.launch();
    });
    this.context.state.publish({ upNext: { item, secondsLeft } });
  }

  private armTick(step: () => void): void {
    this.timer.arm(() => (this.isPaused() ? this.armTick(step) : step()), UP_NEXT_TICK_MS);
  }

  private leave(phase: Phase): void {
    const wasShown = this.phase.name === 'offered';
    this.phase = phase;
    this.timer.cancel();
    if (wasShown) this.context.state.publish({ upNext: null });
  }
}
