/*
 * Draws the guide as a list that scrolls down, with the channels on its left and a timeline that
 * scrolls sideways beside them. The number of slots depends on the list's height, not on how many
 * channels there are. Each slot is drawn twice, as a `GuideChannel` and as a `GuideRow`, and both
 * get the same `scroll`, items and cache, which keeps a channel level with its programmes.
 * Sideways, the timeline feeds `axis.onScroll`; the axis gives back `column` and `restX`, which
 * set the hours to render, and `timeline`, which moves the header and the thumb.
 */
import { type RefObject, useMemo, useRef, useState } from 'react';
import { ActivityIndicator, Animated, Platform, ScrollView, StyleSheet, View } from 'react-native';
import type { DecoratedChannel } from '@/core/library';
import { timelineWidth, xOf } from '@/core/time-axis';
import { useReplay } from '@/features/channels';
import { type PagedData, useApp } from '@/state';
import { colors, GUIDE, semantic, shape, space, useScreenLayout } from '@/ui';
import { GuideChannel } from './GuideChannel';
import { GuideHours, ScrollThumb } from './GuideHours';
import { GuideRow } from './GuideRow';
import { rowSlots, screenWindow, visibleWindow } from './guide-geometry';
import type { GuideProgramCache } from './program-cache';
import { useArchiveDays, useProgramRequests } from './useGuideData';
import { useRowScroll } from './useRowScroll';
import type { Scroller, TimeAxis } from './useTimeAxis';

/**
 * The box takes 64% of the screen's height up to `GUIDE.maxHeight`: 512 on a screen of 800, if the
 * maximum allows it.
 */
const SCREEN_SHARE = 0.64;
const BORDER = 1;
// The full column would leave an upright phone half an hour of programmes.
const COMPACT_CHANNEL_WIDTH = 92;

type GuideBoxProps = {
  listKey: string;
  channels: PagedData<DecoratedChannel>;
  cache: GuideProgramCache;
  axis: TimeAxis;
  /**
   * Must be attached to the timeline here, because the axis scrolls through this same ref.
   */
  scroller: RefObject<Scroller | null>;
  now: number;
};

/**
 * The channels lie beside the view that scrolls sideways, and the hours above the one that scrolls down,
 * so neither has to chase a scroll offset to stay in place.
 */
export function GuideBox({ listKey, channels, cache, axis, scroller, now }: GuideBoxProps) {
  const { playChannel } = useApp();
  const replay = useReplay();
  const { width, height, compact, pad } = useScreenLayout();
  // A first guess from the screen, used until `onLayout` measures the box. A measured width of 0
  // is ignored and the last one kept, so the widths derived from it don't turn negative.
  const [boxWidth, setBoxWidth] = useState(width - 2 * pad);
  const hasScrolled = useRef(false);
  const list = useRef<Scroller>(null);
  // `Guide` renders this box without items only while they load, so an empty list means the large
  // spinner. With items, `loading` means a further page, whose spinner goes below the rows, and
  // only if there are more rows than fit.
  const { items, loading } = channels;
  const { range, column, restX } = axis;

  const boxHeight = Math.min(SCREEN_SHARE * height, GUIDE.maxHeight);
  // Borders count within a view's height and width, so both edges come off here and in
  // `viewportWidth`.
  const listHeight = boxHeight - GUIDE.headerHeight - 2 * BORDER;
  const channelWidth = compact ? COMPACT_CHANNEL_WIDTH : GUIDE.channelWidth;
  // The part of the timeline that can be seen at once. A compact box 358 wide leaves 358 - 92 - 2
  // = 264.
  const viewportWidth = boxWidth - channelWidth - 2 * BORDER;
  const axisWidth = timelineWidth(range);
  // null outside the range, which removes the line of the present here and its marker in the
  // header. Both ends of the range still count as inside.
  const nowX = now >= range.from && now <= range.to ? xOf(now, range) : null;
  // The compiler would build these two again at every render, and every row would re-render with them.
  const visible = useMemo(() => visibleWindow(range, column, viewportWidth), [range, column, viewportWidth]);
  // This window follows `restX`, while `visible` follows `column`. `GuideRow` uses this one for
  // rows that only pass by, and `visible` for rows at rest.
  const onScreen = useMemo(() => screenWindow(range, restX, viewportWidth), [range, restX, viewportWidth]);

  const { scroll, onScroll } = useRowScroll(list, listKey, listHeight, channels);
  // These numbers serve as keys, so a slot keeps its components when another channel moves into
  // it.
  const slots = rowSlots(listHeight);
  useProgramRequests(cache, items, scroll);
  const archiveDays = useArchiveDays(items);
  const play = (channel: DecoratedChannel) => playChannel(channel, items);

  // Opens the guide at the present, without animation. It waits until the content has its full
  // width, since a scroll before that could stop short. Rounding absorbs fractions of a pixel: for
  // an axis of 2880.6, a reported 2880.2 becomes 2881 against 2880 and passes. The ref lets this
  // happen once, so a later change of size doesn't take the user away from where they scrolled.
  const openAtNow = (contentWidth: number) => {
    if (hasScrolled.current || Math.ceil(contentWidth) < Math.floor(axisWidth)) return;
    hasScrolled.current = true;
    axis.goToNow(false);
  };

  return (
    <View
      testID="guide"
      onLayout={({ nativeEvent }) => setBoxWidth((last) => nativeEvent.layout.width || last)}
      style={[styles.box, { height: boxHeight }]}
    >
      <GuideHours
        range={range}
        nowX={nowX}
        timeline={axis.timeline}
        channelWidth={channelWidth}
        viewportWidth={viewportWidth}
      />
      <ScrollView
        ref={list}
        testID="guide-rows"
        nestedScrollEnabled
        // A desktop's scroll bar would narrow the programmes, and not the hours above them.
        showsVerticalScrollIndicator={Platform.OS !== 'web'}
        scrollEventThrottle={16}
        onScroll={onScroll}
      >
        <View style={{ height: Math.max(listHeight, items.length * GUIDE.rowHeight) }}>
          {slots.map((slot) => (
            <GuideChannel
              key={slot}
              slot={slot}
              scroll={scroll}
              channels={items}
              cache={cache}
              width={channelWidth}
              visible={visible}
            />
          ))}
          <Animated.ScrollView
            ref={scroller}
            testID="guide-timeline"
            horizontal
            showsHorizontalScrollIndicator={false}
            scrollEventThrottle={16}
            onScroll={axis.onScroll}
            onContentSizeChange={openAtNow}
            style={[styles.timeline, { left: channelWidth }]}
          >
            <View style={{ width: axisWidth }}>
              {nowX !== null && items.length > 0 && <View style={[styles.nowLine, { left: nowX - 1 }]} />}
              {slots.map((slot) => (
                <GuideRow
                  key={slot}
                  slot={slot}
                  scroll={scroll}
                  channels={items}
                  cache={cache}
                  range={range}
                  visible={visible}
                  onScreen={onScreen}
                  now={now}
                  restX={restX}
                  archiveDays={archiveDays}
                  onPlay={play}
                  onReplay={replay}
                />
              ))}
            </View>
          </Animated.ScrollView>
        </View>
        {loading && items.length > listHeight / GUIDE.rowHeight && (
          <ActivityIndicator color={colors.muted} style={[styles.nextPage, { width: channelWidth }]} />
        )}
      </ScrollView>
      {items.length === 0 && (
        <ActivityIndicator
          aria-label="Chargement du guide"
          color={colors.muted}
          style={StyleSheet.absoluteFill}
        />
      )}
      <ScrollThumb
        timeline={axis.timeline}
        left={channelWidth}
        viewportWidth={viewportWidth}
        axisWidth={axisWidth}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    overflow: 'hidden',
    borderRadius: shape.card,
    borderWidth: BORDER,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  timeline: { position: 'absolute', top: 0, right: 0, bottom: 0 },
  nowLine: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    width: 2,
    opacity: 0.7,
    pointerEvents: 'none',
    backgroundColor: semantic.live,
  },
  nextPage: { padding: space.s4 },
});
