import { Keyboard, type ViewProps, type ViewStyle } from 'react-native';

export const clipped: ViewStyle = { overflow: 'hidden' };

export function coveredProps(isCovered: boolean): ViewProps {
  return { importantForAccessibility: isCovered ? 'no-hide-descendants' : 'auto' };
}

/**
 * Removes the focus from what a modal layer covers. Returns a function that restores it, where the host can.
 */
export function takeFocus(): (() => void) | undefined {
  Keyboard.dismiss();
  return undefined;
}
