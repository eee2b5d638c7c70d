/*
 * Draws the chip that names the picked languages and passes its press to the parent, with a thin
 * divider after it; it looks selected as soon as one language is picked.
 */
import { StyleSheet, View } from 'react-native';
import { Chip, colors } from '@/ui';
import { languagePillLabel } from './language-rules';

export function LanguagePill({ picked, onPress }: { picked: readonly string[]; onPress: () => void }) {
  return (
    <>
      <Chip
        label={languagePillLabel(picked)}
        icon="globe"
        trailing="down"
        hint="Choisir les langues des chaînes"
        selected={picked.length > 0}
        onPress={onPress}
      />
      <View style={styles.divider} />
    </>
  );
}

const styles = StyleSheet.create({
  divider: { width: 1, height: 22, marginHorizontal: 2, backgroundColor: colors.fgSoft2 },
});
