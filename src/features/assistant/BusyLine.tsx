/*
 * Shows a spinner beside a muted text, which also goes to the live region hook so that a screen
 * reader can announce the wait.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { colors, space, T, useLiveRegion } from '@/ui';

export function BusyLine({ text }: { text: string }) {
  return (
    <View aria-live={useLiveRegion(text)} style={styles.line}>
      <ActivityIndicator color={colors.accent} />
      <T muted>{text}</T>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s3, paddingVertical: space.s4 },
});
