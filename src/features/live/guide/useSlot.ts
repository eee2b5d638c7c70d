import { useSyncExternalStore } from 'react';
import type { DecoratedChannel } from '@/core/library';
import { rowInSlot } from './guide-geometry';
import { type GuideProgramCache, type RowProgramsState, rowPrograms } from './program-cache';
import type { RowScroll } from './useRowScroll';

export type SlotProps = {
  slot: number;
  scroll: RowScroll;
  channels: readonly DecoratedChannel[];
  cache: GuideProgramCache;
};

/** `channel` is absent beyond either end of the list. */
type SlotContent = { index: number; channel: DecoratedChannel | undefined; row: RowProgramsState };

/** What a slot shows. A scroll or a read that leaves this unchanged doesn't re-render the slot. */
export function useSlot({ slot, scroll: { topRow, listHeight }, channels, cache }: SlotProps): SlotContent {
  const index = useSyncExternalStore(topRow.subscribe, () => rowInSlot(slot, topRow.get(), listHeight));
  const channel = channels[index];
  const epgChannelId = channel?.epgChannelId ?? null;
  const row = useSyncExternalStore(cache.subscribe, () => rowPrograms(epgChannelId, cache.getSnapshot()));
  return { index, channel, row };
}
