import { Animated } from 'react-native';
import type { FollowerProps } from './Follower.types';

/** A view outside the timeline that moves as the timeline scrolls, without a render. */
export function Follower({ timeline: { scrollX }, maxX, travel, style, children }: FollowerProps) {
  const translateX = Animated.multiply(scrollX, travel / maxX);
  return <Animated.View style={[style, { transform: [{ translateX }] }]}>{children}</Animated.View>;
}
