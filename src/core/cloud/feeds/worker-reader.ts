import {
  type Clock,
  isYoungerThan,
  type Logger,
  MINUTE_MS,
  orNull,
  systemClock,
  type Timers,
} from '@/core/base';
import { CircuitBreaker, type EndpointReader, ServiceEndpoint } from '@/core/device';
import { type CloudAnswer, callCloud, type HttpClient, isKeyRefused } from '@/core/sources';
import { UserRetries } from './user-retries';

export const REFUSED_KEY_PAUSE_MS = 10 * MINUTE_MS;
const REQUEST_TIMEOUT_MS = 12_000;
const MAX_FAILURE_PAUSE_MS = 30 * MINUTE_MS;

export type Feed = { fetchedAt: number; stale: boolean };

/** The user's own requests want a new feed, and after a failure they don't wait for the end of the pause. */
export type FeedRequest = { isByUser?: boolean };

export interface FeedReader<F extends Feed> {
  cached(): F | null;
  latest(request?: FeedRequest): Promise<F | null>;
}

export type FeedAccess = {
  http: HttpClient;
  endpoint: EndpointReader;
  /** Whether the device has no network at all. */
  isOffline?: () => Promise<boolean>;
  now?: Clock;
  timers?: Timers;
  logger?: Logger;
};

export type WorkerReaderOptions<F extends Feed> = FeedAccess & {
  path: string | (() => Promise<string>);
  parse: (json: unknown, fetchedAt: number) => F | null;
  /** The minimum time between two attempts, and the base of the back-off after failures. */
  minIntervalMs: number;
  maxAgeMs: number;
};

/** Reads one feed of the cloud service. When that fails, it returns the last good feed, marked stale. */
export class WorkerReader<F extends Feed> implements FeedReader<F> {
  private readonly now: Clock;
  private readonly breaker: CircuitBreaker;
  private readonly retries: UserRetries;
  private readonly service: ServiceEndpoint;
  private last: F | null = null;
  private lastPath: string | null = null;
  private lastAttempt = Number.NEGATIVE_INFINITY;
  private failures = 0;
  private inFlight: { outcome: Promise<F | null>; controller: AbortController } | null = null;
  private pathsAsked = 0;
  private newestPathAnswered = 0;

  constructor(private readonly options: WorkerReaderOptions<F>) {
    this.now = options.now ?? systemClock;
    this.breaker = new CircuitBreaker(this.now);
    this.retries = new UserRetries(this.now);
    this.service = new ServiceEndpoint(options);
  }

  cached(): F | null {
    return this.last;
  }

  async latest({ isByUser = false }: FeedRequest = {}): Promise<F | null> {
    await this.followPath();
    // The pause was meant for another address or key: a corrected one is tried at once.
    if (!this.breaker.allows() && (await this.service.hasChanged())) this.forgetFailures();
    return this.latestNow(isByUser);
  }

  private async followPath(): Promise<void> {
    const { path: source, logger } = this.options;
    const turn = ++this.pathsAsked;
    const path = typeof source === 'string' ? source : await orNull(source, logger, 'feed_path_failed');
    if (path === null || turn < this.newestPathAnswered) return;
    this.newestPathAnswered = turn;
    if (path === this.lastPath) return;
    this.lastPath = path;
    this.last = null;
    this.lastAttempt = Number.NEGATIVE_INFINITY;
    this.inFlight?.controller.abort();
    this.inFlight = null;
  }

  private latestNow(isByUser: boolean): Promise<F | null> | F | null {
    const time = this.now();
    if (!isByUser && isFresh(this.last, time, this.options.maxAgeMs)) return this.last;
    if (this.inFlight) return this.inFlight.outcome;
    const isTooSoon = isYoungerThan(this.options.minIntervalMs, this.lastAttempt, time);
    const isDue = !isTooSoon && this.breaker.allows();
    if (this.lastPath === null || !(isDue || (isByUser && this.retries.allow(this.last)))) return this.last;
    if (isByUser) this.retries.noteRequest();
    if (isDue) this.lastAttempt = time;
    const controller = new AbortController();
    const outcome = this.read(this.lastPath, controller.signal, isDue ? null : time);
    this.inFlight = { controller, outcome };
    return this.inFlight.outcome;
  }

  /** `retriedAt` is null unless the user asks before the pause is over. */
  private async read(path: string, signal: AbortSignal, retriedAt: number | null): Promise<F | null> {
    const { http, timers, logger } = this.options;
    const endpoint = await this.service.forCall();
    const call = { path, timeoutMs: REQUEST_TIMEOUT_MS, signal, timers };
    const answer = endpoint && (await orNull(() => callCloud(http, endpoint, call), logger, 'feed_failed'));
    const isSent = endpoint !== null && (answer !== null || !(await this.isOffline()));
    // The region may have changed meanwhile, and its former feed must not count as fresh.
    await this.followPath();
    if (signal.aborted) return this.latestNow(false);
    this.inFlight = null;
    if (isSent) return this.accept(answer, retriedAt);
    // The service isn't to blame, so the first request once it is set or the network is back needn't wait.
    this.lastAttempt = Number.NEGATIVE_INFINITY;
    return this.keepLast();
  }

  private async isOffline(): Promise<boolean> {
    const { isOffline, logger } = this.options;
    return (isOffline && (await orNull(isOffline, logger, 'network_not_read'))) ?? false;
  }

  private accept(answer: CloudAnswer | null, retriedAt: number | null): F | null {
    const feed = answer?.ok ? this.options.parse(answer.json, this.now()) : null;
    this.retries.noteAnswer(answer);
    if (feed) {
      this.breaker.success();
      this.failures = 0;
      this.lastAttempt = retriedAt ?? this.lastAttempt;
      this.last = feed;
      return feed;
    }
    if (answer) this.options.logger?.warn('feed_unusable', { path: this.lastPath, status: answer.status });
    if (answer && isKeyRefused(answer)) this.breaker.openFor(REFUSED_KEY_PAUSE_MS);
    // However often the user tries again meanwhile, the app's next request goes out when it would have.
    else if (!answer?.ok && (retriedAt === null || this.retries.isRefused)) this.pause();
    return this.keepLast();
  }

  private forgetFailures(): void {
    this.breaker.success();
    this.failures = 0;
    this.lastAttempt = Number.NEGATIVE_INFINITY;
  }

  private pause(): void {
    this.failures += 1;
    this.breaker.openFor(Math.min(this.options.minIntervalMs * 2 ** this.failures, MAX_FAILURE_PAUSE_MS));
  }

  private keepLast(): F | null {
    this.last = staleCopy(this.last);
    return this.last;
  }
}

export function isFresh(feed: Feed | null, now: number, maxAgeMs: number): boolean {
  return feed !== null && !feed.stale && isYoungerThan(maxAgeMs, feed.fetchedAt, now);
}

/** Always a new object: listeners compare feeds by identity, and must be notified of every failed attempt. */
export function staleCopy<F extends Feed>(feed: F | null): F | null {
  return feed && { ...feed, stale: true };
}
