/*
 * Draws one pressable row: an optional icon, a title, an optional detail under it and a check mark
 * on a selected row. It keeps no state of its own: the caller passes the selection in and answers
 * onPress, so the check moves with the caller's next render.
 */
import { StyleSheet, View } from 'react-native';
import { fonts, Icon, type IconName, isActive, PressTarget, stage, Text } from '@/ui';

type PopoverLineProps = {
  title: string;
  /**
   * Null, undefined and an empty string all leave the detail out.
   */
  detail?: string | null;
  isDetailTechnical?: boolean;
  icon?: IconName;
  role?: 'menuitem' | 'link';
  /**
   * Left undefined for a row that is a command rather than a choice; aria-selected is then
   * undefined too.
   */
  isSelected?: boolean;
  onPress(): void;
};

export function PopoverLine({
  title,
  detail,
  isDetailTechnical = false,
  icon,
  role = 'menuitem',
  isSelected,
  onPress,
}: PopoverLineProps) {
  // Later styles win, so a selected row keeps its selected background while it is touched.
  return (
    <PressTarget
      role={role}
      aria-selected={isSelected}
      onPress={onPress}
      style={(state) => [styles.line, isActive(state) && styles.touched, isSelected && styles.selected]}
    >
      {icon && <Icon name={icon} size={20} color={stage.fg} />}
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        {detail ? (
          <Text numberOfLines={2} style={[styles.detail, isDetailTechnical && styles.technical]}>
            {detail}
          </Text>
        ) : null}
      </View>
      {isSelected && <Icon name="check" size={18} color={stage.fg} />}
    </PressTarget>
  );
}

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 46,
    paddingVertical: 8,
    paddingHorizontal: 12,
    borderRadius: 10,
  },
  touched: { backgroundColor: stage.rowHover },
  selected: { backgroundColor: stage.rowActive },
  texts: { flex: 1, gap: 2 },
  title: { fontSize: 14.5, fontWeight: '600', color: stage.fg },
  detail: { fontSize: 12, color: stage.fg, opacity: 0.65 },
  technical: { fontFamily: fonts.mono, fontSize: 11.5 },
});
