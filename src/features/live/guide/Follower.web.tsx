import { type ComponentRef, useEffect, useRef } from 'react';
import { View } from 'react-native';
import type { FollowerProps } from './Follower.types';

// A transform written by script makes the browser sort the whole page into layers again, at every frame.
// An animation that the scroll itself drives doesn't.
export function Follower({ timeline: { scroller }, maxX, travel, style, children }: FollowerProps) {
  const view = useRef<ComponentRef<typeof View>>(null);

  useEffect(() => {
    const element: unknown = view.current;
    const source: unknown = scroller.current?.getScrollableNode();
    if (!(element instanceof HTMLElement && source instanceof HTMLElement)) return;

    if (typeof ScrollTimeline === 'undefined') {
      const follow = () => element.style.setProperty('translate', `${(source.scrollLeft * travel) / maxX}px`);
      follow();
      source.addEventListener('scroll', follow);
      return () => source.removeEventListener('scroll', follow);
    }
    const animation = element.animate(
      { transform: ['translateX(0)', `translateX(${travel}px)`] },
      { fill: 'both', timeline: new ScrollTimeline({ source, axis: 'x' }) },
    );
    return () => animation.cancel();
  }, [scroller, maxX, travel]);

  return (
    <View ref={view} style={style}>
      {children}
    </View>
  );
}
