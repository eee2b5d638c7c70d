import type { SourceAccount } from '@/core/store';
import { type AnswerObject, textOf } from './answer-values';

/** An account as its source reports it; the import adds when it was read. */
export type AccountState = Omit<SourceAccount, 'readAt'>;

export function accountOf(userInfo: AnswerObject): AccountState {
  return {
    status: statusOf(userInfo.status),
    expiresAt: instantOf(userInfo.exp_date),
    maxConnections: countOf(userInfo.max_connections),
    activeConnections: countOf(userInfo.active_cons),
    isTrial: flagOf(userInfo.is_trial),
    createdAt: instantOf(userInfo.created_at),
  };
}

function statusOf(value: unknown): AccountState['status'] {
  const status = textOf(value)?.toLowerCase();
  if (status === undefined) return 'unknown';
  return status === 'active' || status === 'expired' ? status : 'disabled';
}

function instantOf(value: unknown): number | null {
  const seconds = countOf(value);
  return seconds ? seconds * 1000 : null;
}

function countOf(value: unknown): number | null {
  const text = textOf(value);
  return text !== null && /^\d+$/.test(text) ? Number(text) : null;
}

function flagOf(value: unknown): boolean | null {
  if (typeof value === 'boolean') return value;
  const text = textOf(value)?.toLowerCase();
  if (text === '1' || text === 'true') return true;
  return text === '0' || text === 'false' ? false : null;
}
