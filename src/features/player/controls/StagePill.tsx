/*
 * Draws a small rounded button with text and an optional icon, lit while it is active or selected.
 */
import { StyleSheet } from 'react-native';
import { Icon, type IconName, isActive, PressTarget, type PressTargetProps, radius, stage, Text } from '@/ui';

/**
 * Callers can't pass a style or children, since the pill sets both itself.
 */
type StagePillProps = Omit<PressTargetProps, 'style' | 'children'> & { text: string; icon?: IconName };

/**
 * The caller's props are spread after the defaults, so a given accessibilityLabel or hitSlop
 * replaces them, while the style comes last and can't be replaced.
 */
export function StagePill({ text, icon, ...target }: StagePillProps) {
  return (
    <PressTarget
      role="button"
      accessibilityLabel={text}
      hitSlop={6}
      {...target}
      style={(state) => [styles.pill, (isActive(state) || target['aria-selected']) && styles.lit]}
    >
      {icon && <Icon name={icon} size={14} color={stage.fg} />}
      <Text numberOfLines={1} style={styles.text}>
        {text}
      </Text>
    </PressTarget>
  );
}

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    flexShrink: 1,
    alignItems: 'center',
    gap: 6,
    height: 30,
    marginHorizontal: 4,
    paddingHorizontal: 12,
    borderRadius: radius.pill,
    backgroundColor: stage.liveButton,
  },
  lit: { backgroundColor: stage.liveButtonHover },
  text: { flexShrink: 1, fontSize: 12.5, fontWeight: '600', color: stage.fg },
});
