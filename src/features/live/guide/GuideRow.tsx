import { memo, useDeferredValue, useState, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { isReplayable } from '@/core/catalogue';
import type { DecoratedChannel } from '@/core/library';
import { type GuideRange, layoutRow } from '@/core/time-axis';
import type { StartReplay } from '@/features/channels';
import { GUIDE } from '@/ui';
import { GuideBlock } from './GuideBlock';
import { GUIDE_MIN_BLOCK_PX, rowsOnScreen } from './guide-geometry';
import type { RowScroll } from './useRowScroll';
import { type SlotProps, useSlot } from './useSlot';

type GuideRowProps = SlotProps & {
  range: GuideRange;
  visible: GuideRange;
  onScreen: GuideRange;
  now: number;
  restX: number;
  archiveDays: ReadonlyMap<string, number>;
  onPlay: (channel: DecoratedChannel) => void;
  onReplay: StartReplay;
};

/** The programmes of one channel along the time axis. */
export const GuideRow = memo(function GuideRow(props: GuideRowProps) {
  const { scroll, range, visible, onScreen, now, restX, archiveDays, onPlay, onReplay } = props;
  const { index, channel, row, isPassing } = useSlot(props);
  const isAtRest = useIsAtRest(scroll, index);
  const enteredAt = useValueAtEntry(index, onScreen.from);
  if (!channel) return null;

  const programs = row.state === 'ready' ? row.programs : [];
  // Rows that only scroll past render just their visible blocks, about a third; the rest is rendered if the
  // list stops there.
  const cells = layoutRow(programs, range, now, isAtRest ? visible : onScreen).filter(
    ({ width }) => width >= GUIDE_MIN_BLOCK_PX,
  );
  // Keys count from the first block that was on screen when the row entered its slot: the slot's next row
  // reuses the same blocks, and a block keeps its programme while the timeline scrolls.
  const firstAt = programs.findIndex(({ end }) => end > enteredAt);

  return (
    <View style={[styles.row, { top: index * GUIDE.rowHeight }]}>
      {cells.map(({ program, left, width, state, progress }) => {
        const isReplay = isReplayable(program, archiveDays.get(channel.id) ?? 0, now);
        return (
          <GuideBlock
            key={programs.indexOf(program) - firstAt}
            channel={channel}
            program={program}
            kind={isReplay ? 'replay' : state}
            left={left}
            width={width}
            isRest={program.start < range.from}
            hiddenWidth={restX > left && restX < left + width ? restX - left : 0}
            progress={progress}
            isPassing={isPassing}
            onPress={isReplay ? onReplay : onPlay}
          />
        );
      })}
    </View>
  );
});

/** Whether the row was on screen when the list last came to rest. It turns true at low priority. */
function useIsAtRest({ restRow, listHeight }: RowScroll, index: number): boolean {
  const isAtRest = useSyncExternalStore(restRow.subscribe, () => {
    const { first, end } = rowsOnScreen(restRow.get(), listHeight);
    return index >= first && index < end;
  });
  return useDeferredValue(isAtRest) && isAtRest;
}

/** `value` as it was when the slot took the row `index`. */
function useValueAtEntry(index: number, value: number): number {
  const [entry, setEntry] = useState({ index, value });
  if (entry.index === index) return entry.value;
  setEntry({ index, value });
  return value;
}

const styles = StyleSheet.create({
  row: { position: 'absolute', left: 0, right: 0, height: GUIDE.rowHeight },
});
