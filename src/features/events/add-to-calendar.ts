/*
 * Adds an event to the user's calendar, trying the platform's form first and a shared calendar
 * file second. The caller gets the way that worked, or "failed" when neither did.
 */
import { type Logger, orNull } from '@/core/base';
import { buildIcs, EVENT_DURATION_MS, type NearbyEvent, venueText } from '@/core/cloud';
import { openCalendarDialog, sharing } from '@/platform';

type CalendarOutcome = 'opened' | 'shared' | 'failed';

/** Through the calendar's own form, or else as a file for the user to open. Never rejects. */
export async function addToCalendar(
  event: NearbyEvent,
  now: number,
  logger?: Logger,
): Promise<CalendarOutcome> {
  // The end is the start plus a fixed duration, the same for every event.
  const entry = {
    title: event.title,
    startDate: new Date(event.startsAt),
    endDate: new Date(event.startsAt + EVENT_DURATION_MS),
    location: venueText(event.venue),
    url: event.url,
    notes: `Billets et infos : ${event.url}`,
  };
  // Where the platform has no dialog, the optional call gives undefined and the chain below moves
  // on to the file. The dialog's own result is dropped, so "opened" doesn't tell whether the entry
  // was saved.
  const openForm = async () => openCalendarDialog?.(entry).then(() => 'opened' as const);
  return (
    (await orNull(openForm, logger, 'calendar_not_opened')) ??
    (await orNull(() => shareIcs(event, now), logger, 'calendar_file_not_shared')) ??
    'failed'
  );
}

async function shareIcs(event: NearbyEvent, now: number): Promise<CalendarOutcome> {
  // Checked before the file is built. This "failed" is not null, so it becomes the final answer.
  if (!(await sharing.canShareFiles())) return 'failed';
  const content = buildIcs(event, now);
  await sharing.shareFile({
    name: 'ivro-evenement.ics',
    type: 'text/calendar',
    title: 'Ajouter au calendrier',
    content,
  });
  return 'shared';
}
