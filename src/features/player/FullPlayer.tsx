/*
 * Stacks the controls, score strip, flash ticker, next-episode offer, zap preview and gesture
 * readout over the video. The model decides what each layer shows, while the preview event is the
 * one piece of state held here. The top layers share one offset, and the feet follow the height
 * that the controls measure. The score strip is keyed by item, so its state starts afresh when the
 * channel changes.
 */
import { useEffect, useState } from 'react';
import { useApp, type ZapPreviewEvent, zapPreviewBus } from '@/state';
import { useHasBanner, useReducedMotion, useSafeInsets } from '@/ui';
import { FullControls } from './controls/FullControls';
import { FlashTicker } from './overlays/FlashTicker';
import { PlayerScoreStrip } from './overlays/PlayerScoreStrip';
import { UpNext } from './overlays/UpNext';
import { ZapPreview } from './overlays/ZapPreview';
import { GestureHud } from './stage/GestureHud';
import type { GestureReadout } from './stage/gesture-readout';
import { PLAYER_OVERLAY_TOP } from './stage-look';
import type { PlayerModel } from './usePlayerHost';

/** Everything rendered over the video in the full player, lowest layer first. */
export function FullPlayer({ model, readout }: { model: PlayerModel; readout: GestureReadout }) {
  const { player } = useApp();
  const { view, info, now, controls, popover } = model;
  const reducedMotion = useReducedMotion();
  const hasBanner = useHasBanner();
  const top = useSafeInsets().top + PLAYER_OVERLAY_TOP;
  const [preview, setPreview] = useState<ZapPreviewEvent | null>(null);
  // The bus fills this state, and ZapPreview gets the same setter as onGone to clear it. Returning
  // what subscribe gives lets the effect unsubscribe on unmount.
  useEffect(() => zapPreviewBus.subscribe(setPreview), []);

  return (
    <>
      <FullControls model={model} isPreviewing={preview !== null} />
      {view.isLive && (
        <PlayerScoreStrip
          key={view.item?.id}
          programme={info.channel?.now ?? null}
          now={now}
          visible={controls.isVisible}
          top={top}
          reducedMotion={reducedMotion}
        />
      )}
      <FlashTicker
        active={view.status === 'playing'}
        visible={!controls.isVisible && popover === null && !hasBanner}
        top={top}
        reducedMotion={reducedMotion}
      />
      <UpNext
        offer={view.upNext}
        seriesEnded={view.seriesEnded}
        footHeight={controls.isVisible ? model.footHeight : 0}
        onLaunch={() => void player.launchUpNext()}
        onCancel={() => player.cancelUpNext()}
        onDismiss={() => player.dismissUpNext()}
      />
      <ZapPreview event={preview} footHeight={model.footHeight} onGone={setPreview} />
      <GestureHud readout={readout} top={top} reducedMotion={reducedMotion} />
    </>
  );
}
