import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import type { FollowerProps } from './Follower.types';

/** A view outside the timeline that moves as the timeline scrolls, without a render. */
export function Follower({ timeline: { scrollX }, maxX, travel, style, children }: FollowerProps) {
  const ratio = travel / maxX;
  const moved = useAnimatedStyle(() => ({ transform: [{ translateX: scrollX.get() * ratio }] }));
  return <Animated.View style={[style, moved]}>{children}</Animated.View>;
}
