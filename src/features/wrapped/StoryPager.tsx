import {
  type ComponentRef,
  type ReactNode,
  type Ref,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Platform,
  ScrollView,
  StyleSheet,
} from 'react-native';
import { systemTimers, TimerSlot } from '@/core/base';
import { useReducedMotion, useScreenLayout } from '@/ui';

/** A browser doesn't report the end of a swipe: it is over once the scrolling has been quiet this long. */
const QUIET_MS = 120;
const IS_BROWSER = Platform.OS === 'web';

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

export type Pager = { slideTo(index: number): void };

type StoryPagerProps = { index: number; onSwipe(index: number): void; ref: Ref<Pager>; children: ReactNode };

/**
 * Pages as wide as the window; the one at `index` stays in view when the phone turns. A new `index` alone
 * moves nothing: after a swipe it comes late, and scrolling to it would pull against the next swipe.
 */
export function StoryPager({ index, onSwipe, ref, children }: StoryPagerProps) {
  const { width } = useScreenLayout();
  const isReduced = useReducedMotion();
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null);
  const [swipeEnd] = useState(() => new TimerSlot(systemTimers));
  const slideTarget = useRef<number | null>(null);

  function showPage(page: number, animated: boolean): void {
    swipeEnd.cancel();
    slideTarget.current = animated && page !== index ? page : null;
    scroller.current?.scrollTo({ x: page * width, animated });
  }
  useImperativeHandle(ref, () => ({ slideTo: (page) => showPage(page, !isReduced) }));
  useEffect(() => () => swipeEnd.cancel(), [swipeEnd]);

  const pageAt = (offset: number) => Math.round(offset / Math.max(1, width));

  function awaitSwipeEnd({ nativeEvent: { contentOffset } }: ScrollEvent): void {
    const page = pageAt(contentOffset.x);
    const isAtRest = Math.abs(contentOffset.x - page * width) < 1;
    if (isAtRest && page === slideTarget.current) slideTarget.current = null;
    if (isAtRest) swipeEnd.arm(() => onSwipe(page), QUIET_MS);
    else swipeEnd.cancel();
  }

  // A browser ignores the finger for as long as it slides by itself.
  function endSlide(): void {
    if (slideTarget.current !== null) showPage(slideTarget.current, false);
  }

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
      onScroll={IS_BROWSER ? awaitSwipeEnd : undefined}
      onTouchStart={IS_BROWSER ? endSlide : undefined}
    >
      {children}
    </ScrollView>
  );
}
