/*
 * Draws a tab for each slide position, stretches the shown one into a bar and reports the position
 * that is pressed. It holds no state: the bar moves only when the parent passes another `shown`.
 */
import { StyleSheet, View } from 'react-native';
import { PressTarget, radius, stage } from '@/ui';
import { heroDotCount } from './hero-rules';

/**
 * `reach` serves as hit slop, gap and row padding, and the padding must not be less than the slop.
 * A dot 6 high thus takes touches over 6 + 2 × 8 = 22.
 */
const DOT = { size: 6, shownWidth: 20, reach: 8 };

type HeroDotsProps = { count: number; shown: number; onPick: (index: number) => void };

export function HeroDots({ count, shown, onPick }: HeroDotsProps) {
  const positions = Array.from({ length: heroDotCount(count) }, (_, index) => index);
  return (
    <View role="tablist" aria-label="Titres à la une" style={styles.row}>
      {positions.map((position) => (
        <PressTarget
          key={position}
          role="tab"
          aria-label={`Titre ${position + 1} sur ${count}`}
          aria-selected={position === shown}
          hitSlop={DOT.reach}
          onPress={() => onPick(position)}
          style={[styles.dot, position === shown && styles.shown]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  // Android ignores the part of a touch area that lies outside the parent.
  row: { flexDirection: 'row', gap: DOT.reach, padding: DOT.reach },
  dot: { width: DOT.size, height: DOT.size, borderRadius: radius.pill, backgroundColor: '#FFFFFF66' },
  shown: { width: DOT.shownWidth, backgroundColor: stage.white },
});
