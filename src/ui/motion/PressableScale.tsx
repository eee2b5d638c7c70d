/*
 * Wraps a press target in an outer view that scales while pressed and moves up while hovered. The
 * target's events set two shared values, and the animated styles turn these into the view's
 * transform and the opacity of a shadow layer behind the target.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { PressTarget, type PressTargetProps } from '@/ui/controls/PressTarget';
import { radius } from '@/ui/tokens/metrics';
import { duration, spring } from '@/ui/tokens/motion';
import { curve, springTo, timeTo } from './curves';
import { useMotion } from './useMotion';

export type PressableScaleProps = PressTargetProps & {
  /** The style of the outer view, which moves: give it the size and the margins. */
  frame?: StyleProp<ViewStyle>;
  /**
   * Rounds the shadow layer alone, so it has to match the corners of the content.
   */
  rounded?: number;
  /**
   * False leaves out the shadow, but the view still moves on hover.
   */
  lift?: boolean;
};

export function PressableScale({ frame, rounded = radius.lg, lift = true, ...target }: PressableScaleProps) {
  const { hoverLift, pressScale } = useMotion();
  const press = useSharedValue(0);
  const hover = useSharedValue(0);

  // With a `pressScale` of 0.96, a full press gives 1 - 0.04 * 1 = 0.96. The reduced plan's scale
  // of 1 and lift of 0 keep the view still.
  const moved = useAnimatedStyle(() => ({
    transform: [{ translateY: -hoverLift * hover.get() }, { scale: 1 - (1 - pressScale) * press.get() }],
  }));
  // Taking the larger value keeps the shadow up when a press ends while the pointer still hovers.
  const lifted = useAnimatedStyle(() => ({ opacity: Math.max(hover.get(), press.get()) }));

  return (
    <Animated.View style={[frame, moved]}>
      {lift && <Animated.View style={[styles.lift, { borderRadius: rounded }, lifted]} />}
      <PressTarget
        {...target}
        onPressIn={(event) => {
          // These handlers come after the spread and so replace the caller's, which is why each
          // calls the caller's own version itself.
          press.set(springTo(1, spring.press));
          target.onPressIn?.(event);
        }}
        onPressOut={(event) => {
          press.set(springTo(0, spring.press));
          target.onPressOut?.(event);
        }}
        onHoverIn={(event) => {
          hover.set(timeTo(1, duration.fast, curve.standard));
          target.onHoverIn?.(event);
        }}
        onHoverOut={(event) => {
          hover.set(timeTo(0, duration.fast, curve.standard));
          target.onHoverOut?.(event);
        }}
      />
    </Animated.View>
  );
}

/**
 * The shadow itself is constant; the animation changes only the opacity of its layer.
 */
const styles = StyleSheet.create({
  lift: { ...StyleSheet.absoluteFill, pointerEvents: 'none', boxShadow: '0px 14px 32px rgba(0, 0, 0, 0.55)' },
});
