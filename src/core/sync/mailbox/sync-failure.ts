/*
 * Describes what can go wrong in an exchange with the service as one tagged union, whose `kind`
 * selects both the message to show and the shortest useful wait before another try. `StepFailed`
 * wraps the same value, so code that throws loses no detail such as `retryAfterMs`. `usageOf`
 * turns unchecked JSON into plain counts.
 */
import { finiteOf, HOUR_MS, isRecord, MINUTE_MS } from '@/core/base';

const REFUSED_KEY_RETRY_MS = 30 * MINUTE_MS;

/** What the space holds on the service. */
export type SyncUsage = { blobs: number; bytes: number };

export type SyncFailure =
  | { kind: 'unconfigured' | 'down' | 'auth' }
  | { kind: 'rate'; retryAfterMs: number }
  | { kind: 'full'; usage: SyncUsage }
  | { kind: 'refused'; status?: number };

export const SYNC_FAILURE_TEXT: Record<SyncFailure['kind'], string> = {
  down: 'Hors connexion. Ivro réessaiera tout seul.',
  auth: 'La clé du service Ivro est refusée.',
  rate: 'Limite du jour atteinte. La synchronisation reprendra demain.',
  full: 'L’espace de synchronisation est plein.',
  unconfigured: 'Le service Ivro n’est pas configuré sur cet appareil (Réglages › Intelligence).',
  refused: 'Le service a répondu de façon inattendue.',
};

/** Carries a failure out of any step of an exchange. */
export class StepFailed extends Error {
  constructor(readonly failure: SyncFailure) {
    super(failure.kind);
  }
}

/** The minimum wait before the next try, when trying sooner would be useless. */
export function retryOf(failure: SyncFailure): { retryAfterMs?: number } {
  switch (failure.kind) {
    case 'rate':
      return { retryAfterMs: failure.retryAfterMs };
    case 'auth':
      return { retryAfterMs: REFUSED_KEY_RETRY_MS };
    case 'full':
    case 'unconfigured':
      return { retryAfterMs: HOUR_MS };
    // `down` and `refused` impose no minimum wait of their own.
    default:
      return {};
  }
}

/**
 * A missing or malformed count reads as 0, so bad usage figures never turn a good answer into a
 * failure.
 */
export function usageOf(json: unknown): SyncUsage {
  const { blobs, bytes } = isRecord(json) ? json : {};
  return { blobs: finiteOf(blobs) ?? 0, bytes: finiteOf(bytes) ?? 0 };
}
