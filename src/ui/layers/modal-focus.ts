import { Keyboard, type ViewProps, type ViewStyle } from 'react-native';

export const clipped: ViewStyle = { overflow: 'hidden' };

export function coveredProps(isCovered: boolean): ViewProps {
  return { importantForAccessibility: isCovered ? 'no-hide-descendants' : 'auto' };
}

/** Takes the focus from what a modal layer covers, and returns how to give it back, if there is a way. */
export function takeFocus(): (() => void) | undefined {
  Keyboard.dismiss();
  return undefined;
}
