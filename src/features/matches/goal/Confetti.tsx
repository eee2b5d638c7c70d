/*
 * Measures the parent, then lets every piece fall by one shared progress value that runs from 0 to
 * 1. Each piece turns that value into its own time, position, turn and opacity in an animated
 * style, so no React render is needed per frame.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  cancelAnimation,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
} from 'react-native-reanimated';
import { curve, timeTo } from '@/ui';
import type { ConfettiPiece } from './confetti-pieces';

type Area = { width: number; height: number };

const RUN_MS = 2800;
const FALL_POWER = 1.35;
/** How far below the edge a piece ends, in its own size. */
const OVERSHOOT = 2;
/**
 * The fade covers the last fifth of a piece's own time: at 0.9 the opacity is (1 − 0.9) / (1 −
 * 0.8) = 0.5.
 */
const FADE_FROM = 0.8;
/**
 * Counts half waves, so a whole number brings the sideways shift back to zero at the end.
 */
const SWAYS = 3;
const FLAT_SHARE = 0.55;

/** Lets the pieces fall once over its parent. A new `key` starts another burst. */
export function Confetti({ pieces }: { pieces: readonly ConfettiPiece[] }) {
  // Nothing falls until the layout is known. The size is part of the key of `Fall`, so a resize
  // restarts the burst.
  const [area, setArea] = useState<Area>();
  if (pieces.length === 0) return null;

  return (
    <View
      aria-hidden
      testID="confetti"
      style={styles.layer}
      onLayout={({ nativeEvent }) => setArea(nativeEvent.layout)}
    >
      {area && <Fall key={`${area.width}x${area.height}`} pieces={pieces} area={area} />}
    </View>
  );
}

function Fall({ pieces, area }: { pieces: readonly ConfettiPiece[]; area: Area }) {
  const progress = useSharedValue(0);

  useEffect(() => {
    progress.set(timeTo(1, RUN_MS, curve.linear));
    // Stops the shared animation when the burst is removed before it ends.
    return () => cancelAnimation(progress);
  }, [progress]);

  return pieces.map((piece) => (
    <Piece key={piece.id} piece={piece} width={area.width} height={area.height} progress={progress} />
  ));
}

function Piece({
  piece,
  width,
  height,
  progress,
}: Area & { piece: ConfettiPiece; progress: SharedValue<number> }) {
  const { color, x, delay, sway, spin, size, speed, round } = piece;

  const falling = useAnimatedStyle(() => {
    // The delay is a share of the whole run and must stay below 1. With a delay of 0.2, progress
    // 0.6 gives t = 0.5, and all pieces end together at 1. Until its delay has passed, a piece
    // waits invisibly just above the edge.
    const t = Math.max(0, (progress.get() - delay) / (1 - delay));
    return {
      opacity: t === 0 ? 0 : Math.min(1, (1 - t) / (1 - FADE_FROM)),
      transform: [
        { translateX: x * width + Math.sin(t * Math.PI * SWAYS) * sway },
        { translateY: t ** FALL_POWER * (height + size * OVERSHOOT) * speed - size },
        { rotate: `${t * spin}deg` },
      ],
    };
  });

  const shape = round
    ? { height: size, borderRadius: size / 2 }
    : { height: size * FLAT_SHARE, borderRadius: 1.5 };
  return <Animated.View style={[styles.piece, shape, { width: size, backgroundColor: color }, falling]} />;
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
  piece: { position: 'absolute', top: 0, left: 0 },
});
