/*
 * Ties one gesture object to the life of a component and to React Native's touch system. Options
 * flow in through an effect after each change, and the pan handlers translate responder events
 * into calls on the object.
 */
import { useEffect, useState } from 'react';
import { PanResponder } from 'react-native';
import { systemTimers } from '@/core/base';
import { brightnessPort } from '@/platform';
import { useForeground, useLogger } from '@/state';
import { haptic } from '@/ui';
import { type StageGestureOptions, StageGestures } from './stage-gestures';

export function useStageGestures(options: StageGestureOptions): StageGestures {
  const logger = useLogger();
  const isInForeground = useForeground();
  // The initialiser runs once, so a drag under way survives renders.
  const [gestures] = useState(() => {
    const onZapHint = () => haptic('select');
    return new StageGestures(options, {
      brightness: brightnessPort,
      timers: systemTimers,
      logger,
      onZapHint,
    });
  });

  useEffect(() => gestures.update(options), [gestures, options]);
  // The cleanup does the work: it runs when the app leaves the foreground, or at unmount while it
  // is there.
  useEffect(
    () => (isInForeground ? () => gestures.restoreBrightness() : undefined),
    [gestures, isInForeground],
  );

  return gestures;
}

/** They see each move before the stage's press target does, and take the touch from it once it is a drag. */
export function dragHandlersOf(gestures: StageGestures) {
  return PanResponder.create({
    // The start point is the current one less the travel: a finger at 213 after 13 px began at
    // 200.
    onMoveShouldSetPanResponderCapture: (_, { moveX, moveY, dx, dy }) =>
      gestures.claim({ x: moveX - dx, y: moveY - dy }, { dx, dy }),
    // The responder resets the distance travelled at this point.
    onPanResponderGrant: () => gestures.startDrag(),
    onPanResponderMove: (_, { dx, dy }) => gestures.moveDrag({ dx, dy }),
    onPanResponderRelease: (_, { dy, vy }) => gestures.endDrag({ dy, vy }),
    onPanResponderTerminate: () => gestures.endDrag(null),
    // Another responder's request is refused; a touch lost anyway ends with null.
    onPanResponderTerminationRequest: () => false,
  }).panHandlers;
}
