/*
 * Draws the pressable card of a channel: its stage, then the reason it is offered, its name and
 * number, its variants and the programme on air. `ChannelCard` resolves the title and the live
 * state once, and uses them for both the spoken label and the visible parts. `OnAir` turns the
 * programme's times and the caller's `now` into a progress bar, and is left out when nothing is
 * known to be on air.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { DecoratedChannel } from '@/core/library';
import type { Program } from '@/core/store';
import { useLocalizedText } from '@/features/languages';
import {
  cardText,
  cardType,
  colors,
  heroPalette,
  hhmm,
  Icon,
  isActive,
  PressableScale,
  Progress,
  progressOf,
  rgba,
  rhythm,
  shape,
  stackHeight,
  stage,
  Text,
  tabular,
  useScreenLayout,
} from '@/ui';
import { ChannelStage } from './ChannelStage';
import { holdSigns, isLiveEvent, variantsNote } from './channel-copy';

const SIZES = { compact: { stageHeight: 84, padding: 12 }, regular: { stageHeight: 96, padding: 14 } };
/**
 * Used both to cut the title and to reserve its room; the two must agree or long titles would
 * outgrow the space kept for them.
 */
const TITLE_LINES = 2;

type ChannelCardProps = {
  channel: DecoratedChannel;
  /**
   * Measured against the programme's `start` and `end`, so it must be in the same unit.
   */
  now: number;
  /**
   * Called without arguments: the card wraps it, so the press event doesn't reach the caller.
   */
  onPress: () => void;
  onLongPress: () => void;
  /** Without one, the card fills its slot. */
  width?: number;
  /** Why the channel is offered. */
  reason?: string;
};

export function ChannelCard({ channel, now, onPress, onLongPress, width, reason }: ChannelCardProps) {
  const { compact } = useScreenLayout();
  const { stageHeight, padding } = compact ? SIZES.compact : SIZES.regular;
  // Falsy when there is no title to show, for example with no programme; the label then skips "en
  // ce moment".
  const title = useLocalizedText(channel.now?.title, 'programmeTitle', { adult: channel.adult });
  const isLive = isLiveEvent(channel.now);
  const note = variantsNote(channel.variantCount, compact);
  // The card's tint comes from the same palette as its stage, by name, so the two match.
  const { base } = heroPalette(channel.name);
  // Absent parts are falsy and filtered out before joining. A channel "Une" that is live with
  // "Concert", with no reason or variants, reads "Une, en direct, en ce moment Concert". The
  // variants note is asked for again with `false`, so that what is spoken doesn't depend on the
  // screen's size.
  const spoken = [
    channel.name,
    reason,
    isLive && 'en direct',
    title && `en ce moment ${title}`,
    variantsNote(channel.variantCount, false),
  ];

  return (
    <PressableScale
      role="button"
      aria-label={spoken.filter(Boolean).join(', ')}
      accessibilityHint="Lance la lecture"
      onPress={() => onPress()}
      onLongPress={() => onLongPress()}
      frame={[styles.frame, { width }]}
      style={(state) => [styles.card, { backgroundColor: rgba(base, isActive(state) ? 0.3 : 0.14) }]}
    >
      <ChannelStage channel={channel} height={stageHeight} isLive={isLive} />
      <View style={[styles.body, { padding }]}>
        {reason ? (
          <Text numberOfLines={1} style={[cardText('eyebrow', compact), styles.reason]}>
            {reason}
          </Text>
        ) : null}
        <Text numberOfLines={1} style={[cardText('eyebrow', compact), styles.name]}>
          {channel.name}
          {channel.number !== null && <Text style={styles.number}>{` · ${channel.number}`}</Text>}
        </Text>
        {note && (
          <View style={styles.variants}>
            <Icon name="layers" size={12} color={colors.muted} />
            <Text numberOfLines={1} style={[cardText('time', compact), styles.quiet]}>
              {note}
            </Text>
          </View>
        )}
        {channel.now && <OnAir program={channel.now} title={title} next={channel.next} now={now} />}
      </View>
    </PressableScale>
  );
}

/**
 * `title` is the localized one and may be `null`; from `program` only the times are used.
 */
type OnAirProps = { program: Program; title: string | null; next: Program | null; now: number };

function OnAir({ program, title, next, now }: OnAirProps) {
  const { compact } = useScreenLayout();
  const { fontScale } = useWindowDimensions();
  const { lineHeight } = cardType('title', compact);
  // Keeps room for two lines even when the title takes one or is missing, so the progress bar
  // doesn't move with its length. The user's font scale is counted in, as larger text needs taller
  // lines.
  const minHeight = stackHeight([{ lineHeight, lines: TITLE_LINES }], fontScale);
  const time = [cardText('time', compact), styles.quiet];

  return (
    <>
      <View style={[styles.titleRoom, { minHeight }]}>
        <Text numberOfLines={TITLE_LINES} style={[cardText('title', compact), styles.title]}>
          {title && holdSigns(title)}
        </Text>
      </View>
      <Progress value={progressOf(program.start, program.end, now)} height={3} />
      <View style={styles.times}>
        <Text style={time}>{hhmm(program.start)}</Text>
        <Text style={time}>{hhmm(program.end)}</Text>
      </View>
      {next && (
        <Text numberOfLines={1} style={[cardText('meta', compact), styles.quiet]}>
          {`Ensuite · ${hhmm(next.start)} ${next.title}`}
        </Text>
      )}
    </>
  );
}

/**
 * `flexGrow` on the frame, the card and the body passes a slot's spare height down to the title's
 * auto margin. Without it on one of them, that margin would have nothing to take up.
 */
const styles = StyleSheet.create({
  frame: { flexGrow: 1 },
  card: {
    flexGrow: 1,
    overflow: 'hidden',
    borderRadius: shape.card,
    borderWidth: 1,
    borderColor: stage.border,
  },
  body: { flexGrow: 1, gap: rhythm.tight },
  reason: { color: colors.accent },
  name: { color: colors.fg },
  number: { ...tabular, fontWeight: '400', color: colors.muted },
  variants: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  quiet: { flexShrink: 1, color: colors.muted },
  // The spare height of a card beside a taller one goes above its title: titles and progress bars line up.
  titleRoom: { marginTop: 'auto', marginBottom: 4 },
  title: { color: colors.fg },
  times: { flexDirection: 'row', justifyContent: 'space-between' },
});
