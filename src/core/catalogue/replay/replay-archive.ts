/*
 * Works out how many days back an archive reaches and which programmes lie within that span. A
 * count of 0 stands for no archive and makes every programme unplayable.
 */
import { DAY_MS } from '@/core/base';
import { MAX_ARCHIVE_DAYS } from '@/core/sources';
import type { Program } from '@/core/store';

/** How many days of catch-up an entry's attributes promise. Only the panels' kind of archive can be played. */
export function archiveDaysOfExtra(extra: Readonly<Record<string, string | undefined>>): number {
  const panelDays = readDays(extra.archive_days);
  if (panelDays > 0) return panelDays;
  // Without a `catchup` value the fallbacks still apply; any value but "xc" rules them out.
  if (extra.catchup && extra.catchup.toLowerCase() !== 'xc') return 0;
  return readDays(extra['catchup-days']) || readDays(extra['tvg-rec']);
}

export function isReplayable(
  program: Pick<Program, 'start' | 'end'>,
  archiveDays: number,
  now: number,
): boolean {
  // Both bounds are inclusive, and a programme still on air does not qualify.
  return archiveDays > 0 && program.end <= now && program.start >= now - archiveDays * DAY_MS;
}

/** Latest first. */
export function replayPrograms(programs: readonly Program[], archiveDays: number, now: number): Program[] {
  return programs
    .filter((program) => isReplayable(program, archiveDays, now))
    .sort((a, b) => b.start - a.start);
}

function readDays(text: string | undefined): number {
  // `parseInt` reads "7.5" as 7; for "abc" it gives `NaN`, which fails the comparison below and
  // becomes 0.
  const days = text ? Number.parseInt(text, 10) : 0;
  return days > 0 ? Math.min(days, MAX_ARCHIVE_DAYS) : 0;
}
