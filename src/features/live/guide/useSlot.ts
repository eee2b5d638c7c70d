import { useDeferredValue, useSyncExternalStore } from 'react';
import { Platform } from 'react-native';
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
 * A batch of rows holds up a browser's scroll, so there it is rendered at low priority. The phone scrolls on its
 * own: a render that keeps giving way would only leave its rows empty for the length of a fling.
 */
const useUnhurried: <Value>(value: Value) => Value =
  Platform.OS === 'web' ? useDeferredValue : (value) => value;

/** What a slot shows. A scroll or a read that leaves this unchanged doesn't re-render the slot. */
export function useSlot({ slot, scroll, channels, cache }: SlotProps): SlotContent {
  const { topRow, readableRow, listHeight } = scroll;
  const rowAt = (top: number) => rowInSlot(slot, top, listHeight);
  const index = useUnhurried(useSyncExternalStore(topRow.subscribe, () => rowAt(topRow.get())));
  const isPassing = useUnhurried(
    useSyncExternalStore(readableRow.subscribe, () => rowAt(readableRow.get()) !== rowAt(topRow.get())),
  );
  const channel = channels[index];
  const epgChannelId = channel?.epgChannelId ?? null;
  const row = useSyncExternalStore(cache.subscribe, () => rowPrograms(epgChannelId, cache.getSnapshot()));
  return { index, channel, row, isPassing };
}
