import type { NotificationRequestInput } from 'expo-notifications';

export const DEFAULT_ACTION_IDENTIFIER = 'default';
export const AndroidImportance = { DEFAULT: 5 };
export const SchedulableTriggerInputTypes = { DATE: 'date' };

const GRANTED = { granted: true, status: 'granted', canAskAgain: true };

export const scheduled = new Map<string | undefined, NotificationRequestInput>();

export function setNotificationHandler(): void {}
export const setNotificationChannelAsync = async () => null;
export const getPermissionsAsync = async () => GRANTED;
export const requestPermissionsAsync = async () => GRANTED;
export const scheduleNotificationAsync = async (request: NotificationRequestInput) =>
  void scheduled.set(request.identifier, request);
export const cancelScheduledNotificationAsync = async (id: string) => void scheduled.delete(id);
export const getAllScheduledNotificationsAsync = async () => [...scheduled.values()];
export const addNotificationResponseReceivedListener = () => ({ remove() {} });
export const getLastNotificationResponse = () => null;
