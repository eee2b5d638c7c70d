import { useSyncExternalStore } from 'react';
import { Keyboard } from 'react-native';
import { useSafeInsets } from './useSafeInsets';

/** How much of the window's bottom the keyboard covers. The app draws edge to edge, so nothing makes room by itself. */
export function useKeyboardInset(): number {
  const { bottom } = useSafeInsets();
  const height = useSyncExternalStore(subscribe, () => Keyboard.metrics()?.height ?? 0);
  // Android measures its keyboard from the top of the navigation bar.
  return height > 0 ? height + bottom : 0;
}

function subscribe(listener: () => void): () => void {
  const shown = Keyboard.addListener('keyboardDidShow', listener);
  const hidden = Keyboard.addListener('keyboardDidHide', listener);
  return () => {
    shown.remove();
    hidden.remove();
  };
}
