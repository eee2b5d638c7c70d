/*
 * Plays one burst of falling confetti and then calls onDone. The pieces are drawn at random on
 * mount, each animates itself from a single progress value, and one timer in the parent marks the
 * end. Under reduced motion nothing is drawn, but onDone is still called, after a delay of 0.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated';
import { systemTimers } from '@/core/base';
import { colors, semantic, useReducedMotion } from '@/ui';

const PIECES = 22;
const FALL_MS = 2200;
const FALL_DISTANCE = 420;
const MAX_DELAY_MS = 500;
/**
 * Must stay above the longest piece: 500 of delay plus 2200 of fall is 2700, which leaves 100 to
 * spare.
 */
const DONE_MS = 2800;
const PALETTE = [semantic.warn, colors.accent, semantic.ok, semantic.live, colors.fg];

type FallingPiece = {
  left: number;
  size: number;
  color?: string;
  delay: number;
  drift: number;
  turns: number;
};

export function Confetti({ onDone }: { onDone(): void }) {
  const isReduced = useReducedMotion();
  // Passed as an initialiser, so a new render keeps the same pieces.
  const [pieces] = useState(drawPieces);
  // Calls the latest onDone without making it a dependency, so a new function from the parent does
  // not restart the timer.
  const finish = useEffectEvent(onDone);
  useEffect(() => systemTimers.after(isReduced ? 0 : DONE_MS, () => finish()), [isReduced]);
  if (isReduced) return null;

  return (
    <View aria-hidden style={styles.overlay}>
      {pieces.map((piece) => (
        <ConfettiPiece key={piece.left} piece={piece} />
      ))}
    </View>
  );
}

function ConfettiPiece({ piece: { left, size, color, delay, drift, turns } }: { piece: FallingPiece }) {
  const progress = useSharedValue(0);
  useEffect(() => {
    progress.set(withDelay(delay, withTiming(1, { duration: FALL_MS, easing: Easing.out(Easing.quad) })));
    return () => cancelAnimation(progress);
  }, [progress, delay]);

  // Opacity stays at 1 until three quarters of the progress, then fades: at 0.9 it is 0.4.
  const falling = useAnimatedStyle(() => ({
    opacity: Math.min(1, (1 - progress.get()) * 4),
    transform: [
      { translateY: progress.get() * FALL_DISTANCE },
      { translateX: progress.get() * drift },
      { rotate: `${progress.get() * 360 * turns}deg` },
    ],
  }));
  const shape = { left: `${left}%` as const, width: size, height: size * 1.6, backgroundColor: color };
  return <Animated.View style={[styles.piece, shape, falling]} />;
}

function drawPieces(): FallingPiece[] {
  // Colours go round the palette by index, and drift falls between -45 and 45, so pieces move to
  // either side.
  return Array.from({ length: PIECES }, (_, index) => ({
    left: Math.random() * 100,
    size: 6 + Math.random() * 6,
    color: PALETTE[index % PALETTE.length],
    delay: Math.random() * MAX_DELAY_MS,
    drift: (Math.random() - 0.5) * 90,
    turns: 1 + Math.random() * 2,
  }));
}

const styles = StyleSheet.create({
  overlay: { position: 'absolute', inset: 0, overflow: 'hidden', pointerEvents: 'none' },
  piece: { position: 'absolute', top: -20, borderRadius: 2 },
});
