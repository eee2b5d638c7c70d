import { type NotificationPort, UNSUPPORTED_NOTIFICATIONS } from '@/core/device';

/** A page can't have a notification shown at a set time once it is closed. */
export function createNotificationPort(): NotificationPort {
  return UNSUPPORTED_NOTIFICATIONS;
}
