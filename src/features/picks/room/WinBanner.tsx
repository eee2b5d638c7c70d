/*
 * Announces a won round, with one button to share the result and one to close the banner. It keeps
 * no state: the parent decides how long it stays. The alert role lets a screen reader speak it
 * when it appears.
 */
import { StyleSheet, View } from 'react-native';
import type { PicksRound } from '@/core/picks';
import { winLine } from '@/features/picks/picks-copy';
import { Button, radius, semantic, space, T } from '@/ui';

export function WinBanner({
  round,
  onShare,
  onClose,
}: {
  round: PicksRound;
  onShare(): void;
  onClose(): void;
}) {
  return (
    <View role="alert" style={styles.banner}>
      <T variant="sectionTitle">🎉 Tu as gagné la manche !</T>
      <T>{winLine(round)}</T>
      <View style={styles.actions}>
        <Button small variant="light" icon="link" label="Partager mon résultat" onPress={onShare} />
        <Button small variant="ghost" label="Super" onPress={onClose} />
      </View>
    </View>
  );
}

/**
 * The two suffixes are hex alpha, about 50% for the border and 14% for the fill, so
 * `semantic.warn` has to be a six-digit hex colour.
 */
const styles = StyleSheet.create({
  banner: {
    gap: space.s1,
    padding: space.s4,
    borderWidth: 1,
    borderRadius: radius.lg,
    borderColor: `${semantic.warn}80`,
    backgroundColor: `${semantic.warn}24`,
  },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s2, marginTop: space.s2 },
});
