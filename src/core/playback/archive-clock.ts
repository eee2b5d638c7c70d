import { MINUTE_MS } from '@/core/base';
import { deviceClockOffset, type UtcOffset } from '@/core/catalogue';
import type { Source } from '@/core/store';

const DAY_MINUTES = 24 * 60;

/**
 * The clock by which each source names the programmes of its archive: that of its panel, where the panel told
 * its time. Whether summer time has begun or ended since then is read from the panel's time zone, or from the
 * device's clock where the panel names none.
 */
export function archiveClockOf(sources: readonly Pick<Source, 'id' | 'account'>[]): UtcOffset {
  return (instant, sourceId) => {
    const account = sources.find(({ id }) => id === sourceId)?.account;
    if (account?.utcOffsetMinutes === undefined) return deviceClockOffset(instant);
    const { utcOffsetMinutes, timeZone, readAt } = account;
    const change = timeZone ? clockChange(timeZone, readAt, instant) : null;
    return utcOffsetMinutes + (change ?? deviceClockOffset(instant) - deviceClockOffset(readAt));
  };
}

/** By how many minutes the zone's clock was put forward between two instants; null for an unknown zone. */
function clockChange(timeZone: string, from: number, to: number): number | null {
  try {
    const clock = new Intl.DateTimeFormat('en', {
      timeZone,
      hour: '2-digit',
      minute: '2-digit',
      hourCycle: 'h23',
    });
    const minutesAhead = (instant: number) => {
      const [hours = 0, minutes = 0] = clock.format(instant).split(':').map(Number);
      return hours * 60 + minutes - Math.floor(instant / MINUTE_MS);
    };
    const change = (minutesAhead(to) - minutesAhead(from)) % DAY_MINUTES;
    if (Number.isNaN(change)) return null;
    // The clock shows no date: "23 hours forward" is one hour back.
    return change - Math.round(change / DAY_MINUTES) * DAY_MINUTES;
  } catch {
    return null;
  }
}
