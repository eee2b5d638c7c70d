/*
 * Sets the lines of text in a salon scene. Each component derives its spacing from the font size
 * it is given, then puts its own measures after the shared shadow and the optional centring.
 */
import { StyleSheet } from 'react-native';
import { displayBold, stage, Text } from '@/ui';

type LineProps = { text: string; size: number; lines?: number; isCentred?: boolean };

export function Kicker({ text, size, isCentred }: Omit<LineProps, 'lines'>) {
  const type = { fontSize: size, letterSpacing: size * 0.04 };
  return (
    <Text numberOfLines={1} style={[textLooks.soft, styles.kicker, ...legible(isCentred), type]}>
      {text}
    </Text>
  );
}

export function Title({ text, size, lines, isCentred }: LineProps) {
  // At size 40 the lines are 44 high, with 4 of padding above and below to give tall accents and
  // descenders some room.
  const type = { fontSize: size, lineHeight: Math.round(size * 1.1), paddingVertical: size * 0.1 };
  return (
    <Text numberOfLines={lines} style={[textLooks.display, ...legible(isCentred), type]}>
      {text}
    </Text>
  );
}

export function Sub({ text, size, lines = 2, isCentred }: LineProps) {
  const type = { fontSize: size, lineHeight: Math.round(size * 1.4) };
  return (
    <Text numberOfLines={lines} style={[textLooks.soft, ...legible(isCentred), type]}>
      {text}
    </Text>
  );
}

/**
 * Without centring the second entry is false, which React Native skips in a style array.
 */
function legible(isCentred = false) {
  return [textLooks.shadow, isCentred && styles.centred];
}

export const textLooks = StyleSheet.create({
  strong: { fontWeight: '700', color: stage.white },
  display: { ...displayBold, letterSpacing: -0.6, color: stage.white },
  soft: { color: '#FFFFFFBD' },
  shadow: { textShadowColor: '#00000073', textShadowRadius: 14, textShadowOffset: { width: 0, height: 2 } },
});

const styles = StyleSheet.create({
  kicker: { fontWeight: '700', textTransform: 'uppercase' },
  centred: { textAlign: 'center' },
});
