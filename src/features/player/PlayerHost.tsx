/*
 * Places the player in one of three presentations, hidden, mini or full, and ties side effects to
 * the one in force. The presentation is derived on each render from the model and from whether a
 * partner page is open. Gestures, the back press, the screen lock and rotation then follow from
 * it. The stage is rendered in all three, while the mini and full layers come and go around it.
 */
import { NavigationBar } from 'expo-navigation-bar';
import { StatusBar } from 'expo-status-bar';
import { useEffect } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { isRunning } from '@/core/playback';
import { usePartnerBrowse } from '@/features/partners';
import { keepScreenAwake, turnWithPhone } from '@/platform';
import { navMode, nowPlayingFrame, useApp, useLogger } from '@/state';
import { stage, useBackPress, useSafeInsets, useScreenLayout, z } from '@/ui';
import { FullPlayer } from './FullPlayer';
import { MiniPlayer } from './mini/MiniPlayer';
import { NowPlayingGlass, nowPlayingStyles } from './mini/NowPlayingFrame';
import { pauseUnderBrowser } from './pause-under-browser';
import { Stage } from './stage/Stage';
import { useStageGestures } from './stage/useStageGestures';
import { usePlayerHost } from './usePlayerHost';

/** The app's one player. Its video view stays mounted in the same place of the tree, and only changes size. */
export function PlayerHost() {
  const { player } = useApp();
  const logger = useLogger();
  const model = usePlayerHost();
  const { view, route, popover, actions } = model;
  const miniFrame = useMiniFrame();

  const isUnderBrowser = usePartnerBrowse().current !== null;
  // An open partner page wins over the view's own presentation, and so does having no item: both
  // hide the player.
  const presentation = view.item && !isUnderBrowser ? view.presentation : 'hidden';
  const isFull = presentation === 'full';
  const isMini = presentation === 'mini';
  // Needs the picture to be on this device: while the route is elsewhere, nothing here has to keep
  // the screen awake.
  const isPlayingHere = presentation !== 'hidden' && route.kind === 'here' && isRunning(view.status);

  // Gestures work in the full player alone, and stop under a popover or an error so that touches
  // there don't reach the stage. Live streams can't be scrubbed or held, even when they can seek.
  const gestures = useStageGestures({
    player,
    full: isFull,
    enabled: isFull && popover === null && view.status !== 'error',
    allowed: {
      brightness: true,
      volume: player.canSetVolume(),
      scrub: !view.isLive && view.canSeek,
      hold: !view.isLive,
      zap: actions.zap !== null,
    },
    onZap: (direction) => actions.zap?.(direction),
  });

  useBackPress(isFull, actions.minimize);
  // Whatever pauseUnderBrowser returns runs as the cleanup, once the partner page closes or the
  // player changes.
  useEffect(() => (isUnderBrowser ? pauseUnderBrowser(player) : undefined), [isUnderBrowser, player]);
  useEffect(() => (isPlayingHere ? keepScreenAwake(logger) : undefined), [isPlayingHere, logger]);
  // The keyboard would cover the full player, so it goes first. Leaving full runs the cleanup that
  // turnWithPhone returned.
  useEffect(() => {
    if (!isFull) return;
    Keyboard.dismiss();
    return turnWithPhone(logger);
  }, [isFull, logger]);

  const frames = {
    hidden: styles.hidden,
    mini: [nowPlayingStyles.frame, styles.mini, miniFrame],
    full: styles.full,
  };

  return (
    <View
      testID="player"
      collapsable={false}
      aria-hidden={presentation === 'hidden'}
      style={frames[presentation]}
    >
      {isMini && <NowPlayingGlass />}
      <Stage model={model} presentation={presentation} isPlayingHere={isPlayingHere} gestures={gestures} />
      {isMini && <MiniPlayer model={model} width={miniFrame.width} />}
      {isFull && <FullPlayer model={model} readout={gestures.readout} />}
      {isFull && <StatusBar style="light" hidden />}
      {isFull && <NavigationBar hidden />}
    </View>
  );
}

/** Above the dock, and like it clear of a camera at the side. */
function useMiniFrame() {
  const { shell, width } = useScreenLayout();
  const safe = useSafeInsets();
  // With a width of 800 and a 40-wide camera inset on the left, the frame is laid out in 760, then
  // shifted right by 40.
  const safeWidth = width - safe.left - safe.right;
  const frame = nowPlayingFrame({ mode: navMode(shell), width: safeWidth, safeBottom: safe.bottom });
  return { ...frame, left: safe.left + frame.left };
}

/**
 * The hidden player keeps a clipped, transparent 1 × 1 box just off the corner, which takes no
 * touches, instead of being unmounted.
 */
const styles = StyleSheet.create({
  hidden: {
    position: 'absolute',
    left: -10,
    top: -10,
    width: 1,
    height: 1,
    overflow: 'hidden',
    opacity: 0,
    pointerEvents: 'none',
  },
  mini: { zIndex: z.mini, userSelect: 'none' },
  full: {
    ...StyleSheet.absoluteFill,
    zIndex: z.player,
    overflow: 'hidden',
    backgroundColor: stage.bg,
    userSelect: 'none',
  },
});
