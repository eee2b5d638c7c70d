import { useDeferredValue, useSyncExternalStore } from 'react';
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
type SlotContent = {
  index: number;
  channel: DecoratedChannel | undefined;
  row: RowProgramsState;
  /** The row came while the list was too fast to be read: its name and titles are enough. */
  isPassing: boolean;
};

/**
 * What a slot shows. A scroll or a read that leaves this unchanged doesn't re-render the slot. Its next row
 * is rendered at low priority: a whole batch at once would hold up the frames of a fling.
 */
export function useSlot({ slot, scroll, channels, cache }: SlotProps): SlotContent {
  const { topRow, readableRow, listHeight } = scroll;
  const rowAt = (top: number) => rowInSlot(slot, top, listHeight);
  const index = useDeferredValue(useSyncExternalStore(topRow.subscribe, () => rowAt(topRow.get())));
  const isPassing = useDeferredValue(
    useSyncExternalStore(readableRow.subscribe, () => rowAt(readableRow.get()) !== rowAt(topRow.get())),
  );
  const channel = channels[index];
  const epgChannelId = channel?.epgChannelId ?? null;
  const row = useSyncExternalStore(cache.subscribe, () => rowPrograms(epgChannelId, cache.getSnapshot()));
  return { index, channel, row, isPassing };
}
