type CalendarEntry = {
  title: string;
  startDate: Date;
  endDate: Date;
  location: string;
  url: string;
  notes: string;
};

/**
 * Opens the calendar's own form, filled in; it rejects without a calendar app. Android doesn't tell whether the
 * user then added anything. Null on a host that has none.
 */
export type OpenCalendarDialog = ((entry: CalendarEntry) => Promise<void>) | null;
