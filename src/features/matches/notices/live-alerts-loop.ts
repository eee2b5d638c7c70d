import { type Logger, MINUTE_MS, orNull, TimerSlot, type Timers } from '@/core/base';
import type { LiveAlertsService } from '@/core/notices';
import type { ScoreEvent } from '@/core/sports';
import type { FollowedStore } from '@/state';

const RETRY_MS = MINUTE_MS;

export type LiveAlertsLoopDeps = {
  liveAlerts: Pick<LiveAlertsService, 'poll' | 'onWakeUp'>;
  foreground: FollowedStore<boolean>;
  isPlaying(): boolean;
  /** Only in the foreground: in the background the service notifies by itself. */
  onEvents(events: readonly ScoreEvent[]): void;
  timers: Timers;
  logger: Logger;
};

/** Polls the live alerts at the pace they ask for, while the app is in front or playing. */
export class LiveAlertsLoop {
  private readonly timer: TimerSlot;
  private isStarted = false;
  private isPolling = false;
  private isAskedAgain = false;

  constructor(private readonly deps: LiveAlertsLoopDeps) {
    this.timer = new TimerSlot(deps.timers);
  }

  /** Returns the function that ends the loop. */
  start(): () => void {
    const { foreground, liveAlerts } = this.deps;
    const stopFollowingApp = foreground.subscribe(() => foreground.get() && this.pollNow());
    const stopFollowingAlerts = liveAlerts.onWakeUp(() => this.pollNow());
    this.isStarted = true;
    this.pollNow();
    return () => {
      this.isStarted = false;
      this.timer.cancel();
      stopFollowingApp();
      stopFollowingAlerts();
    };
  }

  /** A poll under way has already read what is followed, so another comes right after it. */
  pollNow(): void {
    if (this.isPolling) this.isAskedAgain = true;
    else if (this.isStarted) void this.poll();
  }

  private async poll(): Promise<void> {
    const { liveAlerts, foreground, isPlaying, onEvents, logger } = this.deps;
    const isInFront = foreground.get();
    this.timer.cancel();
    this.isAskedAgain = false;
    if (!isInFront && !isPlaying()) return;

    this.isPolling = true;
    const mode = isInFront ? 'foreground' : 'background';
    const result = await orNull(() => liveAlerts.poll(mode), logger, 'live_poll_failed');
    this.isPolling = false;
    if (!this.isStarted) return;

    if (isInFront && result?.events.length) onEvents(result.events);
    const delayMs = result ? result.nextDelayMs : RETRY_MS;
    if (this.isAskedAgain) this.pollNow();
    else if (delayMs !== null) this.timer.arm(() => this.pollNow(), delayMs);
  }
}
