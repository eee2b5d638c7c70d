/*
 * Draws the two parts of the guide that follow the timeline without being inside it: the hours
 * above and the scroll thumb below. Both leave the movement to `Follower`, which turns an offset
 * between 0 and `maxX` into a shift between 0 and `travel`, in proportion. The hours shift left by
 * exactly the offset, so they stay above their programmes, and the thumb shifts right over the
 * shorter way that it has. Hours and marker get their place from `xOf`, with the range that the
 * rows use too.
 */
import { StyleSheet, View } from 'react-native';
import { type GuideRange, timelineWidth, timeTicks, xOf } from '@/core/time-axis';
import { colors, GUIDE, hhmm, radius, semantic, space, T } from '@/ui';
import { Follower } from './Follower';
import type { TimelineScroll } from './useTimeAxis';

/**
 * The dot is centred on a marker 2 wide: it starts at 1 - 8 / 2 = -3 and ends at 5, so its middle
 * is at 1, the middle of the marker.
 */
const DOT = 8;
const THUMB_WIDTH = 36;

type GuideHoursProps = {
  range: GuideRange;
  /** null once the present has left the range. */
  nowX: number | null;
  timeline: TimelineScroll;
  /**
   * Has to equal the width of the channel cells, or the hours would not start where the timeline
   * does.
   */
  channelWidth: number;
  viewportWidth: number;
};

export function GuideHours({ range, nowX, timeline, channelWidth, viewportWidth }: GuideHoursProps) {
  const width = timelineWidth(range);
  // The timeline's greatest offset. An axis of 3000 in a viewport of 264 gives 2736, and with a
  // travel of -2736 an offset of 500 shifts the hours by -500.
  const maxX = width - viewportWidth;

  return (
    <View style={styles.header}>
      <View style={[styles.corner, { width: channelWidth }]}>
        <T variant="smallMeta" muted>
          Chaînes
        </T>
      </View>
      <View style={styles.window}>
        <Follower timeline={timeline} maxX={maxX} travel={-maxX} style={[styles.axis, { width }]}>
          {timeTicks(range).map((tick) => (
            <T key={tick} variant="mono" muted style={[styles.tick, { left: xOf(tick, range) }]}>
              {hhmm(tick)}
            </T>
          ))}
          {nowX !== null && (
            <View testID="guide-now" style={[styles.marker, { left: nowX - 1 }]}>
              <View style={styles.dot} />
            </View>
          )}
        </Follower>
      </View>
    </View>
  );
}

type ScrollThumbProps = {
  timeline: TimelineScroll;
  left: number;
  viewportWidth: number;
  axisWidth: number;
};

/** Replaces the timeline's own scroll indicator, which would be under its last row, far off screen. */
export function ScrollThumb({ timeline, left, viewportWidth, axisWidth }: ScrollThumbProps) {
  // The thumb has a fixed width and shows only the position, not the share in view. In a viewport
  // of 264 it can move 264 - 36 = 228 less `space.s3`, so at the greatest offset it stops that gap
  // before the right edge.
  return (
    <Follower
      timeline={timeline}
      maxX={axisWidth - viewportWidth}
      travel={viewportWidth - THUMB_WIDTH - space.s3}
      style={[styles.thumb, { left }]}
    />
  );
}

/**
 * `window` has to clip: the axis inside it is as wide as the whole timeline, and hours that have
 * moved left would otherwise run over the corner.
 */
const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    height: GUIDE.headerHeight,
    borderBottomWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.raised,
  },
  corner: {
    justifyContent: 'center',
    paddingLeft: space.s3,
    borderRightWidth: 1,
    borderColor: colors.border,
  },
  window: { flex: 1, overflow: 'hidden' },
  axis: { flex: 1 },
  tick: {
    position: 'absolute',
    top: 10,
    paddingLeft: space.s2,
    lineHeight: 18,
    borderLeftWidth: 1,
    borderColor: colors.fgSoft2,
  },
  marker: { position: 'absolute', bottom: 0, width: 2, height: DOT, backgroundColor: semantic.live },
  dot: {
    position: 'absolute',
    top: -DOT / 4,
    left: 1 - DOT / 2,
    width: DOT,
    height: DOT,
    borderRadius: radius.pill,
    backgroundColor: semantic.live,
  },
  thumb: {
    position: 'absolute',
    bottom: 3,
    width: THUMB_WIDTH,
    height: 3,
    borderRadius: radius.pill,
    pointerEvents: 'none',
    backgroundColor: colors.muted,
  },
});
