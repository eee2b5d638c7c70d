/*
 * Opens the calendar's form with the entry and drops the result of that call.
 */
import { createEventInCalendarAsync } from 'expo-calendar/legacy';
import type { OpenCalendarDialog } from './calendar.types';

export const openCalendarDialog: OpenCalendarDialog = async (entry) => {
  await createEventInCalendarAsync(entry);
};
