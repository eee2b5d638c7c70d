/*
 * Draws the part of a guide row that stays put while the timeline moves. `useSlot` turns the slot
 * into a row index, a channel and the state of its programmes. The index sets the height at which
 * the row lies, by the same formula as in `GuideRow`, so the two line up. The state picks what
 * appears beside the channel: a placeholder, a failure with its retry, a note, or nothing when
 * there are programmes to see. A press on the channel opens its sheet and doesn't play it.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { withDe } from '@/core/base';
import type { DecoratedChannel } from '@/core/library';
import type { GuideRange } from '@/core/time-axis';
import { openChannelSheet } from '@/features/channels';
import { Button, ChannelLogo, colors, fonts, GUIDE, isActive, PressTarget, radius, space, Text } from '@/ui';
import { type SlotProps, useSlot } from './useSlot';

/**
 * Shared by the logo and the plate that replaces it, so that the swap doesn't shift the texts.
 */
const LOGO_SIZE = { width: 46, height: 34 };

type GuideChannelProps = SlotProps & { width: number; visible: GuideRange };

/** The fixed part of a row: its channel and, over the timeline, the reason why it has no programmes. */
export const GuideChannel = memo(function GuideChannel(props: GuideChannelProps) {
  const { cache, width, visible } = props;
  const { index, channel, row, isPassing } = useSlot(props);
  // A slot can be without a channel. This return has to stay below `useSlot`, because hooks must
  // run at every render.
  if (!channel) return null;
  // The cache retries by this id, so a channel without one gets no failure message or button. As a
  // constant it also stays non-null inside the button's callback.
  const { epgChannelId } = channel;
  // Only a row that is ready can be called bare, so one that is loading never claims to have no
  // programmes. Touching is not overlapping: with `visible` from 21:00, a programme from 20:00 to
  // 21:00 doesn't count. A channel may therefore show the note here and have programmes at other
  // hours.
  const isBare =
    row.state === 'ready' && !row.programs.some(({ start, end }) => end > visible.from && start < visible.to);

  return (
    <View testID="guide-channel" style={[styles.row, { top: index * GUIDE.rowHeight }]}>
      <ChannelCell channel={channel} width={width} isPassing={isPassing} />
      {isBare && <Text style={styles.note}>Pas de programme pour cette chaîne</Text>}
      {row.state === 'loading' && <View style={styles.placeholder} />}
      {row.state === 'failed' && epgChannelId !== null && (
        <View style={styles.failure}>
          <Text style={styles.note}>Programme indisponible</Text>
          <Button
            small
            variant="text"
            icon="refresh"
            label="Réessayer"
            onPress={() => cache.retry(epgChannelId)}
          />
        </View>
      )}
    </View>
  );
});

type ChannelCellProps = { channel: DecoratedChannel; width: number; isPassing: boolean };

function ChannelCell({ channel, width, isPassing }: ChannelCellProps) {
  // A narrow cell has the number beside the logo and one line of name below them. A full one
  // stacks up to two lines of name and the number beside the logo.
  const isNarrow = width < GUIDE.channelWidth;
  // A row that only scrolls past gets an empty plate, which spares it the rendering of a logo.
  const logo = isPassing ? (
    <View style={styles.emptyPlate} />
  ) : (
    <ChannelLogo name={channel.name} logoUrl={channel.logoUrl} {...LOGO_SIZE} base={14} />
  );
  // Without a number this is false, which React renders as nothing. A channel numbered 0 still
  // shows it.
  const number = channel.number !== null && <Text style={styles.number}>{channel.number}</Text>;
  const name = (
    <Text numberOfLines={isNarrow ? 1 : 2} style={[styles.name, isNarrow && styles.narrowName]}>
      {channel.name}
    </Text>
  );

  return (
    <PressTarget
      role="button"
      aria-label={`Fiche ${withDe(channel.name)} · versions et stabilité`}
      onPress={() => openChannelSheet(channel.id)}
      style={(state) => [styles.cell, { width }, isActive(state) && styles.active]}
    >
      <View style={styles.line}>
        {logo}
        {isNarrow ? (
          number
        ) : (
          <View style={styles.texts}>
            {name}
            {number}
          </View>
        )}
      </View>
      {isNarrow && name}
    </PressTarget>
  );
}

/**
 * The row spans the box and lies above the timeline. 'box-none' makes its empty area let touches
 * through to the programmes, while the cell and the retry button still take theirs. The note and
 * the placeholder take none.
 */
const styles = StyleSheet.create({
  row: {
    position: 'absolute',
    left: 0,
    right: 0,
    zIndex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s2,
    height: GUIDE.rowHeight,
    borderBottomWidth: 1,
    borderColor: colors.border,
    pointerEvents: 'box-none',
  },
  cell: {
    alignSelf: 'stretch',
    justifyContent: 'center',
    gap: 3,
    paddingLeft: space.s2,
    paddingRight: space.s1,
    borderRightWidth: 1,
    borderColor: colors.border,
  },
  active: { backgroundColor: colors.cardHover },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  emptyPlate: {
    ...LOGO_SIZE,
    borderRadius: radius.logo,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.raised,
  },
  texts: { flex: 1 },
  name: { fontSize: 12.5, lineHeight: 15, fontWeight: '600', color: colors.fg },
  narrowName: { fontSize: 11, lineHeight: 14 },
  number: { fontFamily: fonts.mono, fontSize: 10, lineHeight: 14, color: colors.muted },
  note: { flexShrink: 1, paddingLeft: space.s1, fontSize: 12.5, pointerEvents: 'none', color: colors.muted },
  placeholder: {
    width: 220,
    height: 40,
    borderRadius: radius.sm,
    pointerEvents: 'none',
    backgroundColor: colors.raised,
  },
  failure: {
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s2,
    paddingRight: space.s2,
    pointerEvents: 'box-none',
  },
});
