import { type Clock, isYoungerThan, MINUTE_MS } from '@/core/base';

const DEFAULT_MAX_STALE_MS = 15 * MINUTE_MS;
const DEFAULT_FAILURE_BACKOFF_MS = MINUTE_MS;
const DEFAULT_MAX_ENTRIES = 64;

export type TtlCacheOptions = {
  now: Clock;
  /** The maximum age at which an expired value is still returned when a load fails. */
  maxStaleMs?: number;
  failureBackoffMs?: number;
  maxEntries?: number;
  onError?: (key: string, error: unknown) => void;
};

type Entry<T> = { value: T; fetchedAt: number; ttl: number };
type LifeRule<T> = (value: T, fetchedAt: number) => number;

/** A cache with a time to live per entry, one load at a time per key, and a pause after a failure. */
export class TtlCache<T> {
  private readonly entries = new Map<string, Entry<T>>();
  private readonly inflight = new Map<string, Promise<T | undefined>>();
  private readonly failedAt = new Map<string, number>();

  constructor(private readonly options: TtlCacheOptions) {}

  /** Never rejects: a failed load returns the stale value, or nothing. */
  async get(key: string, loader: () => Promise<T>, lifeOf: LifeRule<T>): Promise<T | undefined> {
    const now = this.options.now();
    const entry = this.entries.get(key);
    if (entry && isYoungerThan(entry.ttl, entry.fetchedAt, now)) return entry.value;
    if (this.isBackingOff(key, now)) return this.staleValue(key, now);

    let load = this.inflight.get(key);
    if (!load) {
      load = this.load(key, loader, lifeOf).finally(() => this.inflight.delete(key));
      this.inflight.set(key, load);
    }
    return load;
  }

  /** Whether there is a value that `get` could return without a successful load. */
  has(key: string): boolean {
    const now = this.options.now();
    const entry = this.entries.get(key);
    return (
      (entry && isYoungerThan(entry.ttl, entry.fetchedAt, now)) || this.staleValue(key, now) !== undefined
    );
  }

  private async load(key: string, loader: () => Promise<T>, lifeOf: LifeRule<T>): Promise<T | undefined> {
    try {
      const value = await loader();
      const fetchedAt = this.options.now();
      this.entries.set(key, { value, fetchedAt, ttl: lifeOf(value, fetchedAt) });
      this.failedAt.delete(key);
      this.evict();
      return value;
    } catch (error) {
      const now = this.options.now();
      this.failedAt.set(key, now);
      this.options.onError?.(key, error);
      return this.staleValue(key, now);
    }
  }

  private isBackingOff(key: string, now: number): boolean {
    const { failureBackoffMs = DEFAULT_FAILURE_BACKOFF_MS } = this.options;
    const failedAt = this.failedAt.get(key);
    return failedAt !== undefined && isYoungerThan(failureBackoffMs, failedAt, now);
  }

  private staleValue(key: string, now: number): T | undefined {
    const { maxStaleMs = DEFAULT_MAX_STALE_MS } = this.options;
    const entry = this.entries.get(key);
    return entry && now - entry.fetchedAt <= maxStaleMs ? entry.value : undefined;
  }

  private evict(): void {
    const { maxEntries = DEFAULT_MAX_ENTRIES } = this.options;
    const surplus = this.entries.size - maxEntries;
    if (surplus <= 0) return;
    const oldestFirst = [...this.entries].sort(([, a], [, b]) => a.fetchedAt - b.fetchedAt);
    for (const [key] of oldestFirst.slice(0, surplus)) this.entries.delete(key);
  }
}
