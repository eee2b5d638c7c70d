/*
 * Plans the notices for an event and recognises them again by their target. The target carries the
 * event id behind a prefix, which isEventTarget tests and eventIdOfTarget removes, so both sides
 * must keep using the same constant.
 */
import { DAY_MS, ellipsize, HOUR_MS, twoDigits } from '@/core/base';
import type { AlertTarget, ScheduledNotice } from '@/core/device';
import { type NearbyEvent, venueText } from './events-feed';

const EVENT_ALERT_ID_PREFIX = 'ivro.event.';
const EVENT_TARGET_PREFIX = 'event:';
const MAX_TEXT_LENGTH = 160;

/** The reminders for the day before and two hours before, leaving out those already past. */
export function planEventReminders(event: NearbyEvent, now: number): ScheduledNotice[] {
  const { id, title, startsAt, url } = event;
  const [dayBeforeId, twoHoursId] = reminderIdsOf(id);
  const place = venueText(event.venue);
  const start = new Date(startsAt);
  // Uses the device's time zone. Only the minutes are padded, as in "9 h 05".
  const time = `${start.getHours()} h ${twoDigits(start.getMinutes())}`;
  // An event three hours away keeps just the second reminder. At exactly two hours neither is
  // left, since the time must be later than now.
  return [
    { id: dayBeforeId, at: startsAt - DAY_MS, title: `Demain : ${title}`, body: `${place} · ${time}` },
    { id: twoHoursId, at: startsAt - 2 * HOUR_MS, title: `Dans 2 h : ${title}`, body: place },
  ]
    .filter(({ at }) => at > now)
    .map((reminder) => ({
      ...reminder,
      title: ellipsize(reminder.title, MAX_TEXT_LENGTH),
      body: ellipsize(reminder.body, MAX_TEXT_LENGTH),
      target: { channelId: EVENT_TARGET_PREFIX + id, key: url },
    }));
}

/**
 * Built from the event id alone, so the reminders can be named again without the event's details.
 */
export function reminderIdsOf(eventId: string): [dayBefore: string, twoHours: string] {
  return [`${EVENT_ALERT_ID_PREFIX}${eventId}.veille`, `${EVENT_ALERT_ID_PREFIX}${eventId}.2h`];
}

export function isEventTarget({ channelId }: AlertTarget): boolean {
  return channelId.startsWith(EVENT_TARGET_PREFIX);
}

/** @public */
export function eventIdOfTarget(target: AlertTarget): string | null {
  return isEventTarget(target) ? target.channelId.slice(EVENT_TARGET_PREFIX.length) : null;
}
