import type { ComponentProps } from 'react';
import { Text as NativeText } from 'react-native';
import { MAX_FONT_SCALE } from '@/ui/tokens/type';

export type TextProps = ComponentProps<typeof NativeText>;

export function Text(props: TextProps) {
  return <NativeText maxFontSizeMultiplier={MAX_FONT_SCALE} {...props} />;
}
