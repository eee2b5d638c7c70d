import { usePathname } from 'expo-router';
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { tabOf } from '@/state';
import { curve, timeTo, useMotion } from '@/ui';

/** Fades its content in when the tab changes, and leaves moves inside one tab alone. */
export function TabFade({ children }: { children: ReactNode }) {
  const tab = tabOf(usePathname());
  const { tabFade } = useMotion();
  const lastTab = useRef(tab);
  const opacity = useSharedValue(1);
  const fading = useAnimatedStyle(() => ({ opacity: opacity.get() }));

  useLayoutEffect(() => {
    if (tab === lastTab.current) return;
    lastTab.current = tab;
    if (tabFade === 0) return;
    opacity.set(0);
    opacity.set(timeTo(1, tabFade, curve.standard));
  }, [tab, tabFade, opacity]);

  return <Animated.View style={[styles.content, fading]}>{children}</Animated.View>;
}

const styles = StyleSheet.create({
  content: { flex: 1 },
});
