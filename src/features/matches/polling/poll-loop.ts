import { TimerSlot, type Timers } from '@/core/base';

const BACKGROUND_RETRY_MS = 5000;

export type PollLoop<Value> = {
  /** What the first load gets as the previous value. */
  initial?: Value;
  load(previous: Value | undefined): Promise<Value>;
  /** Null ends the loop. The value is undefined until a load has succeeded. */
  delayOf(value: Value | undefined): number | null;
  isForeground(): boolean;
  onValue(value: Value): void;
  onError(error: unknown): void;
  timers: Timers;
};

/** Loads at once, then at the pace that each value asks for. Returns the function that ends it. */
export function startPollLoop<Value>(loop: PollLoop<Value>): () => void {
  const timer = new TimerSlot(loop.timers);
  let previous = loop.initial;
  let isAlive = true;

  async function tick(): Promise<void> {
    if (!loop.isForeground()) return timer.arm(tick, BACKGROUND_RETRY_MS);
    try {
      previous = await loop.load(previous);
      if (isAlive) loop.onValue(previous);
    } catch (error) {
      loop.onError(error);
    }
    const delayMs = isAlive ? loop.delayOf(previous) : null;
    if (delayMs !== null) timer.arm(tick, delayMs);
  }

  void tick();
  return () => {
    isAlive = false;
    timer.cancel();
  };
}
