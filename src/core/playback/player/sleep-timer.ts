/*
 * Lowers the volume step by step and then stops playback at a chosen moment. A choice with a clock
 * time arms a timer that begins the fade, whereas the end of the item arms none and waits for
 * onTime to report that little is left. Both ways meet in one chain of one-second steps, which
 * ends by clearing the state and calling finish. The state is null while nothing is set.
 */
import { type Clock, MINUTE_MS, TimerSlot, type Timers } from '@/core/base';

const SLEEP_FADE_MS = 20_000;
const SLEEP_FADE_STEP_MS = 1000;
const FADE_STEPS = SLEEP_FADE_MS / SLEEP_FADE_STEP_MS;

export type SleepChoice =
  { kind: 'minutes'; minutes: number } | { kind: 'at'; atMs: number } | { kind: 'item-end' };

export type SleepState = {
  choice: SleepChoice;
  /** When the fade begins; null when it is timed by the end of the item. */
  endsAt: number | null;
  fading: boolean;
};

type SleepTimerDeps = {
  now: Clock;
  timers: Timers;
  canFade: () => boolean;
  playing: () => boolean;
  /** `level` is the share of the user’s volume, from 0 to 1. */
  fade: (level: number) => void;
  finish: () => void;
  onChange: (state: SleepState | null) => void;
};

export class SleepTimer {
  private state: SleepState | null = null;
  private readonly timer: TimerSlot;

  constructor(private readonly deps: SleepTimerDeps) {
    this.timer = new TimerSlot(deps.timers);
  }

  start(choice: SleepChoice): void {
    this.cancel();
    const now = this.deps.now();
    const endsAt = fadeTimeOf(choice, now);
    // A time already past gives a delay of zero instead of a negative one.
    if (endsAt !== null) this.timer.arm(() => this.beginFade(), Math.max(0, endsAt - now));
    this.publish({ choice, endsAt, fading: false });
  }

  cancel(): void {
    if (!this.state) return;
    this.timer.cancel();
    // Only a running fade has lowered the volume, so only then is it put back to full.
    if (this.state.fading) this.deps.fade(1);
    this.publish(null);
  }

  onTime(positionMs: number, durationMs: number | null, rate: number): void {
    if (!this.holdsTitleEnd() || durationMs === null || durationMs <= 0) return;
    // Counted in real time: 30 s of media at rate 2 leave 15 s, which is within the 20 s of the
    // fade, so it begins.
    const remainingMs = (durationMs - positionMs) / (rate > 0 ? rate : 1);
    if (remainingMs <= SLEEP_FADE_MS) this.beginFade();
    else this.awaitEnd();
  }

  /** Who jumps back out of the last seconds, here or on the lock screen, watches on to the end. */
  awaitEnd(): void {
    if (this.state?.fading && this.holdsTitleEnd()) this.start(this.state.choice);
  }

  /** True when the sleep timer handled the end of the item and stopped playback. */
  onEnded(): boolean {
    // A fade set by the clock also counts when the item ends before its last step.
    if (!this.holdsTitleEnd() && !this.state?.fading) return false;
    this.complete();
    return true;
  }

  holdsTitleEnd(): boolean {
    return this.state?.choice.kind === 'item-end';
  }

  private beginFade(): void {
    if (!this.state || this.state.fading) return;
    if (this.deps.canFade() && this.deps.playing()) {
      this.armStep(1);
      this.publish({ ...this.state, fading: true });
    } else {
      this.complete();
    }
  }

  private armStep(step: number): void {
    this.timer.arm(() => {
      // Arming comes before fade, so a cancel made from inside that callback also stops the next
      // step. Step 5 of 20 gives 0.75, step 20 gives 0.
      if (step < FADE_STEPS) this.armStep(step + 1);
      this.deps.fade(1 - step / FADE_STEPS);
      if (step === FADE_STEPS) this.complete();
    }, SLEEP_FADE_STEP_MS);
  }

  private complete(): void {
    this.timer.cancel();
    this.publish(null);
    this.deps.finish();
  }

  private publish(state: SleepState | null): void {
    this.state = state;
    this.deps.onChange(state);
  }
}

function fadeTimeOf(choice: SleepChoice, now: number): number | null {
  switch (choice.kind) {
    case 'minutes':
      return now + choice.minutes * MINUTE_MS;
    case 'at':
      return choice.atMs;
    case 'item-end':
      return null;
  }
}
