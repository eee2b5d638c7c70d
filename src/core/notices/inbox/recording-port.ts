/*
 * Wraps a notification port so that scheduling also writes to the inbox, while the other calls are
 * passed on.
 */
import { type Logger, orNull } from '@/core/base';
import type { NotificationPort } from '@/core/device';
import type { AlertInbox } from './alert-inbox';
import type { InboxKind } from './inbox-state';

/** The same port, except that every notice it schedules also lands in the inbox. */
export function recordingPort(
  port: NotificationPort,
  inbox: AlertInbox,
  kind: InboxKind,
  logger?: Logger,
): NotificationPort {
  return {
    supported: port.supported,
    permission: () => port.permission(),
    request: () => port.request(),
    cancel: (ids) => port.cancel(ids),
    pending: () => port.pending(),
    onOpen: (listener) => port.onOpen(listener),
    async schedule(notice) {
      // Scheduling goes first: if it rejects, the caller gets the error and nothing is recorded. A
      // failed inbox write, by contrast, does not fail a notice already scheduled.
      await port.schedule(notice);
      const { id, title, body, target } = notice;
      await orNull(
        () => inbox.add({ id, kind, title, body, at: inbox.now(), target }),
        logger,
        'inbox_failed',
      );
    },
  };
}
