/*
 * Draws a pill-shaped link with a label and an arrow, and changes its background while active.
 */
import { StyleSheet } from 'react-native';
import { isActive, PressTarget } from '@/ui/controls/PressTarget';
import { Icon } from '@/ui/icons/Icon';
import { Text } from '@/ui/text/Text';
import { colors } from '@/ui/tokens/colors';
import { radius } from '@/ui/tokens/metrics';

export function SeeMore({ onPress, label = 'Tout voir' }: { onPress: () => void; label?: string }) {
  // The icon is the arrow, so a "›" that ends the label goes, along with the spaces before it:
  // "Tout voir ›" becomes "Tout voir". One elsewhere in the text stays.
  const text = label.replace(/\s*›$/, '');
  return (
    <PressTarget
      role="link"
      aria-label={text}
      hitSlop={8}
      onPress={() => onPress()}
      style={(state) => [styles.pill, isActive(state) && styles.active]}
    >
      <Text numberOfLines={1} style={styles.label}>
        {text}
      </Text>
      <Icon name="right" size={14} />
    </PressTarget>
  );
}

/**
 * The pill is 30 high, and the `hitSlop` of 8 above and below makes 46 to press.
 */
const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'center',
    gap: 2,
    height: 30,
    paddingLeft: 12,
    paddingRight: 8,
    borderRadius: radius.pill,
    backgroundColor: colors.fgSoft,
  },
  active: { backgroundColor: colors.fgSoft2 },
  label: { fontSize: 13, fontWeight: '600', color: colors.fg },
});
