import { type Clock, isYoungerThan } from '@/core/base';
import { type CloudAnswer, isKeyRefused } from '@/core/sources';

const RETRY_INTERVAL_MS = 3000;
const TOO_MANY_REQUESTS = 429;

/** After a failure the app pauses, but its user may try again. Only a refused key or a used-up quota stops both. */
export class UserRetries {
  /** Whether the last answer was such a refusal. */
  isRefused = false;
  private lastAt = Number.NEGATIVE_INFINITY;

  constructor(private readonly now: Clock) {}

  /** `last` is the feed that the reader has: null or stale after a failure. */
  allow(last: { stale: boolean } | null): boolean {
    const hasFailed = last?.stale !== false;
    const isTooSoon = isYoungerThan(RETRY_INTERVAL_MS, this.lastAt, this.now());
    return hasFailed && !this.isRefused && !isTooSoon;
  }

  noteRequest(): void {
    this.lastAt = this.now();
  }

  noteAnswer(answer: CloudAnswer | null): void {
    this.isRefused = answer !== null && (isKeyRefused(answer) || answer.status === TOO_MANY_REQUESTS);
  }
}
