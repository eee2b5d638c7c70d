/*
 * Resolves a type role and an ink colour into styles and leaves the rendering to `Text`.
 */
import { colors } from '@/ui/tokens/colors';
import { type TypeRole, typeScale } from '@/ui/tokens/type';
import { Text, type TextProps } from './Text';
import { textStyle } from './text-styles';

export type TProps = TextProps & { variant?: TypeRole; muted?: boolean; color?: string };

/** Text in a role of the type scale. */
export function T({ variant = 'body', muted = false, color, style, ...text }: TProps) {
  // An explicit `color` beats `muted`, and `style`, last in the list, can override both role and
  // ink.
  const ink = color ?? (muted ? colors.muted : colors.fg);
  return <Text {...text} style={[textStyle(typeScale[variant]), { color: ink }, style]} />;
}
