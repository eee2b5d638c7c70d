/*
 * Shows a news flash as a card that slides in over the stage and can be dismissed. `useFlash`
 * supplies the current flash, while the props say whether the feature is on and whether the card
 * may be seen now. One shared value between 0 and 1 drives both the fade and the slide. The
 * position depends on the layout: across the top in portrait, at the right and clear of the score
 * card on a short stage.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { stageStyles, useIsShortStage } from '@/features/player/stage-look';
import {
  curve,
  IconButton,
  radius,
  semantic,
  space,
  stage,
  Text,
  timeTo,
  useSafeInsets,
  useScreenLayout,
} from '@/ui';
import { SCORE_CARD_END } from './PlayerScoreStrip';
import { useFlash } from './useFlash';

const FLASH_FADE_MS = 260;
/**
 * How far above its place the card starts. At half of the animation it is still 12 points too
 * high, with an opacity of 0.5.
 */
const SLIDE = 24;
const MIN_WIDTH = 240;
const MAX_SHARE = 0.58;

/**
 * `active` and `visible` differ: without `active` nothing is rendered, while without `visible` the
 * card fades out but stays mounted, hidden from screen readers and closed to presses.
 */
type FlashTickerProps = { active: boolean; visible: boolean; top: number; reducedMotion: boolean };

export function FlashTicker({ active, visible, top, reducedMotion }: FlashTickerProps) {
  const { flash, dismiss } = useFlash(active);
  const { width, compact } = useScreenLayout();
  const isShort = useIsShortStage();
  const safe = useSafeInsets();
  // Without a flash the target is 0, so the next one to arrive fades in from the start.
  const isShown = active && visible && flash !== undefined;

  const shown = useSharedValue(0);
  // Runs only when the target or the motion setting changes. Reduced motion uses a duration of 0,
  // which takes the same path without a visible slide.
  useEffect(() => {
    shown.set(timeTo(isShown ? 1 : 0, reducedMotion ? 0 : FLASH_FADE_MS, curve.standard));
  }, [isShown, reducedMotion, shown]);
  const sliding = useAnimatedStyle(() => ({
    opacity: shown.get(),
    transform: [{ translateY: -SLIDE * (1 - shown.get()) }],
  }));

  // This return has to stay below the hooks. A flash that is dismissed or gone leaves at once,
  // without a fade, because there is no text left to show.
  if (!active || !flash) return null;
  // The width left beside an open score card, with a margin at both sides. On a short stage 800
  // wide without insets, that is 800 − 372 = 428 less the two margins, which is below the share of
  // 464 and so sets the limit.
  const besideScore = width - safe.left - safe.right - SCORE_CARD_END - 2 * space.s4;
  const maxWidth = Math.min(MAX_SHARE * width, isShort ? besideScore : width);
  // In portrait there is no room beside the score, so it takes the line that the hidden top bar leaves free.
  const place =
    compact && !isShort
      ? { top: safe.top + space.s4, left: space.s4, right: space.s4 }
      : { top, right: safe.right + space.s4, minWidth: MIN_WIDTH, maxWidth };

  return (
    <Animated.View
      role="alert"
      aria-label={`Flash info : ${flash.text}`}
      aria-hidden={!isShown}
      style={[
        stageStyles.card,
        styles.bar,
        flash.severe && styles.severe,
        !isShown && stageStyles.untouchable,
        place,
        sliding,
      ]}
    >
      <Text style={styles.tag}>FLASH</Text>
      <Text numberOfLines={2} style={styles.text}>
        {flash.text}
      </Text>
      <IconButton
        kind="stage"
        icon="x"
        label="Masquer ce flash"
        size={28}
        iconSize={14}
        hitSlop={10}
        onPress={() => dismiss(flash.key)}
      />
    </Animated.View>
  );
}

/**
 * The text grows and shrinks while the tag keeps its size, so a long flash wraps to its two lines
 * without squeezing the tag.
 */
const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: 7,
    paddingLeft: 10,
    paddingRight: 6,
    borderRadius: radius.md,
  },
  severe: { borderColor: semantic.live },
  tag: {
    flexShrink: 0,
    overflow: 'hidden',
    paddingVertical: 3,
    paddingHorizontal: 6,
    borderRadius: radius.xs,
    backgroundColor: semantic.live,
    fontSize: 10.5,
    fontWeight: '800',
    letterSpacing: 0.6,
    color: stage.white,
  },
  text: { flexGrow: 1, flexShrink: 1, fontSize: 13, lineHeight: 17, fontWeight: '500', color: stage.fg },
});
