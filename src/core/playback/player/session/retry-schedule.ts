import type { PlayItem } from '@/core/base';
import { isReplayItem } from '@/core/catalogue';

const LIVE_RETRY_DELAYS_MS = [5000, 10_000, 20_000, 30_000];
const VOD_RETRY_DELAYS_MS = [3000, 6000, 12_000, 20_000, 30_000];
const VOD_MAX_RETRIES = 8;

/** The wait before the next pass over the candidates, or null when the item is given up. */
export function retryDelayMs(item: PlayItem, retriesSoFar: number): number | null {
  if (item.kind === 'live') return delayAt(LIVE_RETRY_DELAYS_MS, retriesSoFar);
  if (isReplayItem(item) || retriesSoFar >= VOD_MAX_RETRIES) return null;
  return delayAt(VOD_RETRY_DELAYS_MS, retriesSoFar);
}

function delayAt(delays: readonly number[], index: number): number | null {
  return delays[Math.min(index, delays.length - 1)] ?? null;
}
