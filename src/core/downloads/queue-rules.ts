import type { DownloadFailReason, DownloadRow } from '@/core/store';
import type { NetworkKind, TransportResult } from './download-adapters';
import { retryDelayMs } from './retry-times';

const MAX_ATTEMPTS = 6;

type NetworkHold = 'offline' | 'wifi';

/** Why queued rows wait. */
export type DownloadHold = 'playback' | NetworkHold;

export type AbortReason = 'network' | 'pause' | 'remove' | 'playback';

export type TransferVerdict =
  | { kind: 'complete' }
  /** A null status leaves alone a row that is being removed. */
  | { kind: 'park'; status: 'paused' | 'queued' | null }
  | { kind: 'fail'; reason: DownloadFailReason }
  | { kind: 'retry'; attempts: number; delayMs: number };

export type Holds = { playbackHolds: boolean; network: NetworkHold | null };

/** `retryAt` gives, by item id, the time before which a row may not start. */
type RetryTimes = { now: number; retryAt: ReadonlyMap<string, number> };

type EndedTransfer = {
  result: TransportResult;
  why: AbortReason | null;
  previousAttempts: number;
  /** The bytes on disk when the transfer started. */
  startedAt: number;
};

export function networkHold(network: NetworkKind, wifiOnly: boolean): NetworkHold | null {
  if (network === 'offline') return 'offline';
  return wifiOnly && network !== 'wifi' && network !== 'ethernet' ? 'wifi' : null;
}

export function queueHold({ playbackHolds, network }: Holds): DownloadHold | null {
  return playbackHolds ? 'playback' : network;
}

/** `rows` are in queue order. One that waits for its retry doesn't block those behind it. */
export function pickNext(rows: readonly DownloadRow[], context: Holds & RetryTimes): DownloadRow | null {
  if (queueHold(context) || rows.some(({ status }) => status === 'downloading')) return null;
  const { now, retryAt } = context;
  return rows.find(({ status, itemId }) => status === 'queued' && (retryAt.get(itemId) ?? 0) <= now) ?? null;
}

export function nextRetryAt(rows: readonly DownloadRow[], { now, retryAt }: RetryTimes): number | null {
  const ahead = rows
    .filter(({ status }) => status === 'queued')
    .map(({ itemId }) => retryAt.get(itemId) ?? 0)
    .filter((at) => at > now);
  return ahead.length > 0 ? Math.min(...ahead) : null;
}

export function afterTransfer({ result, why, previousAttempts, startedAt }: EndedTransfer): TransferVerdict {
  if (result.outcome !== 'failed') {
    if (result.outcome === 'complete') return { kind: 'complete' };
    if (why === 'remove') return { kind: 'park', status: null };
    return { kind: 'park', status: why === 'pause' ? 'paused' : 'queued' };
  }
  const reason = result.failure;
  // Only failures in a row without progress add up.
  const attempts = (result.bytesDone > startedAt ? 0 : previousAttempts) + 1;
  if (reason === 'quota' || reason === 'space' || attempts >= MAX_ATTEMPTS) return { kind: 'fail', reason };
  return { kind: 'retry', attempts, delayMs: retryDelayMs(attempts) };
}
