/*
 * Lays out one card at the size of the window: backdrop, tap area, then the body inside its
 * entrance animation. The window and its insets decide between a stacked and a side-by-side
 * layout, and from that follows the column width given to the body. The body's measured height
 * then feeds back as a scale, so that a tall card shrinks into the room. A tap reports the
 * neighbouring position through `onMove`, without checking that it exists.
 */
import { type Ref, useState } from 'react';
import { Platform, Pressable, StyleSheet, View } from 'react-native';
import type { YearStory } from '@/core/rewards';
import type { DrawnView } from '@/platform';
import { useReducedMotion, useSafeInsets, useScreenLayout } from '@/ui';
import { CardBackdrop } from './cards/CardBackdrop';
import { CardBody } from './cards/CardBody';
import { Reveal } from './Reveal';
import type { YearCardKind } from './story-rules';

const MAX_COLUMN_WIDTH = 520;
const SIDE_MARGIN = 24;
const TOP_MARGIN = 64;
const BOTTOM_MARGIN = 96;
const COLUMN_GAP = 40;
/**
 * The left part of the window that goes back: on a width of 400, a tap left of 120 does, and the
 * rest goes forward.
 */
const BACK_TAP_SHARE = 0.3;
/** A window lower than this has no room for a card's two blocks one above the other. */
const MIN_STACKED_HEIGHT = 520;
/** Unlike the phone, a browser lets a brisk swipe fly past a page. */
const SWIPE_STOP = Platform.OS === 'web' && { scrollSnapAlign: 'start', scrollSnapStop: 'always' };

type StoryPageProps = {
  card: YearCardKind;
  position: number;
  story: YearStory;
  tagline: string | undefined;
  isActive: boolean;
  onMove(position: number): void;
  ref: Ref<DrawnView> | undefined;
};

export function StoryPage({ card, position, story, tagline, isActive, onMove, ref }: StoryPageProps) {
  const { width, height } = useScreenLayout();
  const safe = useSafeInsets();
  const isReduced = useReducedMotion();
  // Zero until the first layout, which leaves the scale at 1.
  const [bodyHeight, setBodyHeight] = useState(0);

  // Both conditions matter: a wide but tall window, such as a tablet in landscape, still stacks.
  const isSideBySide = width > height && height < MIN_STACKED_HEIGHT;
  // The larger inset is taken off both sides, which keeps the body centred beside a notch. In
  // landscape, a width of 844 with an inset of 47 leaves 844 - 2 × (40 + 47) = 670, and so two
  // columns of 315.
  const roomWidth = width - 2 * ((isSideBySide ? COLUMN_GAP : SIDE_MARGIN) + Math.max(safe.left, safe.right));
  const roomHeight = height - safe.top - safe.bottom - TOP_MARGIN - BOTTOM_MARGIN;
  const column = Math.min(
    MAX_COLUMN_WIDTH,
    Math.floor(isSideBySide ? (roomWidth - COLUMN_GAP) / 2 : roomWidth),
  );
  // Only ever shrinks: a body of 625 in a room of 500 gets 0.8. A transform leaves the layout
  // alone, so `onLayout` goes on reporting the unscaled height and the scale can't set off another
  // round of measuring.
  const scale = bodyHeight > roomHeight ? roomHeight / bodyHeight : 1;

  return (
    <View ref={ref} collapsable={false} style={{ width, height, ...SWIPE_STOP }}>
      <CardBackdrop card={card} position={position} />
      <Pressable
        accessible={false}
        tabIndex={-1}
        onPress={({ nativeEvent }) =>
          onMove(position + (nativeEvent.pageX < width * BACK_TAP_SHARE ? -1 : 1))
        }
        style={[
          styles.room,
          { paddingTop: safe.top + TOP_MARGIN, paddingBottom: safe.bottom + BOTTOM_MARGIN },
        ]}
      >
        <Reveal active={isActive} reduced={isReduced}>
          <View
            onLayout={({ nativeEvent }) => setBodyHeight(nativeEvent.layout.height)}
            style={[
              isSideBySide ? styles.row : styles.stack,
              isSideBySide && card === 'titles' && styles.level,
              { width: roomWidth, transform: [{ scale }] },
            ]}
          >
            <CardBody card={card} story={story} width={column} flourish={tagline} />
          </View>
        </Reveal>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  room: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    userSelect: 'none',
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  level: { alignItems: 'flex-start' },
  stack: { alignItems: 'center', gap: 32 },
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: COLUMN_GAP,
    rowGap: 20,
  },
});
