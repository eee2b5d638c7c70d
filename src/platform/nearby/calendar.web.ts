/*
 * Null tells callers that the browser host has no calendar form.
 */
import type { OpenCalendarDialog } from './calendar.types';

export const openCalendarDialog: OpenCalendarDialog = null;
