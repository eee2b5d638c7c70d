/*
 * Gathers player state, channel info, route, popover and controls into the one model that the
 * player's components render. The view selected from the player leads: its item decides which
 * channel info is fetched and which popover may stay open, and view and popover together drive the
 * visibility of the controls. The actions are built at each render from the current view, info and
 * route, so they act on what is on screen.
 */
import { router } from 'expo-router';
import { useEffect, useState } from 'react';
import type { FailureKind } from '@/core/base';
import { type ChannelInfo, openChannelSheet, useChannelInfo } from '@/features/channels';
import type { TvRoute } from '@/platform';
import { useApp, useLogger, useNow, useOnline, usePlayerSelector } from '@/state';
import { useToast } from '@/ui';
import { createPlayerActions, type PlayerActions } from './player-actions';
import { isSameView, type PlayerView, playerViewOf, shownFailure } from './player-view';
import type { PlayerPopover } from './popovers/player-popover';
import { useTvBridge } from './tv/useTvBridge';
import { type ControlsVisibility, useControlsVisibility } from './useControlsVisibility';
import { useProgressSaver } from './useProgressSaver';

/**
 * What is shown from `now` can lag the real time by up to this long.
 */
const CLOCK_MS = 15_000;

/** The data that the player's components render, in either presentation. */
export type PlayerModel = {
  view: PlayerView;
  /** Why playback failed, in the user's eyes. */
  failure: FailureKind | null;
  info: ChannelInfo;
  route: TvRoute;
  now: number;
  actions: PlayerActions;
  controls: ControlsVisibility;
  /** From the stage's lower edge to the top of the titles, as last rendered. */
  footHeight: number;
  setFootHeight(height: number): void;
  popover: PlayerPopover | null;
  setPopover(popover: PlayerPopover | null): void;
  expand(): void;
  closePlayer(): void;
};

export function usePlayerHost(): PlayerModel {
  const { platform, services, player, prefs, zap, canZap, refresh } = useApp();
  const toast = useToast();
  const logger = useLogger();
  const now = useNow(CLOCK_MS);
  const view = usePlayerSelector(playerViewOf, isSameView);
  const failure = shownFailure(view, useOnline());
  const itemId = view.item?.id ?? null;
  // The item's id names a channel only when the view is live; a film passes null.
  const info = useChannelInfo(view.isLive ? itemId : null);
  const route = useTvBridge(platform.tv, player, toast);
  const progress = useProgressSaver();
  const [popover, setPopover] = usePopoverOf(itemId);
  const controls = useControlsVisibility(view, popover);
  const [footHeight, setFootHeight] = useState(0);
  const [isStripOpen, setStripOpen] = useState(false);

  // Taking the three fields out keeps the effect from running when some other preference changes.
  const { preferredLanguages, audioVersionOrder, includeVostfr } = prefs;
  useEffect(() => {
    player.setTrackPreferences({ preferredLanguages, audioVersionOrder, includeVostfr });
  }, [player, preferredLanguages, audioVersionOrder, includeVostfr]);

  const actions = createPlayerActions({
    player,
    library: services.library,
    playback: services.playback,
    pictureInPicture: platform.pictureInPicture,
    zap,
    canZap,
    refresh,
    view,
    info,
    route,
    logger,
    toast,
    epg: { open: isStripOpen, toggle: () => setStripOpen((isOpen) => !isOpen) },
    // The progress is saved while the player is still full. The popover has to be closed by hand,
    // since the item stays the same and would keep it open.
    minimize() {
      progress.persistProgress();
      setPopover(null);
      player.setPresentation('mini');
    },
    closePopover: () => setPopover(null),
    openChannelSheet,
    openSources: () => router.navigate('/sources'),
  });

  return {
    view,
    failure,
    info,
    route,
    now,
    actions,
    controls,
    footHeight,
    setFootHeight,
    popover,
    setPopover,
    // Expanding changes the presentation only; the item keeps playing.
    expand: () => player.setPresentation('full'),
    // The progress saver stores the position of the item that ends, and refreshes.
    closePlayer: () => player.stop(),
  };
}

/** The one open popover, which closes when another item starts. */
function usePopoverOf(itemId: string | null) {
  const [popover, setPopover] = useState<PlayerPopover | null>(null);
  const [ownerId, setOwnerId] = useState(itemId);
  // Setting state during the render makes React render again at once, before the old popover can
  // appear over the new item. The ids are then equal, so it happens once for each change.
  if (ownerId !== itemId) {
    setOwnerId(itemId);
    setPopover(null);
  }
  return [popover, setPopover] as const;
}
