/*
 * Lays a native blur of the target under a flat layer of the material's colour. The blur's own
 * tint is the same for all materials, which differ in intensity and in the colour above, so the
 * colour has to come second.
 */
import { BlurView } from 'expo-blur';
import { StyleSheet, View } from 'react-native';
import type { GlassMaterial } from '@/ui/tokens/materials';
import type { TargetSlot } from './GlassScope';

export type GlassBlurProps = { look: GlassMaterial; target: TargetSlot | undefined };

/** Fills its panel with what lies behind it, blurred and tinted. */
export function GlassBlur({ look, target }: GlassBlurProps) {
  return (
    <>
      <BlurView
        tint="dark"
        intensity={look.intensity}
        blurMethod="dimezisBlurViewSdk31Plus"
        blurTarget={target}
        style={styles.fill}
      />
      <View style={[styles.fill, { backgroundColor: look.tint }]} />
    </>
  );
}

/**
 * Neither layer takes touches.
 */
const styles = StyleSheet.create({
  fill: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
