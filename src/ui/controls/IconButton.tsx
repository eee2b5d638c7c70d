/*
 * Draws a round button that holds an icon or a short figure, over `PressTarget`. The kind selects
 * a look, which gives the side for coarse and other layouts, the fills and the ink; `size` and
 * `color` replace parts of it. With `pressedState` true, the selected fill and ink take over.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import type { IconName } from '@/ui/icons/glyphs';
import { Icon } from '@/ui/icons/Icon';
import { useScreenLayout } from '@/ui/layout/ScreenLayout';
import { T } from '@/ui/text/T';
import { tabular } from '@/ui/text/text-styles';
import { colors, stage } from '@/ui/tokens/colors';
import { radius } from '@/ui/tokens/metrics';
import { isActive, PressTarget, type PressTargetProps } from './PressTarget';

type IconButtonKind = 'plain' | 'round' | 'stage';

export type IconButtonProps = Omit<PressTargetProps, 'style' | 'children'> & {
  icon: IconName;
  /** A short figure that takes the icon's place. */
  figure?: number | null;
  label: string;
  kind?: IconButtonKind;
  /** Makes it a toggle: drawn filled, and announced as selected, while true. */
  pressedState?: boolean;
  size?: number;
  iconSize?: number;
  /**
   * For the icon while the toggle is off; `selectedInk` wins once it is on.
   */
  color?: string;
  style?: StyleProp<ViewStyle>;
};

const PLAIN = {
  coarseSide: 44,
  fineSide: 40,
  rest: 'transparent',
  active: colors.raised,
  ink: colors.fg,
  selected: colors.fg,
  selectedInk: colors.bg,
};

/**
 * Each look spreads `PLAIN` and names only what differs, so `stage` is 44 wide in both layouts.
 * `plain` has no entry and falls back to `PLAIN`.
 */
const LOOKS: Partial<Record<IconButtonKind, typeof PLAIN>> = {
  round: { ...PLAIN, coarseSide: 48, fineSide: 42, rest: colors.fgSoft, active: colors.fgSoft2 },
  stage: {
    ...PLAIN,
    fineSide: 44,
    active: stage.buttonHover,
    ink: stage.fg,
    selected: '#FFFFFFE6',
    selectedInk: stage.ink,
  },
};

export function IconButton({
  icon,
  figure = null,
  label,
  kind = 'plain',
  pressedState,
  size,
  iconSize = 20,
  color,
  style,
  ...target
}: IconButtonProps) {
  const { coarse } = useScreenLayout();
  const look = LOOKS[kind] ?? PLAIN;
  // A given `size` holds whatever the layout's `coarse` flag says.
  const side = size ?? (coarse ? look.coarseSide : look.fineSide);

  // The selected fill comes after the active one, so a toggle that is on keeps its fill even while
  // `isActive` holds. Left undefined, `pressedState` announces no selection state. The figure is
  // tested against null, so 0 is drawn.
  return (
    <PressTarget
      role="button"
      accessibilityLabel={label}
      aria-selected={pressedState}
      {...target}
      style={(state) => [
        styles.disc,
        { width: side, height: side, backgroundColor: isActive(state) ? look.active : look.rest },
        pressedState && { backgroundColor: look.selected },
        style,
      ]}
    >
      {figure === null ? (
        <Icon name={icon} size={iconSize} color={pressedState ? look.selectedInk : (color ?? look.ink)} />
      ) : (
        <T variant="meta" style={[styles.figure, tabular]}>
          {figure}
        </T>
      )}
    </PressTarget>
  );
}

const styles = StyleSheet.create({
  disc: { alignItems: 'center', justifyContent: 'center', borderRadius: radius.pill },
  figure: { fontWeight: '700' },
});
