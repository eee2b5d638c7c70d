import { deviceClockOffset, type UtcOffset } from '@/core/catalogue';
import type { Source } from '@/core/store';

/**
 * The clock by which each source names the programmes of its archive: that of its panel, where the panel told
 * its time. Whether summer time has begun or ended since then is read from the device's clock.
 */
export function archiveClockOf(sources: readonly Pick<Source, 'id' | 'account'>[]): UtcOffset {
  return (instant, sourceId) => {
    const account = sources.find(({ id }) => id === sourceId)?.account;
    if (account?.utcOffsetMinutes === undefined) return deviceClockOffset(instant);
    return account.utcOffsetMinutes + deviceClockOffset(instant) - deviceClockOffset(account.readAt);
  };
}
