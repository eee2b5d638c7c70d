import { type ComponentRef, type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { Platform, ScrollView, StyleSheet } from 'react-native';
import { systemTimers, TimerSlot } from '@/core/base';
import { useReducedMotion, useScreenLayout } from '@/ui';

/** A browser doesn't report the end of a swipe: it is over once the scrolling has been quiet this long. */
const QUIET_MS = 120;

type StoryPagerProps = { index: number; onSwipe(index: number): void; children: ReactNode };

/** Pages as wide as the window, which keeps the one at `index` in view. */
export function StoryPager({ index, onSwipe, children }: StoryPagerProps) {
  const { width } = useScreenLayout();
  const isReduced = useReducedMotion();
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null);
  const [swipeEnd] = useState(() => new TimerSlot(systemTimers));

  const showPage = (page: number, animated: boolean) => {
    swipeEnd.cancel();
    scroller.current?.scrollTo({ x: page * width, animated });
  };
  const slideTo = useEffectEvent((page: number) => showPage(page, !isReduced));
  useEffect(() => slideTo(index), [index]);
  useEffect(() => () => swipeEnd.cancel(), [swipeEnd]);

  const pageAt = (offset: number) => Math.round(offset / Math.max(1, width));
  const awaitSwipeEnd = (offset: number) => {
    const page = pageAt(offset);
    if (Math.abs(offset - page * width) < 1) swipeEnd.arm(() => onSwipe(page), QUIET_MS);
    else swipeEnd.cancel();
  };

  return (
    <ScrollView
      ref={scroller}
      horizontal
      pagingEnabled
      showsHorizontalScrollIndicator={false}
      overScrollMode="never"
      style={StyleSheet.absoluteFill}
      onContentSizeChange={() => showPage(index, false)}
      onMomentumScrollEnd={({ nativeEvent }) => onSwipe(pageAt(nativeEvent.contentOffset.x))}
      scrollEventThrottle={16}
      onScroll={
        Platform.OS === 'web' ? ({ nativeEvent }) => awaitSwipeEnd(nativeEvent.contentOffset.x) : undefined
      }
    >
      {children}
    </ScrollView>
  );
}
