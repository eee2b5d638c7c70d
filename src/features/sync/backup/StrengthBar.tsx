/*
 * Draws three bars and colours as many of them as the passphrase strength has earned, leaving the
 * others in the border colour.
 */
import { StyleSheet, View } from 'react-native';
import type { PassphraseStrength } from '@/core/sync';
import { colors, radius, semantic } from '@/ui';

const BARS = [1, 2, 3];

/**
 * The `Record` type makes a newly added strength a compile error until it has a level here.
 */
const LEVELS: Record<PassphraseStrength, { lit: number; color: string }> = {
  'too-short': { lit: 0, color: colors.border },
  weak: { lit: 1, color: semantic.live },
  fair: { lit: 2, color: '#E5A93C' },
  strong: { lit: 3, color: semantic.ok },
};

export function StrengthBar({ strength }: { strength: PassphraseStrength }) {
  // For `fair`, `lit` is 2: bars 1 and 2 take the level's colour and bar 3 stays neutral.
  const { lit, color } = LEVELS[strength];
  return (
    <View aria-hidden style={styles.bars}>
      {BARS.map((bar) => (
        <View key={bar} style={[styles.bar, { backgroundColor: bar <= lit ? color : colors.border }]} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bars: { flexDirection: 'row', gap: 6, marginTop: -4, marginBottom: 14 },
  bar: { flex: 1, height: 4, borderRadius: radius.pill },
});
