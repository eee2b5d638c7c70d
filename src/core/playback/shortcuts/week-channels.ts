import { groupBy, MINUTE_MS, sumBy, WEEK_MS } from '@/core/base';
import type { WatchLogRow } from '@/core/store';

/** What a viewing that was never closed counts for. */
const OPEN_VIEWING_MS = 5 * MINUTE_MS;

type Viewing = Pick<WatchLogRow, 'channelId' | 'startedAt' | 'durationMs'>;

/** The ids of the channels watched longest in the week before `now`; of two equals, the one watched last. */
export function topChannelsOfWeek(rows: readonly Viewing[], now: number, limit: number): string[] {
  const ofTheWeek = rows.filter(({ startedAt }) => now - WEEK_MS <= startedAt && startedAt <= now);
  return [...groupBy(ofTheWeek, ({ channelId }) => channelId)]
    .map(([channelId, viewings]) => ({
      channelId,
      totalMs: sumBy(viewings, ({ durationMs }) => durationMs ?? OPEN_VIEWING_MS),
      lastAt: Math.max(...viewings.map(({ startedAt }) => startedAt)),
    }))
    .sort((a, b) => b.totalMs - a.totalMs || b.lastAt - a.lastAt)
    .slice(0, limit)
    .map(({ channelId }) => channelId);
}
