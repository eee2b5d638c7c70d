/*
 * Keeps scheduled notifications in two maps, one for what the module lists and one for what will
 * ring, and the last tapped response beside them. Scheduling and cancelling change both maps
 * together, while `forceStop` empties only the alarms, so the two differ until the same
 * identifiers are scheduled again or cancelled.
 */
import type { NotificationRequestInput } from 'expo-notifications';
import { Emitter } from '@/core/base';

export const DEFAULT_ACTION_IDENTIFIER = 'default';
export const AndroidImportance = { DEFAULT: 5 };
export const SchedulableTriggerInputTypes = { DATE: 'date' };

const GRANTED = { granted: true, status: 'granted', canAskAgain: true };

type DateTrigger = { date: number; channelId?: string };
type Scheduled = Pick<NotificationRequestInput, 'content'> & { identifier: string; trigger: DateTrigger };

/** What the module lists. Only `alarms` will ring. */
const scheduled = new Map<string, Scheduled>();
export const alarms = new Map<string, Scheduled>();

const responses = new Emitter<object>();
let lastResponse: object | null = null;

export function setNotificationHandler(): void {}
export const setNotificationChannelAsync = async () => null;
export const getPermissionsAsync = async () => GRANTED;
export const requestPermissionsAsync = async () => GRANTED;

export async function scheduleNotificationAsync(request: Scheduled): Promise<void> {
  const { identifier, trigger } = request;
  // A date that has passed also takes away what was scheduled before under the same identifier,
  // from both maps.
  if (trigger.date < Date.now()) return cancelScheduledNotificationAsync(identifier);
  scheduled.set(identifier, request);
  alarms.set(identifier, request);
}

export async function cancelScheduledNotificationAsync(id: string): Promise<void> {
  scheduled.delete(id);
  alarms.delete(id);
}

/** Gives a trigger back in another shape than it was given. */
export async function getAllScheduledNotificationsAsync() {
  // The date moves from `date` to `value`: a trigger given as { date: 5000 } is listed with value
  // 5000 and no `date`, so a listed trigger can't be compared directly with the requested one.
  return [...scheduled.values()].map(({ trigger: { date, channelId }, ...request }) => ({
    ...request,
    trigger: { type: 'date', repeats: false, value: date, channelId, delivery: 'bestEffort' },
  }));
}

/** What Android's settings and many battery savers do. The alarms go; the module's list stays. */
export function forceStop(): void {
  alarms.clear();
}

export function addNotificationResponseReceivedListener(listener: (response: object) => void) {
  return { remove: responses.subscribe(listener) };
}
/**
 * Reading doesn't use it up: the same response comes back until it is cleared or a newer one
 * replaces it.
 */
export const getLastNotificationResponse = () => lastResponse;
export function clearLastNotificationResponse(): void {
  lastResponse = null;
}

/** The response is kept, whether or not somebody listens. */
export function respond(
  data: object,
  {
    date = 0,
    actionIdentifier = DEFAULT_ACTION_IDENTIFIER,
  }: { date?: number; actionIdentifier?: string } = {},
): void {
  const request = { identifier: 'tapped', content: { data } };
  // Stored before it is emitted, so a listener can already read it as the last response, and can
  // clear it for good.
  lastResponse = { actionIdentifier, notification: { date, request } };
  responses.emit(lastResponse);
}
