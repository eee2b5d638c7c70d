/*
 * Draws a pill with an icon, a label or both on a translucent dark ground. The tint colours the
 * icon alone, while the label stays white. The caller's style comes last in the list, so it can
 * override the size and padding chosen here.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icon, type IconName, radius, stage, Text } from '@/ui';

type TagProps = {
  label?: string;
  icon?: IconName;
  tint?: string;
  size?: 'md' | 'sm';
  style?: StyleProp<ViewStyle>;
};

/** A dark pill that stays readable over any picture. */
export function Tag({ label, icon, tint = stage.white, size = 'md', style }: TagProps) {
  const isSmall = size === 'sm';
  return (
    <View style={[styles.pill, isSmall && styles.smallPill, !label && styles.iconOnly, style]}>
      {icon && <Icon name={icon} size={isSmall ? 11 : 13} color={tint} />}
      {label ? (
        <Text numberOfLines={1} style={[styles.label, isSmall && styles.smallLabel]}>
          {label}
        </Text>
      ) : null}
    </View>
  );
}

/**
 * The badge on a poster uses it too, so that both look alike over one picture. It has to stand
 * above the style sheet, which reads it while the module loads.
 */
export const OVER_PICTURE = 'rgba(5, 8, 12, 0.72)';

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    flexShrink: 1,
    gap: 5,
    height: 26,
    paddingHorizontal: 10,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: stage.border,
    backgroundColor: OVER_PICTURE,
  },
  smallPill: { gap: 4, height: 21, paddingHorizontal: 7 },
  iconOnly: { paddingHorizontal: 4 },
  label: { flexShrink: 1, fontSize: 12, fontWeight: '600', color: stage.white },
  smallLabel: { fontSize: 10.5 },
});
