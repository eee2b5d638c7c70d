/*
 * Lays out the visible controls over the video: top bar, titles, position row, transport and
 * secondary buttons. The control list is built from the model and split by the room available, so
 * what doesn't fit goes to the "more" popover. The layer also reports back to the model: touches
 * and key presses affect how long the controls stay, and the measured foot height lets other
 * overlays sit above it.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { systemClock } from '@/core/base';
import { OpenPopover } from '@/features/player/popovers/OpenPopover';
import { sleepChipLabel } from '@/features/player/popovers/sleep-options';
import { STAGE_MARGIN, stageStyles, useIsShortStage } from '@/features/player/stage-look';
import { TvButtons } from '@/features/player/tv/TvButtons';
import type { PlayerModel } from '@/features/player/usePlayerHost';
import { useApp, usePlayerSelector } from '@/state';
import { IconButton, useSafeInsets, useScreenLayout } from '@/ui';
import { ControlRow, MoreButton } from './ControlRow';
import { controlList, rowCapacity, splitControls } from './control-list';
import { PositionRow } from './PositionRow';
import { StagePill } from './StagePill';
import { Titles } from './Titles';
import { TopBar } from './TopBar';
import { Transport } from './Transport';

// In a narrower row, the words of "Revenir au direct" would be cut short.
const PILL_IN_ROW_FROM_WIDTH = 860;

/** Touches between its buttons, and on its texts, reach the stage. */
export function ControlsLayer({ model }: { model: PlayerModel }) {
  const { view, info, now, actions, popover, setPopover } = model;
  const { channel } = info;
  const { tv } = useApp().platform;
  const { compact, width } = useScreenLayout();
  const safe = useSafeInsets();
  const isShort = useIsShortStage();

  const { setTouched, prolong } = model.controls;
  // The inner function runs on unmount. If the layer goes while a finger is down, no touch end
  // arrives here, and the controls would stay marked as touched.
  useEffect(() => () => setTouched(false), [setTouched]);

  const sleepLabel = useSleepLabel(now);
  // The capacity takes into account the other things that share the line: the return-to-live pill
  // and the cast button, when they are there.
  const capacity = rowCapacity({
    compact,
    width,
    behind: view.isBehind,
    hasTvButton: tv.CastButton !== null,
  });
  // The row and the "more" popover are fed by the same split, so a control that leaves the one
  // turns up in the other.
  const { row, more } = splitControls(controlList(model, sleepLabel), capacity);
  // False when not behind live, which React renders as nothing in either of its two places.
  const backToLive = view.isBehind && <StagePill text="Revenir au direct" onPress={actions.returnToLive} />;
  // At a width of 800 the pill gets a line of its own above the position row; at 860 it joins the
  // transport buttons.
  const hasOwnLine = width < PILL_IN_ROW_FROM_WIDTH;
  // With a bottom inset of 20, the margin is 48, or 32 on a short stage. It is added to the foot's
  // measured height below, since onLayout leaves margins out.
  const margins = {
    marginLeft: safe.left + STAGE_MARGIN,
    marginRight: safe.right + STAGE_MARGIN,
    marginBottom: safe.bottom + (isShort ? 12 : 28),
  };

  return (
    <View
      style={stageStyles.layer}
      onTouchStart={() => setTouched(true)}
      onTouchEnd={() => setTouched(false)}
      onTouchCancel={() => setTouched(false)}
      onKeyDownCapture={prolong}
    >
      <TopBar onMinimize={actions.minimize}>
        {channel && (
          <>
            <IconButton
              kind="stage"
              icon={channel.favorite ? 'heartFull' : 'heart'}
              label={channel.favorite ? 'Retirer des favoris' : 'Ajouter aux favoris'}
              pressedState={channel.favorite}
              onPress={actions.toggleFavorite}
            />
            <IconButton kind="stage" icon="info" label="Fiche de la chaîne" onPress={actions.openChannel} />
          </>
        )}
      </TopBar>
      <View
        style={[styles.foot, isShort && styles.tightFoot, margins]}
        onLayout={({ nativeEvent }) => model.setFootHeight(nativeEvent.layout.height + margins.marginBottom)}
      >
        <Titles view={view} info={info} now={now} isStripOpen={actions.epg.open} />
        {hasOwnLine && backToLive && <View style={styles.ownLine}>{backToLive}</View>}
        <PositionRow view={view} channel={channel} now={now} onSeek={actions.seek} />
        <View style={styles.buttons}>
          <Transport view={view} actions={actions}>
            {!hasOwnLine && backToLive}
          </Transport>
          <View style={styles.secondary}>
            <ControlRow controls={row} rate={view.rate} isSleepTimerOn={sleepLabel !== null} />
            <TvButtons tv={tv} />
            {more.length > 0 && (
              <MoreButton
                open={popover === 'more'}
                onPress={() => setPopover(popover === 'more' ? null : 'more')}
              />
            )}
          </View>
        </View>
      </View>
      <OpenPopover model={model} overflow={more} />
    </View>
  );
}

function useSleepLabel(now: number): string | null {
  // Reads the position inside the selector because the label may depend on what is left to play,
  // not just on the clock.
  return usePlayerSelector(({ sleep, positionMs, durationMs, rate, heldRate }) => {
    // The slow clock lags: on its own, it would make a 15-minute timer start at 16.
    const at = Math.max(now, systemClock());
    // While a finger holds a temporary speed, that speed counts, not the chosen one. Without a
    // timer the result is null, which ControlsLayer takes as "off".
    return sleep && sleepChipLabel(sleep, at, { positionMs, durationMs, rate: heldRate ?? rate });
  });
}

const styles = StyleSheet.create({
  foot: { gap: 14, marginTop: 'auto', pointerEvents: 'box-none' },
  tightFoot: { gap: 6 },
  buttons: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  ownLine: { alignItems: 'flex-end', pointerEvents: 'box-none' },
  secondary: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 2, pointerEvents: 'box-none' },
});
