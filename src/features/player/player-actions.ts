/*
 * Builds the functions that the player's controls call. Many go straight to the player, while a
 * change of favourite or source also asks a service, catches its own failure and tells the outcome
 * in a toast. They close over the dependencies they were made with, so view is a snapshot and the
 * set has to be built again when it changes. A source that is picked is the exception: it is
 * checked against the player's current state, because a zap may come in between.
 */
import type { Logger, PlayRequest } from '@/core/base';
import type { PlayerController, PlayerHealth, SleepChoice, ZapDirection } from '@/core/playback';
import type { IvroServices } from '@/core/services';
import type { ChannelInfo } from '@/features/channels';
import type { PictureInPictureControl, TvRoute } from '@/platform';
import type { AppContext } from '@/state';
import type { Toast } from '@/ui';
import type { PlayerView } from './player-view';

/** All that the controls can do. An action that isn't on offer is null. */
export type PlayerActions = {
  pictureInPicture: (() => void) | null;
  minimize(): void;
  togglePause(): void;
  toggleMute(): void;
  toggleFavorite(): Promise<void>;
  openChannel(): void;
  openSources(): void;
  retry(): void;
  streamHealth(): PlayerHealth;
  pickVariant(variantId: string): Promise<void>;
  zap: ((direction: ZapDirection) => void) | null;
  seek(ms: number): void;
  seekBy(ms: number): void;
  setRate(rate: number): void;
  returnToLive(): void;
  selectAudio(audioTrackId: string): void;
  selectSubtitle(subtitleTrackId: string | null): void;
  sleep(choice: SleepChoice | null): void;
  epg: { open: boolean; toggle(): void };
};

export type PlayerActionsDeps = Pick<AppContext, 'player' | 'zap' | 'canZap' | 'refresh'> & {
  library: Pick<IvroServices['library'], 'toggleFavorite'>;
  playback: Pick<IvroServices['playback'], 'requestFor'>;
  pictureInPicture: PictureInPictureControl;
  view: PlayerView;
  /**
   * Of a variant only the id is needed, to tell whether a picked one is known.
   */
  info: Pick<ChannelInfo, 'channel'> & { variants: readonly { variant: { id: string } }[] };
  route: TvRoute;
  epg: PlayerActions['epg'];
  logger: Logger;
  toast: Toast;
  minimize(): void;
  closePopover(): void;
  openChannelSheet(channelId: string): void;
  openSources(): void;
};

export function createPlayerActions(deps: PlayerActionsDeps): PlayerActions {
  const { player, view, route, pictureInPicture, minimize } = deps;
  // Asked once, when the set is built. On another route the action is null, whatever the device
  // supports.
  const canFloat = route.kind === 'here' && pictureInPicture.supported();
  return {
    pictureInPicture: canFloat ? () => pictureInPicture.enter() : null,
    minimize,
    togglePause: () => player.togglePause(),
    // Works from the snapshot: two calls on the same set both send the same value and don't cancel
    // each other out.
    toggleMute: () => player.setMuted(!view.muted),
    toggleFavorite: () => toggleFavorite(deps),
    openChannel() {
      if (!view.item) return;
      minimize();
      deps.openChannelSheet(view.item.id);
    },
    openSources() {
      minimize();
      deps.openSources();
    },
    retry: () => void player.retry(),
    streamHealth: () => player.getHealth(),
    pickVariant: (variantId) => pickVariant(deps, variantId),
    zap: deps.canZap && view.isLive ? deps.zap : null,
    seek: (ms) => player.seek(ms),
    seekBy: (ms) => player.seekBy(ms),
    setRate: (rate) => player.setRate(rate),
    returnToLive: () => player.returnToLive(),
    selectAudio: (id) => player.selectAudio(id),
    selectSubtitle: (id) => player.selectSubtitle(id),
    // Null cancels the timer that is set.
    sleep: (choice) => (choice ? player.setSleepTimer(choice) : player.cancelSleepTimer()),
    epg: deps.epg,
  };
}

/**
 * The service answers true for added and false for removed. A failure is logged and shown but not
 * thrown, so a caller may drop the promise.
 */
async function toggleFavorite({ view, library, toast, refresh, logger }: PlayerActionsDeps): Promise<void> {
  if (!view.item) return;
  try {
    const isAdded = await library.toggleFavorite(view.item.id);
    toast(isAdded ? 'Ajouté aux favoris' : 'Retiré des favoris');
    refresh();
  } catch (error) {
    logger.warn('favorite_not_changed', { error });
    toast('Favori non modifié', 'error');
  }
}

/**
 * Does nothing without a channel. The popover closes before the wait, so a slow answer doesn't
 * hold it open.
 */
async function pickVariant(deps: PlayerActionsDeps, variantId: string): Promise<void> {
  const { player, playback, toast, logger } = deps;
  const { channel, variants } = deps.info;
  if (!channel) return;
  deps.closePopover();
  try {
    const requestFor = () => playback.requestFor(channel);
    const outcome = await playPickedSource({ player, requestFor }, channel.id, variantId);
    // An id that isn't in the list is still handed to the player, but no change of source is
    // announced.
    const isListed = variants.some(({ variant }) => variant.id === variantId);
    if (outcome === 'played' && isListed) toast('Source modifiée');
  } catch (error) {
    logger.warn('source_not_changed', { error });
    toast('Source non modifiée', 'error');
  }
}

/**
 * The item is compared after the wait, since that is when a zap can slip in. Asked for tf1 with m6
 * now playing, it returns 'stale' and leaves the player alone. A check before the wait would miss
 * this, and tf1 would replace what the user has zapped to.
 */
async function playPickedSource(
  { player, requestFor }: { player: PlayerController; requestFor(): Promise<PlayRequest> },
  itemId: string,
  variantId: string,
): Promise<'stale' | 'played'> {
  const request = await requestFor();
  if (player.getState().item?.id !== itemId) return 'stale';
  // Awaited, so the toast comes after the change, and a rejection reaches the catch in
  // pickVariant.
  await player.playVariant(request, variantId);
  return 'played';
}
