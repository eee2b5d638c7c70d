import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import type { DecoratedChannel } from '@/core/library';
import type { Program } from '@/core/store';
import { useLocalizedText } from '@/features/languages';
import { colors, isActive, line, PressTarget, radius, Text } from '@/ui';
import { type BlockKind, blockLabel, blockMeta } from './guide-copy';

const META_FROM_WIDTH = 70;
const TEXT_INSET = 9;
const MIN_REST_WITH_TEXT = 56;
const BORDER = 1;
const TRACK_INSET = 4;

type GuideBlockProps = {
  channel: DecoratedChannel;
  program: Program;
  kind: BlockKind;
  left: number;
  width: number;
  /** Whether the programme began before the guide does, which shows only its rest. */
  isRest: boolean;
  /** How much of the block has slid under the channels. Its texts start after that, so that they can be read. */
  hiddenWidth: number;
  progress: number;
  /** Leaves the second line out. */
  isPassing: boolean;
  onPress: (channel: DecoratedChannel, program: Program) => void;
};

export const GuideBlock = memo(function GuideBlock(props: GuideBlockProps) {
  const { channel, program, kind, left, width, isRest, hiddenWidth, progress, isPassing, onPress } = props;
  const title = useLocalizedText(program.title, 'programmeTitle', { adult: channel.adult }) ?? program.title;
  // The first letters of a title that is nearly gone would only look cut off.
  const isWhole = !isRest && hiddenWidth === 0;
  const hasTexts = isWhole || width - hiddenWidth >= MIN_REST_WITH_TEXT;
  // Without texts there is none: one that is wider than the block would widen it.
  const inset = hasTexts ? Math.min(TEXT_INSET, width / 4) + hiddenWidth : 0;

  return (
    <PressTarget
      role="button"
      aria-label={blockLabel(program, kind, channel.name)}
      onPress={() => onPress(channel, program)}
      style={(state) => [
        styles.block,
        looks[kind],
        isActive(state) && styles.active,
        { left, width, paddingLeft: inset },
      ]}
    >
      {hasTexts && (
        <Text numberOfLines={1} style={[styles.title, kind === 'past' && styles.dimmed]}>
          {title}
        </Text>
      )}
      {hasTexts && width > META_FROM_WIDTH && !isPassing && (
        <Text numberOfLines={1} style={styles.meta}>
          {kind === 'replay' && <Text style={styles.tag}>Replay · </Text>}
          {blockMeta(program)}
        </Text>
      )}
      {kind === 'now' && <View style={[styles.progress, { width: progressWidth(width, progress) }]} />}
    </PressTarget>
  );
});

function progressWidth(blockWidth: number, progress: number): number {
  const trackWidth = Math.max(0, blockWidth - 2 * (BORDER + TRACK_INSET));
  return (trackWidth * Math.floor(progress * 100)) / 100;
}

const looks = StyleSheet.create({
  past: { borderColor: colors.border },
  replay: { borderColor: line.interactive, borderStyle: 'dashed' },
  now: { borderColor: colors.guideNowBorder, backgroundColor: colors.guideNow },
  next: { borderColor: colors.raised, backgroundColor: colors.raised },
});

const styles = StyleSheet.create({
  block: {
    position: 'absolute',
    top: 5,
    bottom: 6,
    justifyContent: 'center',
    gap: 2,
    paddingRight: 2,
    borderRadius: radius.sm,
    borderWidth: BORDER,
  },
  active: { backgroundColor: colors.guideHover },
  title: { fontSize: 13, lineHeight: 17, fontWeight: '600', color: colors.fg },
  dimmed: { fontWeight: '400', color: colors.muted },
  meta: { fontSize: 11.5, lineHeight: 15, color: colors.muted },
  tag: { fontWeight: '600', color: colors.accent },
  // Kept clear of the corners: a rounded clip on every block is costly to scroll.
  progress: { position: 'absolute', left: TRACK_INSET, bottom: 0, height: 2, backgroundColor: colors.fg },
});
