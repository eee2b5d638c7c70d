import { StyleSheet } from 'react-native';
import { SPORT_COLORS } from '@/features/matches/colors/sport-theme';
import { liveRegion, Text } from '@/ui';

/** A goal has a toast too, which Android's screen reader is told to say. */
export function GoalText({ text }: { text: string }) {
  return (
    <Text role="alert" aria-live={liveRegion('assertive')} numberOfLines={3} style={styles.text}>
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({
  text: { fontSize: 36, lineHeight: 44, fontWeight: '800', textAlign: 'center', color: SPORT_COLORS.gold },
});
