/*
 * Animates a confetti plan over the window, then reports that it is done. A single shared value
 * counts the elapsed milliseconds, and each piece derives its own place, turn and opacity from it,
 * so one animation drives them all. A separate timer calls `onDone`. As the plan depends only on
 * its options, a new render with the same ones gives the same pieces.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  cancelAnimation,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
} from 'react-native-reanimated';
import { systemTimers } from '@/core/base';
import { curve, Text, timeTo, useReducedMotion, useScreenLayout } from '@/ui';
import { type ConfettiOrder, type ConfettiPlanPiece, confettiPlan, planDurationMs } from './confetti-plan';

const FADE_FROM = 0.8;
const DONE_MARGIN_MS = 120;

type ConfettiProps = Partial<ConfettiOrder> & { seed: number; onDone(): void };

/** Plays once over the whole window. A new `key` starts another. */
export function Confetti({ seed, mode = 'burst', count = 70, emojis, onDone }: ConfettiProps) {
  const isReduced = useReducedMotion();
  // With reduced motion the plan is empty and nothing is drawn, but `onDone` still comes, after
  // the margin alone.
  const pieces = isReduced ? [] : confettiPlan({ seed, count, mode, emojis });
  const durationMs = planDurationMs(pieces);
  const elapsedMs = useSharedValue(0);
  // The timer calls the latest `onDone` without starting again when the parent passes a new
  // function.
  const finish = useEffectEvent(onDone);

  useEffect(() => {
    elapsedMs.set(0);
    // The target equals the duration and the curve is linear, so the value reads as real
    // milliseconds.
    elapsedMs.set(timeTo(durationMs, durationMs, curve.linear));
    return () => cancelAnimation(elapsedMs);
  }, [durationMs, elapsedMs]);
  useEffect(() => systemTimers.after(durationMs + DONE_MARGIN_MS, () => finish()), [durationMs]);

  if (pieces.length === 0) return null;
  return (
    <View aria-hidden testID="reward-confetti" style={styles.layer}>
      {pieces.map((piece) => (
        <Piece key={piece.x} piece={piece} elapsedMs={elapsedMs} />
      ))}
    </View>
  );
}

function Piece({ piece, elapsedMs }: { piece: ConfettiPlanPiece; elapsedMs: SharedValue<number> }) {
  const { width, height } = useScreenLayout();
  const { x, y, vx, vy, gravity, delay, duration, spin, size, color, emoji } = piece;

  const flying = useAnimatedStyle(() => {
    // A piece with a delay of 200 and a duration of 2000 is halfway at 1200 ms. The clamp holds it
    // at its start before the delay and at its end afterwards.
    const progress = Math.min(1, Math.max(0, (elapsedMs.get() - delay) / duration));
    // A piece stays hidden until its delay is over. It is then opaque up to 0.8 of its flight,
    // half faded at 0.9 and gone at 1.
    return {
      opacity: progress === 0 ? 0 : Math.min(1, (1 - progress) / (1 - FADE_FROM)),
      transform: [
        { translateX: (x + vx * progress) * width },
        { translateY: (y + vy * progress + gravity * progress ** 2) * height },
        { rotate: `${spin * progress}deg` },
      ],
    };
  });

  return (
    <Animated.View style={[styles.piece, flying]}>
      {emoji === null ? (
        <View style={[styles.paper, { width: size, height: size / 2, backgroundColor: color }]} />
      ) : (
        <Text allowFontScaling={false} style={{ fontSize: size, color }}>
          {emoji}
        </Text>
      )}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
  piece: { position: 'absolute', top: 0, left: 0 },
  paper: { borderRadius: 2 },
});
