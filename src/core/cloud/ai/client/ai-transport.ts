import { type Clock, HOUR_MS, isSameJson, type Logger, MINUTE_MS, orNull, type Sleep } from '@/core/base';
import { CircuitBreaker, type EndpointReader, type WorkerEndpoint } from '@/core/device';
import { callCloud, type HttpClient, isKeyRefused } from '@/core/sources';

const FIRST_RETRY_MS = 500;
const MAX_RETRY_MS = 8000;
const AUTH_PAUSE_MS = 10 * MINUTE_MS;
export const QUOTA_PAUSE_MS = HOUR_MS;
const MAX_QUOTA_PAUSE_MS = 6 * HOUR_MS;

/** The service responds with this status when the model ran, but its output was unusable. */
export const MODEL_FAILED_STATUS = 502;

export type AiOutcome =
  | { kind: 'ok'; json: unknown }
  | { kind: 'quota' | 'auth' }
  /** The status is 0 when there was no response. */
  | { kind: 'down' | 'refused'; status: number };

export type AiCall = { path: string; timeoutMs: number; retries: number; bypassBreaker?: boolean };

type AiTransportDeps = {
  http: HttpClient;
  endpoint: EndpointReader;
  now: Clock;
  sleep: Sleep;
  logger?: Logger;
};

/** Sends the AI calls, behind one circuit breaker for each address and key. */
export class AiTransport {
  private called: { endpoint: WorkerEndpoint; breaker: CircuitBreaker } | null = null;

  constructor(private readonly deps: AiTransportDeps) {}

  /** Null when nothing was sent. */
  async request(call: AiCall, body: object): Promise<AiOutcome | null> {
    const endpoint = await this.deps.endpoint();
    if (!endpoint || !this.deps.http.post) return null;
    const breaker = this.breakerFor(endpoint);
    if (!call.bypassBreaker && !breaker.allows()) return null;

    const text = JSON.stringify(body);
    let outcome = await this.attempt(endpoint, call, text, breaker);
    for (let retry = 0; retry < call.retries && outcome.kind === 'down'; retry++) {
      await this.deps.sleep(Math.min(FIRST_RETRY_MS * 2 ** retry, MAX_RETRY_MS));
      outcome = await this.attempt(endpoint, call, text, breaker);
    }
    if (outcome.kind === 'ok' || outcome.kind === 'refused') breaker.success();
    if (outcome.kind === 'down') breaker.failure();
    return outcome;
  }

  /**
   * A pause is meant for one address and key. A corrected one is tried at once, and a late refusal of the
   * former one doesn't pause it.
   */
  private breakerFor(endpoint: WorkerEndpoint): CircuitBreaker {
    if (!this.called || !isSameJson(endpoint, this.called.endpoint)) {
      this.called = { endpoint, breaker: new CircuitBreaker(this.deps.now) };
    }
    return this.called.breaker;
  }

  private async attempt(
    endpoint: WorkerEndpoint,
    { path, timeoutMs }: AiCall,
    body: string,
    breaker: CircuitBreaker,
  ): Promise<AiOutcome> {
    const { http, logger } = this.deps;
    const answer = await orNull(
      () => callCloud(http, endpoint, { path, timeoutMs, body }),
      logger,
      'no_answer',
    );
    if (!answer) return { kind: 'down', status: 0 };
    const { status, json } = answer;
    if (status === 429) {
      breaker.openFor(quotaPauseMs(answer.header('retry-after')));
      return { kind: 'quota' };
    }
    if (isKeyRefused(answer)) {
      breaker.openFor(AUTH_PAUSE_MS);
      return { kind: 'auth' };
    }
    if (status >= 500 && status !== MODEL_FAILED_STATUS) return { kind: 'down', status };
    return json === undefined ? { kind: 'refused', status } : { kind: 'ok', json };
  }
}

function quotaPauseMs(retryAfter: string | null): number {
  const seconds = Number(retryAfter);
  return Math.min(
    Number.isFinite(seconds) && seconds > 0 ? seconds * 1000 : QUOTA_PAUSE_MS,
    MAX_QUOTA_PAUSE_MS,
  );
}
