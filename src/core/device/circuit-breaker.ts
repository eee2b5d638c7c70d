import { type Clock, isYoungerThan, systemClock } from '@/core/base';

const BREAKER_THRESHOLD = 3;
const BREAKER_BASE_PAUSE_MS = 30_000;
const BREAKER_MAX_PAUSE_MS = 900_000;

/** Keeps a client away from a failing service, for a pause that doubles each time. */
export class CircuitBreaker {
  private consecutive = 0;
  private openings = 0;
  private openedAt = Number.NEGATIVE_INFINITY;
  private pauseMs = 0;

  constructor(private readonly now: Clock = systemClock) {}

  allows(): boolean {
    return !isYoungerThan(this.pauseMs, this.openedAt, this.now());
  }

  success(): void {
    this.consecutive = 0;
    this.openings = 0;
    this.openedAt = Number.NEGATIVE_INFINITY;
  }

  failure(): void {
    if (!this.allows()) return;
    this.consecutive += 1;
    if (this.consecutive < BREAKER_THRESHOLD) return;
    this.openFor(Math.min(BREAKER_BASE_PAUSE_MS * 2 ** this.openings, BREAKER_MAX_PAUSE_MS));
    this.openings += 1;
    // The first call after the pause is a single trial.
    this.consecutive = BREAKER_THRESHOLD - 1;
  }

  openFor(pauseMs: number): void {
    this.openedAt = this.now();
    this.pauseMs = pauseMs;
  }
}
