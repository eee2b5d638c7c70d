import { isRecord } from '@/core/base';

/** Where opening a notification leads: the prefix of `channelId` says what kind of thing it names. */
export type AlertTarget = { channelId: string; key: string };

export type ScheduledNotice = {
  id: string;
  at: number;
  title: string;
  body: string;
  channel?: 'downloads';
  target: AlertTarget;
};

export type NotificationPermission = 'granted' | 'denied' | 'undetermined';

export interface NotificationPort {
  readonly supported: boolean;
  permission(): Promise<NotificationPermission>;
  /** Asks the user only while the permission is undetermined. */
  request(): Promise<NotificationPermission>;
  schedule(notice: ScheduledNotice): Promise<void>;
  cancel(ids: readonly string[]): Promise<void>;
  /** The ids of the notifications not shown yet. */
  pending(): Promise<string[]>;
  /** The notification that launched the app is delivered too, once. */
  onOpen(listener: (target: AlertTarget) => void): () => void;
}

export const UNSUPPORTED_NOTIFICATIONS: NotificationPort = {
  supported: false,
  permission: async () => 'denied',
  request: async () => 'denied',
  schedule: async () => {},
  cancel: async () => {},
  pending: async () => [],
  onOpen: () => () => {},
};

export function parseAlertTarget(data: unknown): AlertTarget | null {
  if (!isRecord(data) || typeof data.channelId !== 'string' || !data.channelId) return null;
  return { channelId: data.channelId, key: typeof data.key === 'string' ? data.key : '' };
}
