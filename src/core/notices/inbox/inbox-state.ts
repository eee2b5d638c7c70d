/*
 * Defines the stored shape of the inbox and the two ways to obtain its entries: adding one, and
 * reading back a value of unknown shape. Both cap the list at the same limit.
 */
import { isRecord } from '@/core/base';
import type { AlertTarget } from '@/core/device';

const INBOX_LIMIT = 30;

/**
 * Serves as both the type and the runtime check, so removing a kind makes stored entries of that
 * kind unreadable.
 */
const INBOX_KINDS = ['goal', 'red-card', 'final', 'episode', 'envie', 'news'] as const;

export type InboxKind = (typeof INBOX_KINDS)[number];

export type InboxEntry = {
  /** A later entry with the same id replaces the earlier one. */
  id: string;
  kind: InboxKind;
  title: string;
  body: string;
  at: number;
  target: AlertTarget | null;
};

export type InboxState = {
  /** The newest first. */
  entries: InboxEntry[];
  /** When the user last opened the inbox; 0 when never. */
  seenAt: number;
};

/** Among equal times, the added entry comes first. */
export function withEntry(entries: readonly InboxEntry[], entry: InboxEntry): InboxEntry[] {
  // The stable sort keeps the added entry ahead of its equals because it starts in front. When the
  // list is full, an entry older than all the others is itself cut.
  return [entry, ...entries.filter(({ id }) => id !== entry.id)]
    .sort((a, b) => b.at - a.at)
    .slice(0, INBOX_LIMIT);
}

/**
 * Never throws on a malformed value: it falls back to an empty list and 0, and bad entries are
 * dropped singly. The stored order is kept, not sorted again.
 */
export function inboxStateFrom(stored: unknown): InboxState {
  const { entries, seenAt } = isRecord(stored) ? stored : {};
  return {
    entries: Array.isArray(entries) ? entries.filter(isInboxEntry).slice(0, INBOX_LIMIT) : [],
    seenAt: typeof seenAt === 'number' && Number.isFinite(seenAt) ? seenAt : 0,
  };
}

function isInboxEntry(value: unknown): value is InboxEntry {
  return (
    isRecord(value) &&
    typeof value.id === 'string' &&
    INBOX_KINDS.some((kind) => kind === value.kind) &&
    typeof value.title === 'string' &&
    typeof value.body === 'string' &&
    Number.isFinite(value.at) &&
    (value.target === null || isAlertTarget(value.target))
  );
}

function isAlertTarget(value: unknown): value is AlertTarget {
  return isRecord(value) && typeof value.channelId === 'string' && typeof value.key === 'string';
}
