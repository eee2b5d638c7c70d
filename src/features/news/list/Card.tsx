/*
 * Provides the pressable surface of a card, along with the surface and text styles that other
 * blocks can reuse to look the same.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { colors, PressableScale, radius, tabular } from '@/ui';

export const OPENS_ARTICLE = 'Ouvre l’article dans Ivro';

type CardProps = {
  role?: 'link' | 'button';
  /**
   * Read in place of the children, so it has to carry whatever a listener needs to know.
   */
  label: string;
  hint?: string;
  onPress(): void;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** One control for screen readers, as tall as its neighbours in the row. */
export function Card({ role = 'link', label, hint, onPress, style, children }: CardProps) {
  // Growth is asked for on the frame and on the surface alike, which lets a short card reach the
  // height of its neighbours. `style` comes last, so a caller's values win.
  return (
    <PressableScale
      role={role}
      aria-label={label}
      accessibilityHint={hint}
      lift={false}
      onPress={onPress}
      frame={cardStyles.grown}
      style={[cardStyles.surface, cardStyles.grown, style]}
    >
      {children}
    </PressableScale>
  );
}

export const cardStyles = StyleSheet.create({
  surface: {
    overflow: 'hidden',
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  grown: { flexGrow: 1 },
  title: { fontSize: 16, lineHeight: 21, fontWeight: '600', color: colors.fg },
  summary: { fontSize: 13.5, lineHeight: 19, color: colors.muted },
  meta: { ...tabular, fontSize: 12, lineHeight: 16, color: colors.muted },
});
