import { MINUTE_MS } from '@/core/base';

const SLOT_MS = 5 * MINUTE_MS;

/** A reload key for what is on air: a screen can stay open, or under another, for longer than a programme. */
export function onAirSlot(now: number): number {
  return Math.floor(now / SLOT_MS);
}
