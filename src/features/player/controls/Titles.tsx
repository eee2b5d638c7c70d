/*
 * Shows what is playing: a kicker line, a heading and a line below it. Live items get a live or
 * timeshift tag, the programme strip when it is open, and the channel's sub line; other items get
 * the time at which they will end. The heading's size follows the screen width, and a short stage
 * cuts it to one line.
 */
import { StyleSheet, View } from 'react-native';
import { NO_BREAK_SPACE, systemClock } from '@/core/base';
import type { ChannelInfo } from '@/features/channels';
import type { PlayerView } from '@/features/player/player-view';
import { stageStyles, useIsShortStage } from '@/features/player/stage-look';
import { usePlayerSelector } from '@/state';
import { fluid, semantic, stage, Text, useScreenLayout } from '@/ui';
import { EpgStripView } from './EpgStripView';
import { endsAtCopy, playerTitles } from './player-copy';

/** Keeps the place of a sub line that isn't known yet, so that the titles don't jump when it comes. */
const AWAITED = NO_BREAK_SPACE;

type TitlesProps = { view: PlayerView; info: ChannelInfo; now: number; isStripOpen: boolean };

export function Titles({ view: { item, isLive, isBehind }, info, now, isStripOpen }: TitlesProps) {
  const { width, compact } = useScreenLayout();
  const isShort = useIsShortStage();
  // The hooks above must run on each render, so this exit comes after them.
  if (!item) return null;
  const { kicker, title, subline } = playerTitles(item, info.channel);
  // The line height below is 1.25 times this, rounded to a whole number: a size of 22 gives 27.5,
  // so 28.
  const fontSize = fluid.playerTitle(width);

  return (
    <View style={styles.titles}>
      <View style={styles.kicker}>
        {isLive && (
          <>
            <View style={styles.dot} />
            <Text style={[stageStyles.kicker, styles.tag]}>{isBehind ? 'Différé' : 'Direct'}</Text>
          </>
        )}
        <Text numberOfLines={1} style={styles.kickerText}>
          {kicker}
        </Text>
      </View>
      <Text
        role="heading"
        numberOfLines={isShort ? 1 : 2}
        style={[stageStyles.heading, { fontSize, lineHeight: Math.round(fontSize * 1.25) }]}
      >
        {title}
      </Text>
      {isLive && isStripOpen && <EpgStripView strip={info.strip} compact={compact} />}
      {isLive ? <Subline text={info.channel ? subline : AWAITED} /> : <EndsAt now={now} />}
    </View>
  );
}

/** `now` keeps the end time moving while the film is paused. */
function EndsAt({ now }: { now: number }) {
  // Yields the finished text, so position updates that don't change the wording give an equal
  // value. The later of the two clocks is used, as `now` may lag behind the system's.
  const text = usePlayerSelector(({ positionMs, durationMs }) =>
    endsAtCopy(positionMs, durationMs, Math.max(now, systemClock())),
  );
  // No end time yet means a blank line, not a missing one.
  return <Subline text={text ?? AWAITED} />;
}

/**
 * Null and blank differ: null takes the line away, as for a loaded channel with no sub line, while
 * AWAITED holds its place.
 */
function Subline({ text }: { text: string | null }) {
  return text === null ? null : (
    <Text numberOfLines={1} style={stageStyles.note}>
      {text}
    </Text>
  );
}

/**
 * The titles take no touches, so presses on them pass through. The tag sets its own opacity over
 * the shared kicker style.
 */
const styles = StyleSheet.create({
  titles: { gap: 4, pointerEvents: 'none' },
  kicker: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  dot: { width: 7, height: 7, borderRadius: 4, backgroundColor: semantic.live },
  tag: { marginRight: 4, fontWeight: '700', opacity: 1 },
  kickerText: { flexShrink: 1, fontSize: 13.5, fontWeight: '600', color: stage.fg, opacity: 0.85 },
});
