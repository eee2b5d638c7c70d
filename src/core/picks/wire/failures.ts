/*
 * Gives the failures of a picks request one shape, with a French sentence ready to show. Local
 * refusals and the service's answers both start from the general failure of a kind, then lay a
 * code or a more precise sentence over it.
 */
import { isRecord, MINUTE_MS } from '@/core/base';
import type { CloudAnswer } from '@/core/sources';

const REASONS = {
  down: 'Impossible de joindre le service de pronostics. Réessayez dans un instant.',
  auth: 'Le service de pronostics refuse cet appareil.',
  rate: 'Trop de demandes. Réessayez dans un moment.',
  unconfigured: 'Les pronostics ont besoin du service Ivro (Réglages › Intelligence).',
  gone: 'Ce salon n’existe plus ou a expiré.',
  refused: 'Le service de pronostics a refusé la demande.',
};

/** What the device refuses without asking the service. */
const LOCAL_REASONS = {
  nickname_missing: 'Choisissez un pseudo.',
  code_invalid: 'Ce code de salon n’est pas valide.',
  score_invalid: 'Ce score n’est pas valide.',
  locked: 'Le match a commencé : les pronostics sont fermés.',
  identity_unreadable: 'Ivro n’a pas pu lire vos données de pronostics. Réessayez dans un instant.',
};

/** With one of these, a 403 is about the player's place in a room, not about the device's key. */
const MEMBERSHIP_CODES = new Set<unknown>(['not_member', 'kicked', 'not_creator']);
const DEFAULT_RETRY_AFTER_MS = MINUTE_MS;

export type PicksFailure = {
  ok: false;
  kind: keyof typeof REASONS;
  /** A sentence ready to show. */
  reason: string;
  code?: string;
  /** Only for "rate". */
  retryAfterMs?: number;
};

export type PicksOutcome<Success = unknown> = ({ ok: true } & Success) | PicksFailure;

export function failure(kind: PicksFailure['kind']): PicksFailure {
  return { ok: false, kind, reason: REASONS[kind] };
}

export function localRefusal(code: keyof typeof LOCAL_REASONS): PicksFailure {
  // The later fields win, so the precise sentence replaces the general one of "refused".
  return { ...failure('refused'), code, reason: LOCAL_REASONS[code] };
}

/** The failure for a response whose status is outside 200 to 299. */
export function failureOfAnswer({ status, json, header }: CloudAnswer): PicksFailure {
  const { error, reason } = isRecord(json) ? json : {};
  // A 403 with "kicked" goes on and ends as "refused" with that code; any other 403 is "auth",
  // returned without a code.
  if (status === 401 || (status === 403 && !MEMBERSHIP_CODES.has(error))) return failure('auth');
  // Spreading false adds nothing, so without an error text the result has no code field at all.
  const code = typeof error === 'string' && error !== '' && { code: error };
  if (status === 429) {
    const seconds = Number(header('retry-after'));
    // A missing header, 0 or an HTTP date, which Number turns into NaN, gives the default minute;
    // "30" gives 30,000 ms.
    const retryAfterMs = Number.isFinite(seconds) && seconds > 0 ? seconds * 1000 : DEFAULT_RETRY_AFTER_MS;
    return { ...failure('rate'), ...code, retryAfterMs };
  }
  if (status >= 500 || status === 0) return { ...failure('down'), ...code };
  const ownReason = typeof reason === 'string' && reason !== '' && { reason };
  // The service's own sentence comes last and replaces the general one. Outages and rate limits
  // have returned before this, so theirs is not shown.
  return { ...failure(status === 410 ? 'gone' : 'refused'), ...code, ...ownReason };
}
