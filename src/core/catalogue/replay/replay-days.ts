/*
 * Words the day of a programme relative to now, in French, once as a heading over a group and once
 * inside a sentence. Both forms rest on the same count of days.
 */
import { capitalise, dayAndMonth, dayOf, dayOfMonth, hhmm, weekdayName } from '@/core/base';
import type { Program } from '@/core/store';

export type ReplayDay = { label: string; programs: Program[] };

/** Only consecutive programmes are grouped: pass them in order to get one group a day. */
export function groupReplayDays(programs: readonly Program[], now: number): ReplayDay[] {
  const days: ReplayDay[] = [];
  for (const program of programs) {
    const label = dayLabel(program.start, now);
    const last = days[days.length - 1];
    // Looks at the latest group only, so a day that comes back later opens a second group.
    if (last?.label === label) last.programs.push(program);
    else days.push({ label, programs: [program] });
  }
  return days;
}

export function replayKicker(start: number, now: number): string {
  return `Replay · diffusé ${dayInSentence(start, now)} à ${hhmm(start)}`;
}

function dayLabel(start: number, now: number): string {
  const days = daysAgo(start, now);
  if (days <= 0) return 'Aujourd’hui';
  if (days === 1) return 'Hier';
  // Seven days back, a weekday name would be the same as today's, so the date takes over.
  if (days >= 7) return dayAndMonth(start);
  return `${capitalise(weekdayName(start))} ${dayOfMonth(start)}`;
}

function dayInSentence(start: number, now: number): string {
  const days = daysAgo(start, now);
  if (days <= 0) return 'aujourd’hui';
  if (days === 1) return 'hier';
  return days < 7 ? weekdayName(start) : `le ${dayAndMonth(start)}`;
}

/**
 * Counts calendar days, not spans of 24 hours: 09:05 yesterday seen at 23:30 today is still 1. A
 * start after today gives a negative number, which both callers word as today.
 */
function daysAgo(start: number, now: number): number {
  return dayOf(now) - dayOf(start);
}
