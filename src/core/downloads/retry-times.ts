import { type Clock, clamp } from '@/core/base';

const RETRY_DELAYS_MS = [5000, 15_000, 45_000, 120_000, 300_000] as const;

/** When each row may start again. In memory only: at the next start of the app, every row may start at once. */
export class RetryTimes {
  readonly retryAt = new Map<string, number>();
  private readonly silences = new Map<string, number>();

  constructor(private readonly now: Clock) {}

  postpone(itemId: string, delayMs: number): void {
    this.retryAt.set(itemId, this.now() + delayMs);
  }

  /**
   * A server that accepts the connection and never responds gets one more try at once, then makes way for the
   * rows behind.
   */
  countSilence(itemId: string, wasSilent: boolean): void {
    const count = wasSilent ? (this.silences.get(itemId) ?? 0) + 1 : 0;
    this.silences.set(itemId, count);
    if (count > 1) this.postpone(itemId, retryDelayMs(count));
  }

  forget(itemId: string): void {
    this.retryAt.delete(itemId);
    this.silences.delete(itemId);
  }
}

export function retryDelayMs(attempts: number): number {
  return RETRY_DELAYS_MS[clamp(attempts, 1, RETRY_DELAYS_MS.length) - 1] ?? RETRY_DELAYS_MS[0];
}
