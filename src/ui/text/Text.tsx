import type { ComponentProps } from 'react';
import { Text as NativeText } from 'react-native';
import { typeset } from './typeset';
import { useCappedScale } from './useCappedScale';

export type TextProps = ComponentProps<typeof NativeText>;

export function Text({ children, ...text }: TextProps) {
  // What is there to be copied stays as it is, down to its spaces.
  const shown = text.selectable ? children : typeset(children);
  return <NativeText {...useCappedScale(text)}>{shown}</NativeText>;
}
