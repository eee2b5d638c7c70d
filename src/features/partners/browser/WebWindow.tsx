/*
 * Draws the frame around an outside web page: a modal layer above the app, an animated dialog
 * inside it and a bar with a title and host. One shared value, `shown`, drives the motion from 0
 * (hidden) to 1 (in place), and `entrance` decides whether it becomes opacity or a vertical shift.
 * Setting `isLeaving` plays the way out, but the caller has to keep the window mounted until that
 * ends.
 */
import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import {
  colors,
  curve,
  duration,
  Layer,
  space,
  T,
  timeTo,
  useKeyboardInset,
  useReducedMotion,
  useSafeInsets,
  useScreenLayout,
  z,
} from '@/ui';

type WebWindowProps = {
  label: string;
  entrance: 'fade' | 'slide';
  isLeaving?: boolean;
  children: ReactNode;
};

/** Covers the whole app, for a page of the outside web. */
export function WebWindow(props: WebWindowProps) {
  return (
    <Layer isModal level={z.browser}>
      <WindowFrame {...props} />
    </Layer>
  );
}

type WebBarProps = { leading: ReactNode; title: string; host: string; trailing: ReactNode };

export function WebBar({ leading, title, host, trailing }: WebBarProps) {
  return (
    <View style={styles.bar}>
      {leading}
      <View style={styles.titles}>
        <T variant="ui" numberOfLines={1}>
          {title}
        </T>
        <T variant="mono" muted numberOfLines={1}>
          {host}
        </T>
      </View>
      {trailing}
    </View>
  );
}

function WindowFrame({ label, entrance, isLeaving = false, children }: WebWindowProps) {
  const { height } = useScreenLayout();
  const safe = useSafeInsets();
  const keyboardInset = useKeyboardInset();
  const isStill = useReducedMotion();
  // With reduced motion it starts at 1, so the first frame is already in place.
  const shown = useSharedValue(isStill ? 1 : 0);

  // Reduced motion sets the end value directly, without timing.
  useEffect(() => {
    if (isStill) shown.set(isLeaving ? 0 : 1);
    else shown.set(isLeaving ? timeTo(0, duration.fast, curve.exit) : timeTo(1, duration.base, curve.enter));
  }, [isStill, isLeaving, shown]);

  // For a slide, a height of 800 with `shown` at 0.25 puts the window 600 below its place.
  const moved = useAnimatedStyle(() =>
    entrance === 'fade'
      ? { opacity: shown.get() }
      : { transform: [{ translateY: height * (1 - shown.get()) }] },
  );
  // The larger of the two, not their sum: a safe area of 34 and a keyboard of 300 give 300.
  const insets = {
    paddingTop: safe.top,
    paddingRight: safe.right,
    paddingBottom: Math.max(safe.bottom, keyboardInset),
    paddingLeft: safe.left,
  };

  return (
    <Animated.View
      role="dialog"
      aria-modal
      aria-label={label}
      tabIndex={-1}
      style={[styles.window, insets, moved]}
    >
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, backgroundColor: colors.bg, outlineStyle: 'solid', outlineWidth: 0 },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 56,
    paddingHorizontal: space.s1,
    borderBottomWidth: 1,
    borderColor: colors.border,
  },
  titles: { flex: 1, gap: 1, paddingHorizontal: space.s2 },
});
