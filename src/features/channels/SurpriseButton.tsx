/*
 * Shows a button that starts a surprise pick, and spins its face while `useSurprise` is busy. The
 * button is disabled meanwhile, so a second press can't start another.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withRepeat } from 'react-native-reanimated';
import {
  colors,
  curve,
  duration,
  glass,
  isActive,
  PressTarget,
  radius,
  T,
  Text,
  timeTo,
  useReducedMotion,
  useScreenLayout,
} from '@/ui';
import { useSurprise } from './useSurprise';

const LABEL = 'Surprends-moi';
/**
 * Height and least width, so that without its label the compact button stays round.
 */
const SIZE = 44;
const TURN_MS = 700;

export function SurpriseButton() {
  const { compact } = useScreenLayout();
  const { surprise, busy } = useSurprise();
  const isReduced = useReducedMotion();
  // With reduced motion the face still changes to ✨, so the wait remains visible.
  const isTurning = busy && !isReduced;
  const turns = useSharedValue(0);

  // The repeat count of -1 never ends by itself. When `isTurning` falls, setting a new animation
  // on the same value replaces it and brings the face back upright.
  useEffect(() => {
    turns.set(
      isTurning ? withRepeat(timeTo(1, TURN_MS, curve.linear), -1) : timeTo(0, duration.fast, curve.standard),
    );
  }, [isTurning, turns]);
  // `turns` counts whole turns: 0.25 gives 90 degrees.
  const turned = useAnimatedStyle(() => ({ transform: [{ rotate: `${turns.get() * 360}deg` }] }));

  return (
    <PressTarget
      role="button"
      aria-label={LABEL}
      aria-busy={busy}
      accessibilityHint="Lance une chaîne à l’antenne qui devrait vous plaire"
      disabled={busy}
      onPress={surprise}
      style={(state) => [styles.button, !compact && styles.pill, isActive(state) && styles.active]}
    >
      <Animated.View aria-hidden style={turned}>
        <Text style={styles.face}>{busy ? '✨' : '🎲'}</Text>
      </Animated.View>
      {!compact && <T variant="ui">{LABEL}</T>}
    </PressTarget>
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    height: SIZE,
    minWidth: SIZE,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: glass.thin.border,
    backgroundColor: colors.fgSoft,
  },
  pill: { paddingLeft: 14, paddingRight: 16 },
  active: { backgroundColor: colors.fgSoft2 },
  face: { fontSize: 18, color: colors.fg },
});
