/*
 * Fills the screen with one match: a backdrop in the match's colours, a glow in the followed
 * side's, the score, and buttons to watch or leave. The outer component decides whether anything
 * is mounted and wires closing to the back press; the inner one draws. Two shared values drive the
 * motion: one fades the whole dialog in and out with `visible`, the other is the heartbeat, which
 * the glow reads here and the score receives, so that both pulse together. The confetti comes last
 * in the tree, so it is drawn over the rest.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import type { LiveMatch, Side } from '@/core/base';
import type { DecoratedChannel } from '@/core/library';
import { type EveningStatus, type GoalCelebration, sportEmoji } from '@/core/sports';
import { Backdrop } from '@/features/matches/card/Backdrop';
import { MatchHead } from '@/features/matches/card/MatchHead';
import { StatusPill } from '@/features/matches/card/StatusPill';
import { matchLook } from '@/features/matches/colors/side-colors';
import { watchOnLabel } from '@/features/matches/wording/labels';
import {
  Button,
  curve,
  duration,
  EXIT_PRESENCE_MS,
  IconButton,
  Layer,
  space,
  Text,
  timeTo,
  useBackPress,
  useDismissal,
  usePresence,
  useSafeInsets,
  useScreenLayout,
} from '@/ui';
import { GoalConfetti } from './GoalConfetti';
import { StadiumScore } from './StadiumScore';
import { useHeartbeat } from './useHeartbeat';

type StadiumModeProps = {
  visible: boolean;
  onClose: () => void;
  match: LiveMatch;
  status: EveningStatus;
  /** The side whose colour glows. */
  followedSide: Side;
  /**
   * When undefined, the watch button is left out and the bottom row just offers to leave.
   */
  best: DecoratedChannel | undefined;
  goal: GoalCelebration | null;
  onWatch: (channel: DecoratedChannel) => void;
};

const GLOW_BASE = 0.1;
const GLOW_SPAN = 0.3;

/** One match over the whole screen, beating with its tempo. */
export function StadiumMode(props: StadiumModeProps) {
  // Stays true for a while after `visible` turns false, so that the fade-out can play before the
  // layer unmounts. Rendering on `visible` itself would cut it off.
  const isPresent = usePresence(props.visible, EXIT_PRESENCE_MS);
  useBackPress(props.visible, props.onClose);
  useDismissal(props.visible, props.onClose);
  return (
    isPresent && (
      <Layer isModal>
        <Stadium {...props} />
      </Layer>
    )
  );
}

function Stadium({ visible, onClose, match, status, followedSide, best, goal, onWatch }: StadiumModeProps) {
  const insets = useSafeInsets();
  const { width, height, pad } = useScreenLayout();
  const look = matchLook(match);
  // `visible` is passed along so that the beat goes back to rest as soon as closing starts, while
  // the dialog is still mounted and fading.
  const beat = useHeartbeat(match, visible);
  const shown = useSharedValue(0);

  useEffect(() => {
    // `shown` is 0 on mount, so the dialog starts out transparent and this effect brings it in. On
    // closing, the same value goes back to 0, within the time for which the presence above keeps
    // the layer mounted.
    shown.set(visible ? timeTo(1, duration.base, curve.standard) : timeTo(0, duration.fast, curve.exit));
  }, [visible, shown]);

  const fading = useAnimatedStyle(() => ({ opacity: shown.get() }));
  // The glow never goes out entirely: its opacity is 0.1 at rest and 0.1 + 0.3 × 1 = 0.4 at the
  // top of a beat. When the match isn't live, the beat stays at 0 and the glow is steady.
  const glowing = useAnimatedStyle(() => ({ opacity: GLOW_BASE + GLOW_SPAN * beat.get() }));
  const margins = {
    paddingTop: insets.top + 12,
    paddingBottom: insets.bottom + 18,
    paddingLeft: insets.left + pad,
    paddingRight: insets.right + pad,
  };

  return (
    <Animated.View
      role="dialog"
      aria-modal
      aria-label="Ambiance stade"
      style={[StyleSheet.absoluteFill, fading]}
    >
      <Backdrop {...look} />
      <Animated.View style={[styles.glow, { backgroundColor: look[followedSide].source }, glowing]} />
      <View style={[styles.content, margins]}>
        <View style={styles.top}>
          <Text aria-hidden style={styles.emoji}>
            {sportEmoji(match.sport)}
          </Text>
          <View style={styles.head}>
            <MatchHead title={match.leagueLabel}>
              <StatusPill text={status.text} isLive={status.live} pulsing={match.status === 'live'} roomy />
            </MatchHead>
          </View>
          <IconButton kind="stage" icon="x" label="Quitter l’ambiance stade" onPress={onClose} />
        </View>
        <StadiumScore match={match} colors={look} statusText={status.text} goal={goal} beat={beat} />
        <View style={[styles.bottom, width > height && styles.bottomRow]}>
          {best && (
            <Button onStage icon="play" label={watchOnLabel(best.name)} onPress={() => onWatch(best)} />
          )}
          <Button onStage variant="text" label="Quitter" hitSlop={space.s2} onPress={onClose} />
        </View>
      </View>
      <GoalConfetti goal={goal} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  glow: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  content: { flex: 1 },
  top: { flexDirection: 'row', alignItems: 'center', gap: space.s2 },
  emoji: { fontSize: 18 },
  head: { flex: 1 },
  bottom: { alignItems: 'center', justifyContent: 'center', gap: space.s3 },
  bottomRow: { flexDirection: 'row', gap: space.s4 },
});
