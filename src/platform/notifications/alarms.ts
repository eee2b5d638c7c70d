import {
  cancelScheduledNotificationAsync,
  getAllScheduledNotificationsAsync,
  type NotificationRequest,
  SchedulableTriggerInputTypes,
  scheduleNotificationAsync,
} from 'expo-notifications';

type Alarm = {
  id: string;
  at: number;
  title: string | null;
  body: string | null;
  data?: Record<string, unknown>;
  channelId?: string;
};

/** Replaces the alarm of the same id. */
export async function setAlarm({ id, at, channelId, ...content }: Alarm): Promise<void> {
  await scheduleNotificationAsync({
    identifier: id,
    content: { ...content, sound: 'default' },
    trigger: { type: SchedulableTriggerInputTypes.DATE, date: at, channelId },
  });
}

/**
 * A forced stop, which battery savers do too, takes an app's alarms away, but the module still lists them. Those
 * still to come are set again; one that can't be is taken off the list, so that it will be planned anew.
 */
export async function renewAlarms(): Promise<void> {
  const alarms = (await getAllScheduledNotificationsAsync()).map(toAlarm);
  await Promise.all(
    alarms
      .filter(({ at }) => at > Date.now())
      .map((alarm) => setAlarm(alarm).catch(() => cancelScheduledNotificationAsync(alarm.id))),
  );
}

/** The module's types don't tell how it gives a trigger back. */
function toAlarm({ identifier, content: { title, body, data }, trigger }: NotificationRequest): Alarm {
  const { value, channelId } = Object(trigger);
  return { id: identifier, at: Number(value), title, body, data, channelId };
}
