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

/** `channel` is absent past the end of the list. */
type SlotContent = { index: number; channel: DecoratedChannel | undefined; row: RowProgramsState };

/** What a slot shows at present. Neither the scroll nor an answer for other rows renders it before that changes. */
export function useSlot({ slot, scroll: { topRow, listHeight }, channels, cache }: SlotProps): SlotContent {
  const index = useSyncExternalStore(topRow.subscribe, () => rowInSlot(slot, topRow.get(), listHeight));
  const channel = channels[index];
  const epgChannelId = channel?.epgChannelId ?? null;
  const row = useSyncExternalStore(cache.subscribe, () => rowPrograms(epgChannelId, cache.getSnapshot()));
  return { index, channel, row };
}
