/*
 * Turns plays and zaps into calls on the player, and drops the work of one as soon as a newer
 * action or a stop overtakes it. A start takes a number, waits for its request, and checks that
 * number again before `player.play`. Zaps move the zap session, whose `open` leads into the same
 * path as a picked channel. The player's state flows back: it shows the stops, and which live
 * channels the session should count as failed or forgive. The list that zaps step through is kept
 * by a `ZapListKeeper` on that same session.
 */
import { type Clock, LOCAL_SOURCE_ID, type PlayRequest, type Timers } from '@/core/base';
import type { AdultLockChange } from '@/core/device';
import type { DecoratedChannel } from '@/core/library';
import { type PlaybackService, type PlayerController, type ZapDirection, ZapSession } from '@/core/playback';
import type { IvroServices } from '@/core/services';
import type { FollowedStore } from '@/state/stores/value-store';
import { blamesStream } from './blames-stream';
import type { FindDownload } from './find-download';
import { type ZapListDeps, ZapListKeeper } from './zap-list-keeper';
import { zapPreviewBus, zapPreviewOf } from './zap-preview';

const ZAP_SETTLE_MS = 220;
const NO_SOURCE_TEXT = 'Aucune source ne propose ce titre pour le moment.';
const NOT_STARTED_TEXT = 'La lecture n’a pas pu démarrer. Réessayez.';

export type PlaybackIntentsDeps = ZapListDeps & {
  player: PlayerController;
  playback: Pick<PlaybackService, 'requestFor'>;
  downloads: Pick<IvroServices['downloads'], 'yieldToPlayback'>;
  findDownload: FindDownload;
  adult: Pick<IvroServices['adult'], 'subscribe'>;
  online: Pick<FollowedStore<boolean>, 'get'>;
  now: Clock;
  timers: Timers;
  showError(text: string): void;
  onZapped(): void;
};

/** Returns whether the intent it was made for is still the user's latest. */
type IsLatest = () => boolean;

/** Each play, zap and stop takes the next number. After every wait, only the newest goes on. */
export class PlaybackIntents {
  readonly zapList: FollowedStore<readonly DecoratedChannel[]>;
  private readonly session: ZapSession<DecoratedChannel>;
  private readonly lists: ZapListKeeper;
  private readonly stopFollowing: (() => void)[];
  private latest = 0;
  /**
   * Belongs to the last zap that moved. `open` runs later and is given only the channel, so it
   * finds the check here.
   */
  private isLatestZap: IsLatest = () => false;
  private previews = 0;
  /**
   * Starts as true, so that a first idle state isn't taken for a stop and doesn't cancel a play
   * still waiting for its request.
   */
  private wasIdle = true;
  /** A channel that the zap session considers playing, though it hasn't reached the player. */
  private unstartedId: string | null = null;

  constructor(private readonly deps: PlaybackIntentsDeps) {
    this.session = new ZapSession({
      settleMs: ZAP_SETTLE_MS,
      now: deps.now,
      timers: deps.timers,
      open: async (channel) => {
        // Copied before the wait: a newer zap replaces the field, and its check would then answer
        // for this channel.
        const isLatest = this.isLatestZap;
        await this.startChannel(channel, isLatest);
        return isLatest();
      },
      onPreview: (move) => zapPreviewBus.emit(zapPreviewOf(++this.previews, move, deps.now())),
    });
    this.lists = new ZapListKeeper(this.session, deps);
    this.zapList = this.lists.list;
    this.stopFollowing = [
      deps.player.subscribe(() => this.onPlayerState()),
      deps.adult.subscribe((change) => this.onAdultLock(change)),
    ];
  }

  readonly playChannel = (channel: DecoratedChannel, list?: readonly DecoratedChannel[]): Promise<void> => {
    const isLatest = this.nextIntent();
    this.unstartedId = channel.id;
    this.lists.buildAround(channel, list, isLatest);
    return this.startChannel(channel, isLatest);
  };

  readonly playRequest = (request: PlayRequest | null): Promise<boolean> => this.startRequest(request);

  readonly playVod = (request: Promise<PlayRequest | null>, failureText?: string): Promise<boolean> =>
    this.startRequest(request, failureText).catch(() => false);

  readonly zap = (step: ZapDirection): void => {
    const move = this.session.zap(step);
    // A zap that moves nowhere takes no number, so it leaves a start in progress alone.
    if (!move) return;
    this.isLatestZap = this.nextIntent();
    this.deps.onZapped();
    // Example: B is picked, then zaps go to C and back to B before anything reaches the player.
    // They have overtaken B's own start, yet the session already counts B as playing, so B is
    // started again from here.
    if (move.channel.id !== this.unstartedId) return;
    this.session.takeAsPlaying(move.channel.id);
    void this.startChannel(move.channel, this.isLatestZap);
  };

  dispose(): void {
    this.nextIntent();
    this.session.dispose();
    for (const stop of this.stopFollowing) stop();
  }

  private nextIntent(): IsLatest {
    const intent = ++this.latest;
    return () => intent === this.latest;
  }

  /** Stops are detected from the player's state, so that no code path can stop without taking a number. */
  private onPlayerState(): void {
    const state = this.deps.player.getState();
    const { status, item } = state;
    // Only the change to idle counts. The states idle, playing, idle, idle take one number, at the
    // third.
    if (status === 'idle' && !this.wasIdle) this.nextIntent();
    this.wasIdle = status === 'idle';

    if (item?.kind !== 'live') return;
    if (status === 'error' && blamesStream(state, this.deps.online.get())) this.session.failed(item.id);
    if (status === 'playing') this.session.forgive(item.id);
  }

  private onAdultLock(change: AdultLockChange): void {
    if (change === 'unlocked') return;
    const { player } = this.deps;
    // When the unlock runs out by itself, the title may go on to its end.
    if (change === 'locked' && player.getState().item?.adult) player.stop();
    // The item is read again, because the stop above may have changed it.
    this.lists.dropAdult(player.getState().item?.id ?? null);
  }

  private startChannel(channel: DecoratedChannel, isLatest: IsLatest): Promise<void> {
    return this.tellingFailure(isLatest, undefined, async () => {
      // A play or a stop may have overtaken a zap before the session opens its channel. No request
      // is made then.
      if (!isLatest()) return;
      const request = await this.deps.playback.requestFor(channel);
      if (isLatest()) await this.handToPlayer(request, isLatest);
    });
  }

  private startRequest(
    coming: PlayRequest | null | Promise<PlayRequest | null>,
    failureText?: string,
  ): Promise<boolean> {
    const { findDownload, showError } = this.deps;
    const isLatest = this.nextIntent();
    const start = async () => {
      // The number is taken before this wait, so a slow request can't override something the user
      // chose in the meantime.
      const asked = await coming;
      if (!isLatest()) return false;
      const request = asked && (await findDownload(asked));
      if (!isLatest()) return false;
      // A null request or one without variants is an answer, not a failure: the text is shown here
      // and nothing is thrown, so it appears once.
      if (!request?.variants.length) {
        showError(failureText ?? NO_SOURCE_TEXT);
        return false;
      }
      // Cleared only now, so that a title without a source leaves the zap list as it was.
      this.lists.clear();
      return this.handToPlayer(request, isLatest);
    };
    return this.tellingFailure(isLatest, false, start, failureText);
  }

  private async handToPlayer(request: PlayRequest, isLatest: IsLatest): Promise<boolean> {
    const { player, downloads } = this.deps;
    // Only the first variant decides. With no variants the id is undefined, which counts as
    // needing the connection.
    const needsConnection = request.variants[0]?.sourceId !== LOCAL_SOURCE_ID;
    if (needsConnection) await downloads.yieldToPlayback();
    if (!isLatest()) return false;
    this.unstartedId = null;
    await player.play(request, player.getState().presentation === 'mini' ? 'mini' : 'full');
    return true;
  }

  /** A start that fails after the user has moved on is not reported: it returns `overtaken`. */
  private tellingFailure<Result>(
    isLatest: IsLatest,
    overtaken: Result,
    start: () => Promise<Result>,
    failureText = NOT_STARTED_TEXT,
  ): Promise<Result> {
    const outcome = start().catch((error: unknown) => {
      if (isLatest()) throw error;
      return overtaken;
    });
    // Handled here, the rejection is harmless to a tap handler that doesn't wait for it.
    outcome.catch((error: unknown) => {
      this.deps.logger.warn('playback_not_started', { error });
      this.deps.showError(failureText);
    });
    // The original promise is returned, so a caller that waits still gets the rejection after it
    // has been logged and shown.
    return outcome;
  }
}
