/*
 * Lists the scorers of one side, each on a line with a small star, a shortened name and the
 * minutes of the goals.
 */
import { StyleSheet, View } from 'react-native';
import type { Side } from '@/core/base';
import { type MatchDetail, scorersOf } from '@/core/sports';
import { SPORT_COLORS } from '@/features/matches';
import { Icon, space, Text } from '@/ui';

export function Scorers({ detail, side }: { detail: MatchDetail; side: Side }) {
  const scorers = scorersOf(detail, side);
  // Without scorers there is no view at all, so a parent's `gap` has nothing to space out.
  if (scorers.length === 0) return null;

  // Only the last word of the name is shown, and a single word stays whole: "Jean Dupont" with
  // minutes 12 and 40 reads "Dupont 12, 40". The key keeps the full name.
  return (
    <View style={styles.list}>
      {scorers.map(({ player, minutes }) => (
        <View key={player} style={styles.line}>
          <View style={styles.star}>
            <Icon name="star" size={11} color={SPORT_COLORS.gold} />
          </View>
          <Text style={styles.text}>{`${player.split(' ').at(-1)} ${minutes.join(', ')}`}</Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { maxWidth: '100%', gap: 2 },
  line: { flexDirection: 'row', maxWidth: '100%', gap: space.s1 },
  star: { height: 16, justifyContent: 'center' },
  text: { flexShrink: 1, fontSize: 12, lineHeight: 16, color: SPORT_COLORS.dimInk },
});
