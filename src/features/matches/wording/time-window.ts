/*
 * Words a time relative to `now`: over, running, or still to come. A near start becomes a
 * countdown, and a later one a day with its hour. Times are in milliseconds.
 */
import { capitalise, dayOf, localHour, MINUTE_MS, twoDigits, weekdayAndDate, weekdayName } from '@/core/base';
import { hhmm } from '@/ui';

export type WindowStatus = { text: string; live: boolean };

/**
 * Inclusive: at noon, 16:00 reads "Dans 4 h", while 16:01 gets a day and an hour.
 */
const COUNTDOWN_MINUTES = 240;
const EVENING_FROM_HOUR = 18;
const NIGHT_UNTIL_HOUR = 5;

/** Where a programme stands in time: "Dans 20 min", "Ce soir · 21:00". The text is empty once it is over. */
export function matchStatus({ start, end }: { start: number; end: number }, now: number): WindowStatus {
  // The end is exclusive: at `end` itself the programme is already over.
  if (now >= end) return { text: '', live: false };
  if (now < start) return { text: startText(start, now), live: false };
  const minutes = Math.floor((now - start) / MINUTE_MS);
  const since = minutes < 1 ? 'vient de commencer' : `depuis ${durationText(minutes)}`;
  return { text: `En cours · ${since}`, live: true };
}

/** For the places that show the time beside the wording. */
export function withoutTime(text: string): string {
  return text.replace(/ · \d{1,2}:\d{2}$/, '');
}

export function startText(start: number, now: number): string {
  // Rounded up, so that a start 30 seconds away reads "1 min" and not "0 min".
  const minutes = Math.ceil((start - now) / MINUTE_MS);
  return minutes <= COUNTDOWN_MINUTES
    ? `Dans ${durationText(minutes)}`
    : `${dayText(start, now)} · ${hhmm(start)}`;
}

function dayText(start: number, now: number): string {
  // Counts calendar days, not spans of 24 hours: from Wednesday noon, Thursday 04:30 is one day
  // off and before 5, so it reads "Cette nuit".
  const days = dayOf(start) - dayOf(now);
  const hour = localHour(start);
  if (days <= 0) return hour >= EVENING_FROM_HOUR ? 'Ce soir' : 'Aujourd’hui';
  if (days === 1) return hour < NIGHT_UNTIL_HOUR ? 'Cette nuit' : 'Demain';
  // Six days ahead a weekday is still unambiguous; at seven it would be today's again, so the date
  // is added.
  return capitalise(days < 7 ? weekdayName(start) : weekdayAndDate(start));
}

function durationText(minutes: number): string {
  if (minutes < 60) return `${minutes} min`;
  const hours = Math.floor(minutes / 60);
  return minutes % 60 === 0 ? `${hours} h` : `${hours} h ${twoDigits(minutes % 60)}`;
}
