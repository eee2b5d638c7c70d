/**
 * Keeps the time of each id's latest failure, for ten minutes and 200 ids by default. Age is
 * judged on reading, so an expired entry stays until it is forgotten or pushed out.
 */
const FAILURE_MEMORY_MS = 600_000;
const MAX_REMEMBERED = 200;

/** The channels that failed to open a moment ago. */
export class ZapFailureMemory {
  private readonly failedAt = new Map<string, number>();

  constructor(
    private readonly ttlMs = FAILURE_MEMORY_MS,
    private readonly maxSize = MAX_REMEMBERED,
  ) {}

  get size(): number {
    return this.failedAt.size;
  }

  record(id: string, at: number): void {
    // Moves a repeated failure to the end, so it is pushed out last.
    this.failedAt.delete(id);
    this.failedAt.set(id, at);
    for (const oldest of this.failedAt.keys()) {
      if (this.failedAt.size <= this.maxSize) return;
      this.failedAt.delete(oldest);
    }
  }

  forget(id: string): void {
    this.failedAt.delete(id);
  }

  isRecent(id: string, at: number): boolean {
    const failedAt = this.failedAt.get(id);
    return failedAt !== undefined && at - failedAt < this.ttlMs;
  }
}
