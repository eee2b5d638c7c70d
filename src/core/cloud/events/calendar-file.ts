import { HOUR_MS } from '@/core/base';
import { type NearbyEvent, venueText } from './events-feed';

/** The feed gives no end. */
export const EVENT_DURATION_MS = 3 * HOUR_MS;
const MAX_LINE_BYTES = 75;
const CRLF = '\r\n';

/** The event as iCalendar text. */
export function buildIcs({ id, title, venue, startsAt, url }: NearbyEvent, now: number): string {
  const lines = [
    'BEGIN:VCALENDAR',
    'VERSION:2.0',
    'PRODID:-//Ivro//Pres de chez vous//FR',
    'CALSCALE:GREGORIAN',
    'BEGIN:VEVENT',
    `UID:${id.replace(/[^\w.:-]/g, '')}@ivro`,
    `DTSTAMP:${utcStamp(now)}`,
    `DTSTART:${utcStamp(startsAt)}`,
    `DTEND:${utcStamp(startsAt + EVENT_DURATION_MS)}`,
    `SUMMARY:${escapeText(title)}`,
    `LOCATION:${escapeText(venueText(venue))}`,
    `URL:${url}`,
    `DESCRIPTION:${escapeText(`Billets et infos : ${url}`)}`,
    'END:VEVENT',
    'END:VCALENDAR',
  ];
  return lines.map((line) => foldLine(line) + CRLF).join('');
}

function utcStamp(time: number): string {
  return new Date(time).toISOString().replace(/[-:]|\.\d+/g, '');
}

// A lone CR is a line break too: some calendars would read what follows it as a new line of the file.
function escapeText(text: string): string {
  return text.replace(/[\\;,]/g, '\\$&').replace(/\r\n?|\n/g, '\\n');
}

function foldLine(line: string): string {
  const encoder = new TextEncoder();
  let folded = '';
  let lineBytes = 0;
  for (const character of line) {
    const bytes = encoder.encode(character).length;
    if (lineBytes + bytes > MAX_LINE_BYTES) {
      folded += `${CRLF} `;
      lineBytes = 1;
    }
    folded += character;
    lineBytes += bytes;
  }
  return folded;
}
