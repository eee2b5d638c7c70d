/*
 * Shows a short message between an icon and a single button, whose effect is left to the caller.
 * The `alert` role marks it as something a screen reader should announce.
 */
import { StyleSheet, View } from 'react-native';
import { Button, colors, Icon, type IconName, shape, T } from '@/ui';

type NoticeProps = {
  icon: IconName;
  text: string;
  /**
   * The visible word, such as « Garder »; `actionLabel` spells out what it applies to.
   */
  action: string;
  /** The button's label for a screen reader. */
  actionLabel: string;
  onAction: () => void;
};

export function Notice({ icon, text, action, actionLabel, onAction }: NoticeProps) {
  return (
    <View role="alert" style={styles.notice}>
      <Icon name={icon} size={18} />
      <T variant="meta" style={styles.text}>
        {text}
      </T>
      <Button small variant="light" label={action} accessibilityLabel={actionLabel} onPress={onAction} />
    </View>
  );
}

const styles = StyleSheet.create({
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 12,
    borderRadius: shape.card,
    backgroundColor: colors.fgSoft,
  },
  text: { flex: 1, lineHeight: 18 },
});
