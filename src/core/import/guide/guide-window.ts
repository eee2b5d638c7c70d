import type { GuideRange } from '@/core/time-axis';

const KEPT_BEFORE_MS = 172_800_000;
const KEPT_AHEAD_MS = 129_600_000;

/** The span whose programmes are stored: two days back for replays, a day and a half ahead. */
export function guideWindow(now: number): GuideRange {
  return { from: now - KEPT_BEFORE_MS, to: now + KEPT_AHEAD_MS };
}
