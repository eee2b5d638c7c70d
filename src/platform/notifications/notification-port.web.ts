/*
 * Fires browser notifications from timers. `waiting` maps a notice's id to the function that stops
 * its timer, and is also what `pending` lists; a click on a shown notification sends its target to
 * the listeners through `opens`.
 */
import { DAY_MS, Emitter, systemTimers } from '@/core/base';
import {
  type AlertTarget,
  type NotificationPermission,
  type NotificationPort,
  type ScheduledNotice,
  UNSUPPORTED_NOTIFICATIONS,
} from '@/core/device';

/** The browser's own notifications. They only fire while the page is open. */
export function createNotificationPort(): NotificationPort {
  if (typeof Notification === 'undefined') return UNSUPPORTED_NOTIFICATIONS;
  const opens = new Emitter<AlertTarget>();
  const waiting = new Map<string, () => void>();

  function cancel(id: string): void {
    waiting.get(id)?.();
    waiting.delete(id);
  }

  // A notice 2.5 days ahead waits a day, another day, then half a day, coming back here each time;
  // the fourth call finds it due and shows it. Cancelling first replaces an earlier notice of the
  // same id, and also drops the entry of the timer that has just fired. A notice that is already
  // due shows at once, if permission is granted.
  function schedule(notice: ScheduledNotice): void {
    cancel(notice.id);
    const delayMs = notice.at - Date.now();
    // A timer of more than 24 days overflows and fires at once, so long waits go a day at a time.
    if (delayMs > 0)
      waiting.set(
        notice.id,
        systemTimers.after(Math.min(delayMs, DAY_MS), () => schedule(notice)),
      );
    else if (Notification.permission === 'granted') show(notice);
  }

  function show({ id, title, body, target }: ScheduledNotice): void {
    // The browser replaces a notification that has the same tag, so an id is on screen at most
    // once.
    const notification = new Notification(title, { body, tag: id, lang: 'fr' });
    notification.addEventListener('click', () => {
      window.focus();
      notification.close();
      opens.emit(target);
    });
  }

  return {
    supported: true,
    permission: async () => permissionOf(Notification.permission),
    request: async () => permissionOf(await Notification.requestPermission()),
    schedule: async (notice) => schedule(notice),
    cancel: async (ids) => ids.forEach(cancel),
    pending: async () => [...waiting.keys()],
    onOpen: (listener) => opens.subscribe(listener),
  };
}

function permissionOf(answer: typeof Notification.permission): NotificationPermission {
  return answer === 'default' ? 'undetermined' : answer;
}
