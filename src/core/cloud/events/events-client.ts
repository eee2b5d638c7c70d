import { type Clock, HOUR_MS, isYoungerThan, MINUTE_MS, orNull, systemClock } from '@/core/base';
import { UserRetries } from '@/core/cloud/feeds/user-retries';
import { type FeedAccess, isFresh, REFUSED_KEY_PAUSE_MS, staleCopy } from '@/core/cloud/feeds/worker-reader';
import { CircuitBreaker, ServiceEndpoint, type WorkerEndpoint } from '@/core/device';
import { callCloud, isKeyRefused } from '@/core/sources';
import { type EventsFeed, parseEventsPayload } from './events-feed';
import { coarse, type Point } from './geography';

const EVENTS_MAX_AGE_MS = HOUR_MS;
const EVENTS_MIN_INTERVAL_MS = MINUTE_MS;
const REQUEST_TIMEOUT_MS = 15_000;

type EventsSlot = { feed: EventsFeed | null; attemptAt: number };

/** Reads the events around a place. When that fails, it returns the place's last feed, marked stale. */
export class EventsClient {
  private readonly now: Clock;
  private readonly breaker: CircuitBreaker;
  private readonly retries: UserRetries;
  private readonly service: ServiceEndpoint;
  /** Both are keyed by request path, which contains the coarse place and the radius. */
  private readonly slots = new Map<string, EventsSlot>();
  private readonly inFlight = new Map<string, Promise<EventsFeed | null>>();

  constructor(private readonly deps: FeedAccess) {
    this.now = deps.now ?? systemClock;
    this.breaker = new CircuitBreaker(this.now);
    this.retries = new UserRetries(this.now);
    this.service = new ServiceEndpoint(deps);
  }

  cached(point: Point, radiusKm: number): EventsFeed | null {
    return this.slots.get(pathOf(point, radiusKm))?.feed ?? null;
  }

  async nearby(point: Point, radiusKm: number, isByUser = false): Promise<EventsFeed | null> {
    // The pause was meant for another address or key: a corrected one is tried at once.
    if (!this.breaker.allows() && (await this.service.hasChanged())) this.forgetFailures();
    const path = pathOf(point, radiusKm);
    const time = this.now();
    const slot = this.slots.get(path) ?? { feed: null, attemptAt: Number.NEGATIVE_INFINITY };
    if (!isByUser && isFresh(slot.feed, time, EVENTS_MAX_AGE_MS)) return slot.feed;
    const pending = this.inFlight.get(path);
    if (pending) return pending;
    const isDue = !isYoungerThan(EVENTS_MIN_INTERVAL_MS, slot.attemptAt, time) && this.breaker.allows();
    if (!isDue && !(isByUser && this.retries.allow(slot.feed))) return slot.feed;
    if (isByUser) this.retries.noteRequest();
    const outcome = this.renew(path, slot, isDue).finally(() => this.inFlight.delete(path));
    this.inFlight.set(path, outcome);
    return outcome;
  }

  private forgetFailures(): void {
    this.breaker.success();
    for (const slot of this.slots.values()) slot.attemptAt = Number.NEGATIVE_INFINITY;
  }

  private async renew(path: string, slot: EventsSlot, isDue: boolean): Promise<EventsFeed | null> {
    const startedAt = this.now();
    const endpoint = await this.service.forCall();
    const fresh = endpoint && (await this.request(endpoint, path, isDue));
    const feed = fresh ?? staleCopy(slot.feed);
    const failedAt = isDue || this.retries.isRefused ? startedAt : slot.attemptAt;
    // Without an endpoint nothing was sent, so the first request after the service is set needn't wait.
    const attemptAt = endpoint ? (fresh?.fetchedAt ?? failedAt) : Number.NEGATIVE_INFINITY;
    this.slots.set(path, { feed, attemptAt });
    return feed;
  }

  private async request(endpoint: WorkerEndpoint, path: string, isDue: boolean): Promise<EventsFeed | null> {
    const { http, timers, logger } = this.deps;
    const call = { path, timeoutMs: REQUEST_TIMEOUT_MS, timers };
    const answer = await orNull(() => callCloud(http, endpoint, call), logger, 'events_failed');
    const feed = parseEventsPayload(answer?.json, this.now());
    this.retries.noteAnswer(answer);
    if (feed) this.breaker.success();
    else if (answer && isKeyRefused(answer)) this.breaker.openFor(REFUSED_KEY_PAUSE_MS);
    // However often the user tries again, the app's next request goes out when it would have.
    else if (answer?.json === undefined && (isDue || this.retries.isRefused)) this.breaker.failure();
    if (answer && !feed) logger?.warn('events_unusable', { status: answer.status });
    return feed;
  }
}

function pathOf({ lat, lng }: Point, radiusKm: number): string {
  return `/v1/events?lat=${coarse(lat).toFixed(1)}&lng=${coarse(lng).toFixed(1)}&radiusKm=${radiusKm}`;
}
