import {
  type ComponentRef,
  type RefObject,
  startTransition,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react';
import {
  Animated,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Platform,
  type ScrollView,
} from 'react-native';
import { MINUTE_MS, systemClock, systemTimers, TimerSlot } from '@/core/base';
import { type GuideRange, guideRange, scrollToNow } from '@/core/time-axis';
import { useForeground, useIsCovered } from '@/state';
import { GUIDE_COLUMN_PX, rangeAround } from './guide-geometry';

const REST_MS = 90;
const LONG_ABSENCE_MS = 30 * MINUTE_MS;

export type Scroller = ComponentRef<typeof ScrollView>;

/** The timeline and its live offset, for whatever follows it without a re-render. */
export type TimelineScroll = { scroller: RefObject<Scroller | null>; scrollX: Animated.Value };

export type TimeAxis = {
  range: GuideRange;
  column: number;
  timeline: TimelineScroll;
  /** The offset at which the axis last came to rest. */
  restX: number;
  onScroll: ReturnType<typeof Animated.event>;
  goToNow(animated: boolean): void;
};

/** The guide's range of time, and how far `scroller` has moved along it. */
export function useTimeAxis(scroller: RefObject<Scroller | null>, now: number): TimeAxis {
  const [range, setRange] = useState(() => guideRange(now));
  const [restX, setRestX] = useState(() => scrollToNow(now, range));
  const [column, setColumn] = useState(() => columnAt(restX));
  const askedColumn = useRef(column);
  const [rest] = useState(() => new TimerSlot(systemTimers));
  const [scrollX] = useState(() => new Animated.Value(restX));

  const follow = (x: number) => {
    // Once for each column: asking again while its render is under way would start that render over.
    if (columnAt(x) !== askedColumn.current) startTransition(() => setColumn(columnAt(x)));
    askedColumn.current = columnAt(x);
    rest.arm(() => {
      setColumn(columnAt(x));
      setRestX(x);
    }, REST_MS);
  };
  useEffect(() => () => rest.cancel(), [rest]);

  // The phone's own driver moves what follows at each frame, also while a render is under way.
  const [onScroll] = useState(() =>
    Animated.event([{ nativeEvent: { contentOffset: { x: scrollX } } }], {
      useNativeDriver: Platform.OS !== 'web',
      listener: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
        follow(nativeEvent.contentOffset.x),
    }),
  );

  const goToNow = (animated: boolean) => {
    const time = systemClock();
    const around = rangeAround(time, range);
    setRange(around);
    scroller.current?.scrollTo({ x: scrollToNow(time, around), animated });
  };
  useLongAbsence(() => goToNow(false));

  return { range, column, timeline: { scroller, scrollX }, restX, onScroll, goToNow };
}

/**
 * The guide stays mounted under other screens, and while the user is in another app. A short visit to a
 * channel's sheet leaves it as it was; a long absence brings it back to the present.
 */
function useLongAbsence(onReturn: () => void): void {
  const isInForeground = useForeground();
  const isAway = useIsCovered() || !isInForeground;
  const leftAt = useRef<number | null>(null);
  const returned = useEffectEvent(onReturn);

  useEffect(() => {
    if (!isAway && leftAt.current !== null && systemClock() - leftAt.current > LONG_ABSENCE_MS) returned();
    leftAt.current = isAway ? systemClock() : null;
  }, [isAway]);
}

function columnAt(x: number): number {
  return Math.floor(x / GUIDE_COLUMN_PX);
}
