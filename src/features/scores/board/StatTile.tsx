/*
 * Draws a coloured tile with an icon, a label and a large value. A screen reader gets the tile as
 * one element, read for instance as "Terminés : 3", and not its parts one by one. The tone
 * supplies background and ink as a pair.
 */
import { StyleSheet, View } from 'react-native';
import {
  Icon,
  type IconName,
  radius,
  type StatTone,
  space,
  statTones,
  Text,
  tabular,
  useScreenLayout,
} from '@/ui';

type StatTileProps = { label: string; value: string; icon: IconName; tone: StatTone };

export function StatTile({ label, value, icon, tone }: StatTileProps) {
  // The height is tested as well as `compact`: a window of 844 by 390 gets the small tile because
  // 390 is under 480.
  const { compact, height } = useScreenLayout();
  const { fill, ink } = statTones[tone];
  // On a phone, upright or turned, the matches must not start below the first screenful.
  const isSmall = compact || height < 480;

  return (
    <View
      accessible
      role="group"
      aria-label={`${label} : ${value}`}
      style={[styles.tile, isSmall && styles.smallTile, { backgroundColor: fill }]}
    >
      <View style={styles.head}>
        <Icon name={icon} size={16} color={ink} />
        <Text numberOfLines={1} style={[styles.label, { color: ink }]}>
          {label}
        </Text>
      </View>
      <Text numberOfLines={1} style={[styles.value, { color: ink }]}>
        {value}
      </Text>
    </View>
  );
}

/**
 * `smallTile` lowers the minimum height from 112 to 84, and its paddings for single edges win over
 * the general `padding`.
 */
const styles = StyleSheet.create({
  tile: {
    flex: 1,
    justifyContent: 'space-between',
    minHeight: 112,
    padding: space.s4,
    borderRadius: radius.lg,
  },
  smallTile: { minHeight: 84, paddingTop: space.s3, paddingBottom: space.s2, paddingHorizontal: 10 },
  // With enlarged text, the label goes under its icon.
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 5 },
  label: { flexShrink: 1, fontSize: 13, fontWeight: '700' },
  value: { ...tabular, fontSize: 36, lineHeight: 42, fontWeight: '700' },
});
