import { DAY_MS, HOUR_MS } from '@/core/base';
import type { GuideRange } from '@/core/time-axis';

const KEPT_BEFORE_MS = 2 * DAY_MS;
const KEPT_AHEAD_MS = 36 * HOUR_MS;

/** The span whose programmes are stored: two days back for replays, a day and a half ahead. */
export function guideWindow(now: number): GuideRange {
  return { from: now - KEPT_BEFORE_MS, to: now + KEPT_AHEAD_MS };
}
