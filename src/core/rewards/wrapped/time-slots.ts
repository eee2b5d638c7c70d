export const DAYS_PER_WEEK = 7;
export const HOURS_PER_DAY = 24;

const SLOT_KEY = /^([0-6])-(\d{1,2})$/;

/** The local weekday, 0 for Sunday, and the hour: "5-21". */
export function slotKey(time: number): string {
  const date = new Date(time);
  return `${date.getDay()}-${date.getHours()}`;
}

export function parseSlotKey(key: string): { weekday: number; hour: number } | null {
  const parts = SLOT_KEY.exec(key);
  const slot = parts && { weekday: Number(parts[1]), hour: Number(parts[2]) };
  return slot && slot.hour < HOURS_PER_DAY ? slot : null;
}

/** Converts a weekday counted from Sunday to its index in a week that starts on Monday. */
export function mondayFirst(weekday: number): number {
  return (weekday + DAYS_PER_WEEK - 1) % DAYS_PER_WEEK;
}
