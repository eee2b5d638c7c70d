import { StyleSheet } from 'react-native';
import { SPORT_COLORS } from '@/features/matches/colors/sport-theme';
import { Text, useLiveRegion } from '@/ui';

export function GoalText({ text }: { text: string }) {
  return (
    <Text role="alert" aria-live={useLiveRegion(text, 'assertive')} numberOfLines={3} style={styles.text}>
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({
  text: { fontSize: 36, lineHeight: 44, fontWeight: '800', textAlign: 'center', color: SPORT_COLORS.gold },
});
