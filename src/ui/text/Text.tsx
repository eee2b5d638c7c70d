import type { ComponentProps } from 'react';
import { Text as NativeText } from 'react-native';
import { useCappedScale } from './useCappedScale';

export type TextProps = ComponentProps<typeof NativeText>;

export function Text(props: TextProps) {
  return <NativeText {...useCappedScale(props)} />;
}
