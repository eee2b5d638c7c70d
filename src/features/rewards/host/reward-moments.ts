/*
 * Turns app start, returns to the foreground, player changes and reward events into greetings,
 * badge checks and the wave. Greetings and delayed checks go through `later`, which remembers how
 * to cancel them, while the end of the wave has a slot of its own. `start` must run first, and the
 * function it returns cancels whatever is still waiting. The day of the last welcome and the time
 * of the last check are kept in memory, so a new instance begins without them.
 */
import { type Clock, dayKey, type Logger, orNull, TimerSlot, type Timers } from '@/core/base';
import type { PlayerState } from '@/core/playback';
import { type RewardsService, unlockMessage } from '@/core/rewards';
import type { FollowedStore, RewardEvent } from '@/state';
import type { ConfettiMode } from './confetti-plan';

const GREETING_DELAY_MS = 5000;
const AFTER_GREETING_MS = 3800;
const ASKED_CHECK_DELAY_MS = 1500;
const AFTER_PLAYBACK_MS = 6000;
const CHECK_SPACING_MS = 20_000;
const MIN_WAVE_MS = 1100;

export type RewardMomentsDeps = {
  rewards: Pick<RewardsService, 'greet' | 'check' | 'noteWatching'>;
  player: {
    getState(): Pick<PlayerState, 'status'> & { item: object | null };
    subscribe(listener: () => void): () => void;
  };
  foreground: FollowedStore<boolean>;
  onReward(listener: (event: RewardEvent) => void): () => void;
  toast(text: string): void;
  celebrate(mode: ConfettiMode, emojis?: readonly string[]): void;
  showWave(isVisible: boolean): void;
  now: Clock;
  timers: Timers;
  logger?: Logger;
};

/** Decides when to greet, to look for new badges and to show the wave. */
export class RewardMoments {
  /**
   * Cancel functions of timers that have not fired yet. Each timer takes its own out when it
   * fires, so stopping touches just the ones still waiting.
   */
  private readonly pendingTimers = new Set<() => void>();
  private readonly waveEnd: TimerSlot;
  private isRunning = false;
  private isChecking = false;
  private wasPlaying = false;
  private lastGreetingDay = '';
  private lastCheckAt = 0;
  private waveShownAt = 0;

  constructor(private readonly deps: RewardMomentsDeps) {
    this.waveEnd = new TimerSlot(deps.timers);
  }

  /** Returns the function that stops it. */
  start(): () => void {
    const { player, foreground, onReward } = this.deps;
    this.isRunning = true;
    this.welcome();
    this.readPlayer();
    const subscriptions = [
      player.subscribe(() => this.readPlayer()),
      onReward((event) => this.answer(event)),
      foreground.subscribe(() => {
        if (foreground.get()) this.welcome();
      }),
    ];
    // Clearing `isRunning` matters as well as cancelling: a greeting already awaiting its answer
    // has no timer left to cancel, and it would otherwise still show its toast and schedule a
    // check.
    return () => {
      this.isRunning = false;
      this.waveEnd.cancel();
      for (const cancel of [...subscriptions, ...this.pendingTimers]) cancel();
    };
  }

  /** Phones keep an app alive for days, so a return may be the first visit of the day. */
  private welcome(): void {
    const today = dayKey(this.deps.now());
    if (today === this.lastGreetingDay) this.askCheck(ASKED_CHECK_DELAY_MS);
    else this.later(GREETING_DELAY_MS, () => this.greet());
    // The day is noted when the greeting is scheduled, not when it is shown. A second return
    // within those five seconds therefore asks for a check instead of a second greeting.
    this.lastGreetingDay = today;
  }

  private async greet(): Promise<void> {
    const { rewards, toast, celebrate, logger } = this.deps;
    const occasion = await orNull(() => rewards.greet(), logger, 'greeting_failed');
    if (!this.isRunning) return;
    // Without an occasion there is no toast to wait for, so the check runs at once, and not
    // through the spacing rule of `askCheck`.
    if (!occasion) return this.check();
    toast(`${occasion.emojis[0]} ${occasion.text}`);
    celebrate('rain', occasion.emojis);
    this.later(AFTER_GREETING_MS, () => this.check());
  }

  private askCheck(delayMs: number): void {
    this.later(delayMs, async () => {
      // The spacing is tested when the timer fires, not when the check is asked for. Requests at 0
      // s and 1 s fire at 1.5 s and 2.5 s: the first checks, the second finds only 1 s gone and is
      // dropped, not postponed.
      if (this.deps.now() - this.lastCheckAt >= CHECK_SPACING_MS) await this.check();
    });
  }

  private async check(): Promise<void> {
    const { rewards, toast, celebrate, now, logger } = this.deps;
    if (this.isChecking) return;
    this.isChecking = true;
    // Noted before the await, so the spacing counts from the start of a check, and a check that
    // fails or finds nothing also uses it up.
    this.lastCheckAt = now();
    const unlocked = await orNull(() => rewards.check(), logger, 'badge_check_failed');
    this.isChecking = false;
    const message = unlockMessage(unlocked ?? []);
    if (!message) return;
    toast(message);
    celebrate('burst');
  }

  private readPlayer(): void {
    const { player, rewards, logger } = this.deps;
    const { status, item } = player.getState();
    const isPlaying = status === 'playing' && item !== null;
    // Runs at every player notification during playback, not just at the first. The check below is
    // asked for only on the change from playing to not playing, which is why `wasPlaying` is
    // updated last.
    if (isPlaying) void orNull(() => rewards.noteWatching(), logger, 'watch_day_not_noted');
    else if (this.wasPlaying) this.askCheck(AFTER_PLAYBACK_MS);
    this.wasPlaying = isPlaying;
  }

  private answer(event: RewardEvent): void {
    if (event.type === 'check') this.askCheck(ASKED_CHECK_DELAY_MS);
    else if (event.type === 'rain') this.deps.celebrate('rain', event.emojis);
    else if (event.on) this.raiseWave();
    else this.lowerWave();
  }

  private raiseWave(): void {
    // A wave raised again during its last moment must lose the pending end, or that timer would
    // hide the new one.
    this.waveEnd.cancel();
    this.waveShownAt = this.deps.now();
    this.deps.showWave(true);
  }

  /** After a quick refresh the wave stays a moment, so that it doesn't just flicker. */
  private lowerWave(): void {
    const { now, showWave } = this.deps;
    // Raised at 1000 ms and lowered at 1400 ms, the wave waits 1000 + 1100 - 1400 = 700 ms more.
    // After 1100 ms or longer the delay is 0.
    this.waveEnd.arm(() => showWave(false), Math.max(0, this.waveShownAt + MIN_WAVE_MS - now()));
  }

  private later(delayMs: number, task: () => Promise<void>): void {
    // The callback reads `cancel`, so `after` must return before it runs the callback.
    const cancel = this.deps.timers.after(delayMs, () => {
      this.pendingTimers.delete(cancel);
      void task();
    });
    this.pendingTimers.add(cancel);
  }
}
