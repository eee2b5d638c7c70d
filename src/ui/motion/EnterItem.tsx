/*
 * Slides and fades an item into place, or shows it at once in a plain view. The choice falls on
 * the first render. An entering item then waits for `go` and drives one progress value from 0 to
 * 1, from which both its opacity and its offset follow.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withDelay } from 'react-native-reanimated';
import { curve, PLANNED, timeTo } from './curves';
import { shouldEnter } from './motion-plan';
import { useMotion } from './useMotion';

// Lets a card grow to the height of the tallest in its row.
const FILL = { flexGrow: 1 };

type EnterItemProps = { index: number; go: boolean; played: boolean; children: ReactNode };

export function EnterItem(props: EnterItemProps) {
  const { reduced } = useMotion();
  // The initializer runs once per mount, so a later change of `played` or of the setting can't
  // swap the wrapper, which would remount the children.
  const [enters] = useState(() => shouldEnter({ index: props.index, played: props.played, reduced }));
  return enters ? <Entering {...props} /> : <View style={FILL}>{props.children}</View>;
}

function Entering({ index, go, played, children }: EnterItemProps) {
  const { stagger, enterDuration, enterOffset } = useMotion();
  const progress = useSharedValue(0);
  const delayMs = stagger(index);

  // Until `go` or `played` is true the item takes up its space but stays transparent. If `played`
  // turns true later, the progress jumps to 1.
  useEffect(() => {
    if (played) progress.set(1);
    else if (go) progress.set(withDelay(delayMs, timeTo(1, enterDuration, curve.enter), PLANNED));
  }, [go, played, delayMs, enterDuration, progress]);

  const style = useAnimatedStyle(() => ({
    opacity: progress.get(),
    transform: [{ translateX: enterOffset * (1 - progress.get()) }],
  }));

  return <Animated.View style={[FILL, style]}>{children}</Animated.View>;
}
