import { createEventInCalendarAsync } from 'expo-calendar/legacy';
import type { OpenCalendarDialog } from './calendar.types';

export const openCalendarDialog: OpenCalendarDialog = async (entry) => {
  const { action } = await createEventInCalendarAsync(entry);
  return action === 'canceled' ? 'cancelled' : 'added';
};
