/*
 * Reads the inbox entries and the unread count together, and reads both again whenever the inbox
 * reports a change.
 */
import { useEffect } from 'react';
import type { InboxEntry } from '@/core/notices';
import { useApp } from '@/state';
import { useAsync } from '@/ui';

export function useInbox(): { entries: readonly InboxEntry[]; unread: number } {
  const { inbox } = useApp().services;
  const { data, reload } = useAsync(() => Promise.all([inbox.list(), inbox.unread()]), [inbox]);
  useEffect(() => inbox.onChange(reload), [inbox, reload]);
  // Empty until the first read succeeds.
  return { entries: data?.[0] ?? [], unread: data?.[1] ?? 0 };
}
