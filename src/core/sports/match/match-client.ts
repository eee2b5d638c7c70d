import {
  type Clock,
  isYoungerThan,
  type Logger,
  type MatchStatus,
  MINUTE_MS,
  orNull,
  systemClock,
} from '@/core/base';
import { CircuitBreaker, type EndpointReader, ServiceEndpoint } from '@/core/device';
import { callCloud, type HttpClient, isKeyRefused } from '@/core/sources';
import type { MatchDetail, MatchDetailResult } from './match-detail';
import { parseMatchDetail } from './parse-match-detail';

/** How long a good detail is served before it is read again. */
const MATCH_MIN_INTERVAL_MS: Record<MatchStatus, number> = {
  live: 10_000,
  halftime: 20_000,
  upcoming: MINUTE_MS,
  finished: 5 * MINUTE_MS,
  postponed: 5 * MINUTE_MS,
};

const MIN_SPACING_MS = 10_000;
const TIMEOUT_MS = 12_000;
const REFUSAL_PAUSE_MS = 10 * MINUTE_MS;
const MAX_SLOTS = 24;
const UNKNOWN_MATCH_STATUS = 400;

export type MatchClientDeps = { http: HttpClient; endpoint: EndpointReader; now?: Clock; logger?: Logger };

type Slot = { result: MatchDetailResult | null; attemptAt: number };

/** Reads match details from the cloud service, no more often than the match's phase warrants. */
export class MatchClient {
  private readonly now: Clock;
  private readonly breaker: CircuitBreaker;
  private readonly service: ServiceEndpoint;
  /** In order of last write. */
  private readonly slots = new Map<string, Slot>();
  private readonly inFlight = new Map<string, Promise<MatchDetailResult | null>>();

  constructor(private readonly deps: MatchClientDeps) {
    this.now = deps.now ?? systemClock;
    this.breaker = new CircuitBreaker(this.now);
    this.service = new ServiceEndpoint(deps);
  }

  cached(id: string): MatchDetailResult | null {
    return this.slots.get(id)?.result ?? null;
  }

  /** Never rejects: without a new response, it returns the last good one marked stale, or null. */
  async detail(id: string): Promise<MatchDetailResult | null> {
    // The pause was meant for another address or key: a corrected one is tried at once.
    if (!this.breaker.allows() && (await this.service.hasChanged())) this.breaker.success();
    const last = this.cached(id);
    const attemptAt = this.slots.get(id)?.attemptAt ?? Number.NEGATIVE_INFINITY;
    const hasTriedWithin = (spacingMs: number) => isYoungerThan(spacingMs, attemptAt, this.now());
    if (last && !last.stale && hasTriedWithin(MATCH_MIN_INTERVAL_MS[last.detail.phase])) return last;

    let read = this.inFlight.get(id);
    if (read) return read;
    if (hasTriedWithin(MIN_SPACING_MS) || !this.breaker.allows()) return asStale(last);
    read = this.fetchDetail(id)
      .then((detail) =>
        this.remember(id, detail ? { detail, stale: false, fetchedAt: this.now() } : asStale(last)),
      )
      .finally(() => this.inFlight.delete(id));
    this.inFlight.set(id, read);
    return read;
  }

  private async fetchDetail(id: string): Promise<MatchDetail | null> {
    const { http, logger } = this.deps;
    const endpoint = await this.service.forCall();
    if (!endpoint) return null;
    const call = { path: `/v1/match?id=${encodeURIComponent(id)}`, timeoutMs: TIMEOUT_MS };
    const answer = await orNull(() => callCloud(http, endpoint, call), logger, 'detail_unreachable');

    const detail = parseMatchDetail(answer?.json, id);
    if (answer && !detail) logger?.warn('detail_unusable', { id, status: answer.status });
    if (detail) this.breaker.success();
    else if (answer && isKeyRefused(answer)) this.breaker.openFor(REFUSAL_PAUSE_MS);
    // An id that the service refuses, or JSON that isn't a match, says nothing of the other matches.
    else if (answer?.json === undefined && answer?.status !== UNKNOWN_MATCH_STATUS) this.breaker.failure();
    return detail;
  }

  private remember(id: string, result: MatchDetailResult | null): MatchDetailResult | null {
    this.slots.delete(id);
    this.slots.set(id, { result, attemptAt: this.now() });
    const [oldest] = this.slots.keys();
    if (oldest !== undefined && this.slots.size > MAX_SLOTS) this.slots.delete(oldest);
    return result;
  }
}

function asStale(result: MatchDetailResult | null): MatchDetailResult | null {
  return result && { ...result, stale: true };
}
