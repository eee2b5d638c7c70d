import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { INK } from '@/features/matches/colors/contrast';
import { space, Text } from '@/ui';

/** The top row of a match's picture: what it belongs to, then its status pill. */
export function MatchHead({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View style={styles.row}>
      <Text numberOfLines={1} style={styles.title}>
        {title}
      </Text>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s2 },
  title: {
    flex: 1,
    fontSize: 12,
    fontWeight: '700',
    letterSpacing: 0.8,
    textTransform: 'uppercase',
    color: INK,
  },
});
