/*
 * Draws a slider over a seek window and turns touches, arrow keys and accessibility actions into
 * seeks. During a drag, a local ratio takes the place of the player's position, so playback
 * doesn't pull the knob from under the finger. Keys and accessibility actions skip that state and
 * seek at once by one step from the current position.
 */
import { useRef, useState } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import { clamp } from '@/core/base';
import { positionFromRatio, type SeekWindow, SKIP_MS, seekRatio } from '@/core/playback';
import { stageStyles } from '@/features/player/stage-look';
import { percent, radius, stage, Text } from '@/ui';
import { scrubLabels } from './scrub-labels';

export const SCRUB_BAR_HEIGHT = 22;

const KNOB = 14;
const BUBBLE_WIDTH = 84;
/**
 * Widens the touch area upwards and downwards, as the bar itself is only 22 high.
 */
const REACH = { top: 12, bottom: 6 };
const STEPS = [{ name: 'increment' }, { name: 'decrement' }];
const KEY_STEPS_MS = new Map([
  ['ArrowLeft', -SKIP_MS],
  ['ArrowRight', SKIP_MS],
]);
// Keeps a browser from taking a drag for a scroll.
const OWN_DRAGS = { touchAction: 'none', cursor: 'pointer' } as const;

type ScrubBarProps = {
  seekWindow: SeekWindow;
  positionMs: number;
  label: string;
  onSeek(positionMs: number): void;
};

/** Follows the finger, and seeks once, when it lifts. */
export function ScrubBar({ seekWindow, positionMs, label, onSeek }: ScrubBarProps) {
  // Starts at 1 and is replaced by the first layout; touches are scaled by it.
  const [width, setWidth] = useState(1);
  // Null means no drag. Zero is a real value, the start of the window, so tests must compare with
  // null.
  const [dragRatio, setDragRatio] = useState<number | null>(null);
  // Once a finger leaves the bar, Android measures its place against whatever view lies under it.
  const leftOnPage = useRef(0);
  const ratio = dragRatio ?? seekRatio(seekWindow, positionMs);
  const reached = percent(ratio * 100);

  // With the bar's left edge at 120 and a width of 200, a finger at page x 220 gives 100 / 200, so
  // 0.5.
  const ratioUnder = ({ nativeEvent }: GestureResponderEvent) =>
    ratioAt(nativeEvent.pageX - leftOnPage.current, width);

  // Refusing termination requests keeps a parent from taking over a drag. If the system ends it
  // anyway, the ratio is dropped without a seek.
  return (
    <View
      accessible
      role="slider"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(ratio * 100)}
      accessibilityActions={STEPS}
      onAccessibilityAction={({ nativeEvent }) =>
        onSeek(positionMs + (nativeEvent.actionName === 'increment' ? SKIP_MS : -SKIP_MS))
      }
      tabIndex={0}
      onKeyDown={({ nativeEvent }) => {
        const stepMs = KEY_STEPS_MS.get(nativeEvent.key);
        // Other keys have no entry in the map and do nothing.
        if (stepMs) onSeek(positionMs + stepMs);
      }}
      hitSlop={REACH}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      onStartShouldSetResponder={() => true}
      onMoveShouldSetResponder={() => true}
      onResponderTerminationRequest={() => false}
      onResponderGrant={(event) => {
        // Page x minus x within the bar gives the bar's left edge: 150 − 30 = 120. It is taken at
        // the grant, while the finger is surely on the bar, and must be set before ratioUnder
        // reads it.
        leftOnPage.current = event.nativeEvent.pageX - event.nativeEvent.locationX;
        setDragRatio(ratioUnder(event));
      }}
      onResponderMove={(event) => setDragRatio(ratioUnder(event))}
      onResponderRelease={(event) => {
        setDragRatio(null);
        // Uses the release event's own place, not the last ratio in state, which may lag behind
        // the finger.
        onSeek(positionFromRatio(seekWindow, ratioUnder(event)));
      }}
      onResponderTerminate={() => setDragRatio(null)}
      style={[styles.bar, OWN_DRAGS]}
    >
      <View style={styles.track}>
        <View style={[styles.fill, { width: reached }]} />
      </View>
      <View style={[styles.knob, dragRatio !== null && styles.heldKnob, { left: reached }]} />
      {dragRatio !== null && (
        <View style={[stageStyles.card, styles.bubble, { left: reached }]}>
          <Text style={[stageStyles.figure, styles.target]}>
            {scrubLabels(seekWindow, positionFromRatio(seekWindow, dragRatio)).left}
          </Text>
        </View>
      )}
    </View>
  );
}

function ratioAt(x: number, width: number): number {
  // A finger past either end stays at that end: x = −10 gives 0. The width test avoids dividing by
  // zero.
  return width > 0 ? clamp(x / width, 0, 1) : 0;
}

/**
 * Negative margins of half the width, 7 for the knob and 42 for the bubble, centre both on the
 * reached point.
 */
const styles = StyleSheet.create({
  bar: { flex: 1, justifyContent: 'center', height: SCRUB_BAR_HEIGHT },
  track: {
    height: 5,
    overflow: 'hidden',
    borderRadius: radius.pill,
    backgroundColor: stage.scrubTrack,
    pointerEvents: 'none',
  },
  fill: { flex: 1, backgroundColor: stage.white },
  knob: {
    position: 'absolute',
    width: KNOB,
    height: KNOB,
    marginLeft: -KNOB / 2,
    borderRadius: radius.pill,
    backgroundColor: stage.white,
    pointerEvents: 'none',
  },
  heldKnob: { transform: [{ scale: 1.4 }] },
  bubble: {
    position: 'absolute',
    bottom: SCRUB_BAR_HEIGHT + 14,
    alignItems: 'center',
    width: BUBBLE_WIDTH,
    marginLeft: -BUBBLE_WIDTH / 2,
    paddingVertical: 6,
    borderRadius: radius.md,
    pointerEvents: 'none',
  },
  target: { fontSize: 14, fontWeight: '600' },
});
