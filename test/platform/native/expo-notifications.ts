import type { NotificationRequestInput } from 'expo-notifications';

export const DEFAULT_ACTION_IDENTIFIER = 'default';
export const AndroidImportance = { DEFAULT: 5 };
export const SchedulableTriggerInputTypes = { DATE: 'date' };

const GRANTED = { granted: true, status: 'granted', canAskAgain: true };

export const scheduled = new Map<string | undefined, NotificationRequestInput>();
let launchResponse: object | null = null;

export function setNotificationHandler(): void {}
export const setNotificationChannelAsync = async () => null;
export const getPermissionsAsync = async () => GRANTED;
export const requestPermissionsAsync = async () => GRANTED;
export const scheduleNotificationAsync = async (request: NotificationRequestInput) =>
  void scheduled.set(request.identifier, request);
export const cancelScheduledNotificationAsync = async (id: string) => void scheduled.delete(id);
export const getAllScheduledNotificationsAsync = async () => [...scheduled.values()];
export const addNotificationResponseReceivedListener = () => ({ remove() {} });
export const getLastNotificationResponse = () => launchResponse;
export function clearLastNotificationResponse(): void {
  launchResponse = null;
}

/** The next start of the app comes from a tap on a notification that carries `data`. */
export function launchFromNotification(data: object): void {
  const request = { identifier: 'tapped', content: { data } };
  launchResponse = { actionIdentifier: DEFAULT_ACTION_IDENTIFIER, notification: { date: 0, request } };
}
