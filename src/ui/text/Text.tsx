import type { ComponentProps } from 'react';
import { Text as NativeText } from 'react-native';
import { typeset } from './typeset';
import { useCappedScale } from './useCappedScale';

export type TextProps = ComponentProps<typeof NativeText>;

export function Text({ children, ...text }: TextProps) {
  return <NativeText {...useCappedScale(text)}>{typeset(children)}</NativeText>;
}
