/*
 * Draws a labelled button, with an optional icon, over `PressTarget`. The variant and `onStage` go
 * to `buttonLook`, which gives the colours, while the layout's `coarse` flag and `small` set the
 * measures. The `text` variant goes its own way: no set height, tight padding, and a press that
 * fades it rather than shrinking it.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import type { IconName } from '@/ui/icons/glyphs';
import { Icon } from '@/ui/icons/Icon';
import { useScreenLayout } from '@/ui/layout/ScreenLayout';
import { Text } from '@/ui/text/Text';
import { DISABLED_OPACITY, radius } from '@/ui/tokens/metrics';
import { type ButtonVariant, buttonLook } from './button-looks';
import { isActive, PressTarget, type PressTargetProps } from './PressTarget';

export type ButtonProps = Omit<PressTargetProps, 'style' | 'children'> & {
  label: string;
  variant?: ButtonVariant;
  icon?: IconName;
  small?: boolean;
  onStage?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** Around the words of a text button. Subtracted from a margin, it lines them up with the page. */
export const TEXT_BUTTON_INSET = 5;
/**
 * Named because the text button takes it off its padding: 5 - 1 leaves 4, and with the border the
 * words start 5 in from the edge.
 */
const BORDER_WIDTH = 1;

const SIZES = {
  normal: { coarseHeight: 48, fineHeight: 42, padding: 18, icon: 20, label: 14.5 },
  small: { coarseHeight: 44, fineHeight: 34, padding: 14, icon: 16, label: 13 },
};

export function Button({
  label,
  variant = 'primary',
  icon,
  small = false,
  onStage = false,
  style,
  ...target
}: ButtonProps) {
  const { coarse } = useScreenLayout();
  const look = buttonLook(variant, onStage);
  const size = small ? SIZES.small : SIZES.normal;
  const isBare = variant === 'text';
  // Left out for the text variant, which takes only the icon and label sizes from `size`.
  const pill = { height: coarse ? size.coarseHeight : size.fineHeight, paddingHorizontal: size.padding };

  // Order matters here. `target` comes after the role and label, so a caller can replace those,
  // but before `style`. Within the style list, the disabled opacity follows the pressed one and
  // wins over it, and the caller's `style` comes last. A missing border is drawn transparent
  // rather than dropped, so the button keeps its size. While disabled it is composited offscreen,
  // so that fill and label fade as one.
  return (
    <PressTarget
      role="button"
      accessibilityLabel={label}
      needsOffscreenAlphaCompositing={target.disabled === true}
      {...target}
      style={(state) => [
        styles.button,
        isBare ? styles.bare : pill,
        {
          backgroundColor: isActive(state) ? look.active : look.rest,
          borderColor: look.border ?? 'transparent',
        },
        state.pressed && (isBare ? styles.dimmed : styles.pressed),
        target.disabled && styles.disabled,
        style,
      ]}
    >
      {({ hovered }) => (
        <>
          {icon && <Icon name={icon} size={size.icon} color={look.ink} />}
          <Text
            numberOfLines={1}
            style={[
              styles.label,
              { fontSize: size.label, color: look.ink },
              isBare && styles.bareLabel,
              isBare && hovered && styles.underlined,
            ]}
          >
            {label}
          </Text>
        </>
      )}
    </PressTarget>
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    maxWidth: '100%',
    borderWidth: BORDER_WIDTH,
    borderRadius: radius.pill,
  },
  bare: { paddingHorizontal: TEXT_BUTTON_INSET - BORDER_WIDTH, paddingVertical: 6, borderRadius: radius.xs },
  pressed: { transform: [{ scale: 0.98 }] },
  dimmed: { opacity: 0.6 },
  disabled: { opacity: DISABLED_OPACITY },
  label: { flexShrink: 1, fontWeight: '600' },
  bareLabel: { fontWeight: '500' },
  underlined: { textDecorationLine: 'underline' },
});
