/*
 * Reads a guide's timestamp with one pattern, has the date built as if it were UTC, then takes out
 * the written offset; text that doesn't match gives null.
 */
import { MINUTE_MS } from '@/core/base';

const XMLTV_DATE = /^\s*(\d{4})(\d\d)(\d\d)(\d\d)(\d\d)(\d\d)?\s*(?:([+-])(\d\d):?(\d\d))?/;

/** "20240301200000 +0100" in epoch milliseconds. Without an offset the time is UTC. */
export function parseXmltvDate(text: string | null): number | null {
  const field = text ? XMLTV_DATE.exec(text) : null;
  if (!field) return null;
  const calendarTime = Date.UTC(
    Number(field[1]),
    Number(field[2]) - 1,
    Number(field[3]),
    Number(field[4]),
    Number(field[5]),
    Number(field[6] ?? 0),
  );
  const offsetMs = (Number(field[8] ?? 0) * 60 + Number(field[9] ?? 0)) * MINUTE_MS;
  // 20:00 at +0100 is 19:00 UTC, so a plus is subtracted.
  return field[7] === '-' ? calendarTime + offsetMs : calendarTime - offsetMs;
}
