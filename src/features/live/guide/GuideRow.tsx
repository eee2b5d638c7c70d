import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { isReplayable } from '@/core/catalogue';
import { type GuideRange, layoutRow } from '@/core/import';
import type { DecoratedChannel } from '@/core/library';
import type { StartReplay } from '@/features/channels';
import { GUIDE } from '@/ui';
import { GuideBlock } from './GuideBlock';
import { GUIDE_MIN_BLOCK_PX } from './guide-geometry';
import type { RowProgramsState } from './program-cache';

type GuideRowProps = {
  channel: DecoratedChannel;
  top: number;
  row: RowProgramsState;
  range: GuideRange;
  visible: GuideRange;
  now: number;
  restX: number;
  archiveDays: number;
  onPlay: (channel: DecoratedChannel) => void;
  onReplay: StartReplay;
};

/** The programmes of one channel along the time axis. */
export const GuideRow = memo(function GuideRow(props: GuideRowProps) {
  const { channel, top, row, range, visible, now, restX, archiveDays, onPlay, onReplay } = props;
  if (row.state !== 'ready') return null;
  const cells = layoutRow(row.programs, range, now, visible).filter(
    ({ width }) => width >= GUIDE_MIN_BLOCK_PX,
  );

  return (
    <View style={[styles.row, { top }]}>
      {cells.map(({ program, left, width, state, progress }) => {
        const isReplay = isReplayable(program, archiveDays, now);
        return (
          <GuideBlock
            key={left}
            channel={channel}
            program={program}
            kind={isReplay ? 'replay' : state}
            left={left}
            width={width}
            hiddenWidth={restX > left && restX < left + width ? restX - left : 0}
            progress={progress}
            onPress={isReplay ? onReplay : onPlay}
          />
        );
      })}
    </View>
  );
});

const styles = StyleSheet.create({
  row: { position: 'absolute', left: 0, right: 0, height: GUIDE.rowHeight },
});
