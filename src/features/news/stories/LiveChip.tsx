/*
 * Marks breaking news with a dot and a short label. The dot gets the reduced motion setting when
 * the user asks for it, and also while the screen is covered, where its movement would go unseen.
 */
import { StyleSheet, View } from 'react-native';
import { useIsCovered } from '@/state';
import { LiveDot, radius, semantic, stage, Text, useReducedMotion } from '@/ui';

export function LiveChip({ label }: { label: string }) {
  const reducedMotion = useReducedMotion();
  const isCovered = useIsCovered();
  return (
    <View style={styles.chip}>
      <LiveDot color={stage.white} reducedMotion={reducedMotion || isCovered} />
      <Text style={styles.label}>{label}</Text>
    </View>
  );
}

/**
 * `compactHead` in `StoryCard` repeats the height of 22 to line up titles: change both together.
 */
const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    height: 22,
    paddingHorizontal: 8,
    borderRadius: radius.pill,
    backgroundColor: semantic.live,
  },
  label: { fontSize: 10.5, fontWeight: '700', letterSpacing: 0.5, color: stage.white },
});
