import {
  type Clock,
  clamp,
  isYoungerThan,
  MINUTE_MS,
  orNull,
  systemClock,
  systemTimers,
  TimerSlot,
  type Timers,
} from '@/core/base';

export const SYNC_INTERVAL_MS = 5 * MINUTE_MS;

const BACKOFF_BASE_MS = 30_000;
const BACKOFF_MAX_MS = 30 * MINUTE_MS;
const MIN_GAP_MS = 20_000;
// A timer set for longer fires at once.
const MAX_TIMER_MS = 2 ** 31 - 1;

export type SyncTrigger = 'start' | 'foreground' | 'interval' | 'playback' | 'manual' | 'retry' | 'share';

export type SyncRunResult = { ok: boolean; retryAfterMs?: number };

export type SyncSchedulerDeps = {
  run: (trigger: SyncTrigger) => Promise<SyncRunResult>;
  now?: Clock;
  timers?: Timers;
  random?: () => number;
};

/** Doubles with each failure, give or take a fifth, so that devices don't all come back at once. */
export function backoffDelay(failures: number, random: () => number = Math.random): number {
  const baseMs = Math.min(BACKOFF_BASE_MS * 2 ** Math.max(0, failures - 1), BACKOFF_MAX_MS);
  return Math.round(baseMs * (0.8 + 0.4 * random()));
}

/** Decides when the sync runs. Runs never overlap: triggers during a run schedule one more. */
export class SyncScheduler {
  private readonly now: Clock;
  private readonly timer: TimerSlot;
  private loop: Promise<void> | null = null;
  private pending: SyncTrigger | null = null;
  private isStopped = false;
  private lastRunAt = Number.NEGATIVE_INFINITY;
  /** After a failed run, how long all but the user and the retry are turned away. */
  private pauseMs = 0;
  private failureCount = 0;

  constructor(private readonly deps: SyncSchedulerDeps) {
    this.now = deps.now ?? systemClock;
    this.timer = new TimerSlot(deps.timers ?? systemTimers);
  }

  /** How many runs have failed in a row. */
  get failures(): number {
    return this.failureCount;
  }

  start(): void {
    this.isStopped = false;
    void this.trigger('start');
  }

  /** A run in progress is allowed to finish. */
  stop(): void {
    this.isStopped = true;
    this.pending = null;
    this.timer.cancel();
  }

  /** Resolves once the run that carries the request has ended, or at once when it is dropped. Never rejects. */
  async trigger(reason: SyncTrigger): Promise<void> {
    if (this.isStopped || this.skips(reason)) return;
    if (this.loop) this.pending = reason;
    else this.loop = this.runFrom(reason);
    await this.loop;
  }

  private skips(reason: SyncTrigger): boolean {
    if (reason === 'manual' || reason === 'retry') return false;
    const hasRunWithin = (ms: number) => isYoungerThan(ms, this.lastRunAt, this.now());
    if (hasRunWithin(this.pauseMs)) return true;
    return (reason === 'start' || reason === 'foreground') && hasRunWithin(MIN_GAP_MS);
  }

  private async runFrom(first: SyncTrigger): Promise<void> {
    for (let reason: SyncTrigger | null = first; reason; reason = this.pending) {
      this.pending = null;
      await this.once(reason);
    }
    this.loop = null;
  }

  private async once(reason: SyncTrigger): Promise<void> {
    this.timer.cancel();
    const { ok, retryAfterMs = 0 } = (await orNull(() => this.deps.run(reason))) ?? { ok: false };
    this.lastRunAt = this.now();
    if (ok) {
      this.failureCount = 0;
      this.pauseMs = 0;
      return this.arm('interval', SYNC_INTERVAL_MS);
    }
    this.failureCount++;
    this.pauseMs = clamp(retryAfterMs, backoffDelay(this.failureCount, this.deps.random), MAX_TIMER_MS);
    this.arm('retry', this.pauseMs);
  }

  private arm(reason: SyncTrigger, delayMs: number): void {
    if (!this.isStopped) this.timer.arm(() => void this.trigger(reason), delayMs);
  }
}
