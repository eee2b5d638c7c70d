/*
 * Lays out the video, the press area, the TV card and the mini player's placeholder. The video
 * surface keeps its place in the tree in all presentations, so it stays mounted when the player
 * grows, shrinks or hides. Drags go to the handlers made from gestures, which also learns the
 * stage's size at each layout; taps and long presses go through the press area.
 */
import { useState } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import type { PlayerPresentation } from '@/core/playback';
import { nowPlayingStyles } from '@/features/player/mini/NowPlayingFrame';
import { STAGE_LOGO } from '@/features/player/stage-look';
import { TvCard } from '@/features/player/tv/TvCard';
import type { PlayerModel } from '@/features/player/usePlayerHost';
import { useApp } from '@/state';
import { ChannelLogo, PressTarget, stage } from '@/ui';
import { LONG_PRESS_MS } from './gesture-rules';
import type { StageGestures } from './stage-gestures';
import { dragHandlersOf } from './useStageGestures';
import { useStageTap } from './useStageTap';

// Keeps a browser from taking a drag for a scroll.
const OWN_DRAGS = { touchAction: 'none', cursor: 'auto' } as const;

type StageProps = {
  model: PlayerModel;
  presentation: PlayerPresentation;
  isPlayingHere: boolean;
  gestures: StageGestures;
};

/** The video or its placeholder, and the area that handles taps and drags. */
export function Stage({ model, presentation, isPlayingHere, gestures }: StageProps) {
  const { player, platform } = useApp();
  const { VideoSurface, tv } = platform;
  const { view, info, route } = model;
  // Made once, so the handlers stay bound to the first gestures object; the caller must keep
  // passing the same one.
  const [dragHandlers] = useState(() => dragHandlersOf(gestures));
  const tap = useStageTap(model);
  const isFull = presentation === 'full';
  const isMini = presentation === 'mini';
  // Any other status counts as no picture, and the mini player then covers the video with the
  // channel's logo.
  const hasPicture = view.status === 'playing' || view.status === 'paused';

  // In the mini player a press expands it, dragged or not. In full, wasDragged keeps the end of a
  // drag from also counting as a tap.
  function onPress({ nativeEvent }: GestureResponderEvent): void {
    if (!isFull) model.expand();
    else if (!gestures.wasDragged) tap(nativeEvent.pageX);
  }

  // collapsable={false} keeps Android from flattening these views out of the native tree. The
  // picture and the placeholder take no touches, so a press on the logo still reaches the area
  // under it, although the logo is drawn later. endHold runs at each lift of the finger, even when
  // no hold began. A closed video window pauses playback only while the route is "here".
  return (
    <View
      collapsable={false}
      style={isMini ? nowPlayingStyles.video : StyleSheet.absoluteFill}
      onLayout={({ nativeEvent }) => gestures.resize(nativeEvent.layout)}
      {...dragHandlers}
    >
      <View collapsable={false} style={styles.picture}>
        <VideoSurface
          style={StyleSheet.absoluteFill}
          isPlaying={isPlayingHere}
          onWindowClosed={() => route.kind === 'here' && player.pause()}
        />
      </View>
      {presentation !== 'hidden' && (
        <>
          <PressTarget
            role="button"
            accessibilityLabel={isFull ? 'Afficher les commandes' : 'Retour plein écran'}
            delayLongPress={LONG_PRESS_MS}
            onPress={onPress}
            onLongPress={() => gestures.startHold()}
            onPressOut={() => gestures.endHold()}
            style={[StyleSheet.absoluteFill, isFull && OWN_DRAGS]}
          />
          <TvCard
            route={route}
            item={view.item}
            compact={isMini}
            footHeight={model.footHeight}
            onResumeHere={() => tv.stopCasting()}
          />
        </>
      )}
      {isMini && !hasPicture && view.item && (
        <View style={[styles.picture, styles.placeholder]}>
          <ChannelLogo
            name={info.channel?.name ?? view.item.title}
            logoUrl={info.channel?.logoUrl ?? null}
            width={56}
            height={40}
            base={13}
            {...STAGE_LOGO}
          />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  picture: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  placeholder: { alignItems: 'center', justifyContent: 'center', backgroundColor: stage.bg },
});
