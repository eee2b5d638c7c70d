import type { ComponentProps, ReactNode } from 'react';
import { Pressable, type StyleProp, type ViewStyle } from 'react-native';
import { hostPressProps } from './host-press';

/** `hovered` is only there where the host reports a resting pointer. */
export type PressState = { readonly pressed: boolean; readonly hovered?: boolean };

export type PressTargetProps = Omit<ComponentProps<typeof Pressable>, 'style' | 'children'> & {
  style?: StyleProp<ViewStyle> | ((state: PressState) => StyleProp<ViewStyle>);
  children?: ReactNode | ((state: PressState) => ReactNode);
};

/** The platform's pressable, whose roles and states read and behave alike on the phone and in the browser. */
export function PressTarget(props: PressTargetProps) {
  return <Pressable {...hostPressProps(props)} />;
}

export function isActive({ pressed, hovered }: PressState): boolean {
  return pressed || hovered === true;
}
