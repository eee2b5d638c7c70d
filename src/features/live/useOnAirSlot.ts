import { useNow } from '@/state';

const ON_AIR_SLOT_MS = 300_000;

/** A reload key for what is on air: the screen can stay open, or under another, for longer than a programme. */
export function useOnAirSlot(): number {
  return Math.floor(useNow() / ON_AIR_SLOT_MS);
}
