import { finiteOf, HOUR_MS, isFiniteNumber, isRecord, orNull, type Timers } from '@/core/base';
import type { EndpointReader } from '@/core/device';
import { type CloudAnswer, callCloud, type HttpClient, isKeyRefused } from '@/core/sources';
import type { SealedBlob } from '@/core/sync/crypto/sealed-blob';
import { type SyncFailure, type SyncUsage, usageOf } from './sync-failure';

export const MAX_BLOB_CHARS = 262_144;

const SYNC_TIMEOUT_MS = 15_000;

type Outcome<Success> = ({ kind: 'ok' } & Success) | SyncFailure;
type Answer = Outcome<{ json: Record<string, unknown>; sentAt: number | null }>;
type StoredBlob = { seq: number; blob: SealedBlob };

export type SyncPushResult = Outcome<{ seq: number; usage: SyncUsage }>;
export type SyncPullPage = Outcome<{ blobs: StoredBlob[]; more: boolean; cursor: number; usage: SyncUsage }>;

/** The cloud service's mailbox and pairing calls. Failures are returned, and nothing is retried. */
export class SyncTransport {
  constructor(
    private readonly http: HttpClient,
    private readonly endpoint: EndpointReader,
    private readonly timers?: Timers,
  ) {}

  /** With `replaceThrough`, the blob takes the place of those up to that number. */
  async push(space: string, blob: SealedBlob, replaceThrough: number | null): Promise<SyncPushResult> {
    const answer = await this.ask('push', { space, blob, replaceThrough: replaceThrough || undefined });
    if (answer.kind !== 'ok') return answer;
    return { kind: 'ok', seq: finiteOf(answer.json.seq) ?? 0, usage: usageOf(answer.json.usage) };
  }

  async pull(space: string, since: number): Promise<SyncPullPage> {
    const answer = await this.ask(`pull?since=${since}`, { space });
    if (answer.kind !== 'ok') return answer;
    const { json } = answer;
    const blobs = Array.isArray(json.blobs) ? json.blobs.filter(isStoredBlob) : [];
    const cursor = Math.max(since, finiteOf(json.cursor) ?? 0, ...blobs.map(({ seq }) => seq));
    return { kind: 'ok', blobs, more: json.more === true, cursor, usage: usageOf(json.usage) };
  }

  pair(step: 'start' | 'confirm' | 'join', body: Record<string, string>): Promise<Answer> {
    return this.ask(`pair/${step}`, body);
  }

  async remove(space: string): Promise<{ kind: 'ok' } | SyncFailure> {
    const answer = await this.call('delete', { space });
    return answer.kind === 'ok' ? { kind: 'ok' } : answer;
  }

  /**
   * A successful response without its JSON object was truncated, or came from a network's login page. It must
   * not be taken for an empty space, a stored change or a refused pairing.
   */
  private async ask(path: string, body: object): Promise<Answer> {
    const answer = await this.call(path, body);
    if (answer.kind !== 'ok') return answer;
    return isRecord(answer.json) ? { ...answer, json: answer.json } : { kind: 'down' };
  }

  private async call(path: string, body: object): Promise<Outcome<{ json: unknown; sentAt: number | null }>> {
    const endpoint = await orNull(this.endpoint);
    if (!endpoint || !this.http.post) return { kind: 'unconfigured' };
    const answer = await orNull(() =>
      callCloud(this.http, endpoint, {
        path: `/v1/sync/${path}`,
        body: JSON.stringify(body),
        timeoutMs: SYNC_TIMEOUT_MS,
        readsRefusal: true,
        timers: this.timers,
      }),
    );
    if (!answer) return { kind: 'down' };
    return answer.ok ? { kind: 'ok', json: answer.json, sentAt: sendingTimeOf(answer) } : failureOf(answer);
  }
}

/** By the service's own clock. The header is rounded down to the second, and a code must not seem to last longer. */
function sendingTimeOf({ header }: CloudAnswer): number | null {
  return finiteOf(Date.parse(header('date') ?? '') + 1000);
}

function failureOf(answer: CloudAnswer): SyncFailure {
  const { status, json } = answer;
  if (isKeyRefused(answer)) return { kind: 'auth' };
  if (status === 429) {
    const seconds = Number(answer.header('retry-after'));
    return { kind: 'rate', retryAfterMs: Number.isFinite(seconds) && seconds > 0 ? seconds * 1000 : HOUR_MS };
  }
  if (status === 413 && isRecord(json) && json.error === 'space_full') {
    return { kind: 'full', usage: usageOf(json.usage) };
  }
  return status >= 500 || status === 0 ? { kind: 'down' } : { kind: 'refused', status };
}

function isStoredBlob(json: unknown): json is StoredBlob {
  return isRecord(json) && isFiniteNumber(json.seq) && typeof json.blob === 'string';
}
