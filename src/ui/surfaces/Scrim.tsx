import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { gradient, type ScrimEdge, scrimGradient } from './paint';

type ScrimProps = { edge?: ScrimEdge; strength?: number; reach?: number; style?: StyleProp<ViewStyle> };

/** Darkens one edge of a picture, so that text over it stays readable. */
export function Scrim({ edge = 'bottom', strength = 0.85, reach = 60, style }: ScrimProps) {
  return <View style={[styles.scrim, gradient(scrimGradient(edge, strength, reach)), style]} />;
}

const styles = StyleSheet.create({
  scrim: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
