import type { StatusChangeEventPayload, VideoPlayer } from 'expo-video';
import { clamp, type Logger } from '@/core/base';
import {
  EMPTY_TRACKS,
  type EngineEvent,
  EngineEvents,
  type EngineListener,
  EXOPLAYER_CAPABILITIES,
  LIVE_BUFFER,
  type MediaSource,
  type PlayerEngine,
  seekWindowFromRanges,
  systemBufferOptions,
} from '@/core/playback';
import { errorEvent, knownDurationMs, timeEvent } from './engine-events';
import { toEngineTracks, trackWithId } from './media-tracks';
import { NativeAudio } from './native-audio';
import { nativeSource } from './native-source';
import { systemPlayerStats } from './player-stats';

// The native player is built without RTSP and Smooth Streaming, and crashes the app when given either.
const UNSUPPORTED_ADDRESS = /^rtsp|\.isml?(?:\/(?:manifest)?)?(?:[?#]|$)/i;

const UNREADABLE = /none of the available extractors/i;

type Load = {
  source: MediaSource;
  isHls: boolean;
  startAtMs: number;
  /**
   * Until this is true, the native player still holds the previous source, and its events are about that one.
   */
  isInPlayer: boolean;
  wantsToPlay: boolean;
  isWaitingForData: boolean;
  hasFailed: boolean;
  hasEnded: boolean;
  hasPlayed: boolean;
  /** How far before the end of its window a live stream began. The player waits for what comes later. */
  liveDelaySec?: number;
};

export class SystemVideoEngine implements PlayerEngine {
  readonly name = 'exoplayer';
  private readonly events = new EngineEvents();
  private readonly audio: NativeAudio;
  /** The load the engine owns. A late result acts only while its load is still this one. */
  private current: Load | null = null;
  private closing = Promise.resolve();
  private isReleased = false;

  constructor(
    readonly player: VideoPlayer,
    private readonly logger: Logger,
  ) {
    this.audio = new NativeAudio(player);
    player.timeUpdateEventInterval = 1;
    player.staysActiveInBackground = true;
    // The module would also keep it on after the end. The player's screen sees to it.
    player.keepScreenOnWhilePlaying = false;
    // Off by default on Android, where voices would squeak at a higher speed.
    player.preservesPitch = true;
    player.addListener('statusChange', (change) => this.onStatus(change));
    player.addListener('playingChange', ({ isPlaying }) => {
      if (isPlaying) this.onPlaying();
      this.report({ type: isPlaying ? 'playing' : 'paused' });
    });
    player.addListener('timeUpdate', ({ currentTime }) => {
      this.checkPicture();
      if (this.current?.hasPlayed) this.audio.onTime(currentTime);
      this.report(timeEvent(currentTime, player.duration));
    });
    player.addListener('availableAudioTracksChange', () => this.onTracksKnown());
    player.addListener('playToEnd', () => this.onEnd());
  }

  capabilities() {
    return EXOPLAYER_CAPABILITIES;
  }

  subscribe(listener: EngineListener) {
    return this.events.subscribe(listener);
  }

  load(source: MediaSource): void {
    const load: Load = {
      source,
      isHls: source.container === 'hls',
      startAtMs: source.startAtMs,
      isInPlayer: false,
      wantsToPlay: true,
      isWaitingForData: false,
      hasFailed: false,
      hasEnded: false,
      hasPlayed: false,
    };
    this.current = load;
    this.audio.beforeLoad(source.url, source.isLastResort);
    // Panels with a single connection would refuse the next version right after this one.
    if (!source.isLastResort && this.audio.isSoundless) this.failSoundless(load);
    else this.open(load);
  }

  play(): void {
    if (this.current) this.current.wantsToPlay = true;
    if (!this.current?.isInPlayer) return;
    // At the end of its source, the native player ignores `play`.
    if (this.current.hasEnded) this.seek(0);
    this.player.play();
    if (this.current.isWaitingForData) this.report({ type: 'buffering', buffering: true });
  }

  pause(): void {
    if (this.current) this.current.wantsToPlay = false;
    this.player.pause();
    // While it waits for data, the native player doesn't count as playing, and reports neither pause nor play.
    if (this.current?.isWaitingForData) this.report({ type: 'paused' });
  }

  // Nothing pauses the player between two sources: Android would take it out of the foreground, let it back in
  // only once the user returns, and soon cut the network of an app that was left.
  stop(): void {
    if (this.isReleased) return;
    this.current = null;
    this.closing = this.player
      .replaceAsync(null)
      .catch((error) => this.logger.warn('release_failed', { error }));
  }

  stopped() {
    return this.closing;
  }

  /** The next source needn't wait for the release: the native player takes one order after the other. */
  park(): void {
    this.stop();
    this.closing = Promise.resolve();
  }

  rest(): void {
    if (this.isReleased) return;
    this.player.pause();
    this.showCard(false);
  }

  /** Frees the native player for good. */
  release(): void {
    this.current = null;
    if (!this.isReleased) this.player.release();
    this.isReleased = true;
  }

  setMuted(muted: boolean): void {
    this.player.muted = muted;
  }

  setRate(rate: number): void {
    this.player.playbackRate = rate;
    this.waitUntilApplied();
  }

  setVolume(level: number): void {
    this.player.volume = clamp(level, 0, 1);
    this.waitUntilApplied();
  }

  seek(positionMs: number): void {
    const load = this.current;
    if (!Number.isFinite(positionMs)) return;
    if (load && !load.isInPlayer) {
      load.startAtMs = positionMs;
      return;
    }
    if (load) load.hasEnded = false;
    this.player.currentTime = positionMs / 1000;
  }

  seekWindow() {
    const endMs = knownDurationMs(this.player.duration);
    if (endMs === null || !this.current) return null;
    const { source, liveDelaySec = 0 } = this.current;
    const window = seekWindowFromRanges(source.live, endMs, [{ startMs: 0, endMs }]);
    const latestMs = endMs - liveDelaySec * 1000;
    return window && latestMs > window.startMs ? { ...window, endMs: latestMs } : null;
  }

  getTracks() {
    const { player, audio } = this;
    return this.ask(EMPTY_TRACKS, () => ({
      ...toEngineTracks(audio.list(), {
        tracks: player.availableSubtitleTracks,
        current: player.subtitleTrack,
      }),
      ...(audio.isPartial && { isPartial: true }),
    }));
  }

  selectAudioTrack(id: string): void {
    if (this.current) this.audio.select(id);
  }

  selectSubtitle(id: string | null): void {
    const track = id === null ? null : trackWithId(id, 's', this.player.availableSubtitleTracks);
    if (track !== undefined) this.player.subtitleTrack = track;
  }

  hasVideo() {
    return this.ask(null, () => Boolean(this.player.videoTrack));
  }

  stats() {
    return this.ask(null, () => {
      const { videoTrack, bufferedPosition, currentTime } = this.player;
      return systemPlayerStats({
        track: videoTrack,
        bufferedPositionSec: bufferedPosition,
        currentTimeSec: currentTime,
      });
    });
  }

  /**
   * Another try of the same source is reported like a first one: the native player forgets the subtitles with
   * each, and whoever paused the stream pauses it again once it plays.
   */
  private open(load: Load): void {
    load.isInPlayer = false;
    load.hasPlayed = false;
    load.wantsToPlay = true;
    this.events.emit({ type: 'loading' });
    if (this.current === load) this.replace(load).catch((error) => this.fail(load, String(error)));
  }

  private async replace(load: Load): Promise<void> {
    const { source, isHls } = load;
    if (!isHls && UNSUPPORTED_ADDRESS.test(source.url)) throw new Error('Unsupported protocol');
    if (source.live) this.setLiveBuffer();
    this.showCard(true);
    await this.player.replaceAsync(nativeSource(source, isHls ? 'hls' : 'auto'));
    if (this.current !== load) return;
    load.isInPlayer = true;
    // The source starts by itself as soon as it has data, so it is moved to its position at once.
    if (load.startAtMs > 0) this.seek(load.startAtMs);
    if (load.wantsToPlay) this.player.play();
  }

  /**
   * The card with the media controls, without which nothing protects playback in the background. It is left
   * alone from one source to the next, as each change clears the app's other notifications.
   */
  private showCard(isShown: boolean): void {
    if (this.player.showNowPlayingNotification !== isShown) this.player.showNowPlayingNotification = isShown;
  }

  private setLiveBuffer(): void {
    try {
      this.player.bufferOptions = systemBufferOptions(LIVE_BUFFER);
    } catch (error) {
      this.logger.warn('buffer_options_refused', { error });
    }
  }

  private onStatus({ status, error }: StatusChangeEventPayload): void {
    const load = this.current;
    if (!load || status === 'idle') return;
    load.isWaitingForData = status === 'loading';
    if (status === 'loading') this.events.emit({ type: 'buffering', buffering: true });
    else if (status === 'error') this.onFailure(load, error?.message);
    else if (status === 'readyToPlay') this.onReady(load);
    else this.logger.warn('unknown_status', { status });
  }

  private onReady(load: Load): void {
    this.events.emit({ type: 'buffering', buffering: false });
    // The end of a wait reads as "playing again", which is wrong for a film scrubbed while paused.
    if (this.current === load && !this.player.playing) this.events.emit({ type: 'paused' });
  }

  private onFailure(load: Load, message = ''): void {
    const code = load.isInPlayer ? this.prepareRetry(load, message) : 'unknown';
    if (code === null) this.open(load);
    else this.fail(load, message, code);
  }

  /** The code of the failure, or null when the same address deserves another try. */
  private prepareRetry(load: Load, message: string): string | null {
    const { source } = load;
    if (source.container === 'unknown' && !load.isHls && UNREADABLE.test(message)) {
      load.isHls = true;
      return null;
    }
    const outcome = this.audio.recover(message, load.hasPlayed);
    if (outcome !== 'next-track') return outcome;
    load.startAtMs = source.live ? 0 : this.player.currentTime * 1000;
    return null;
  }

  private onTracksKnown(): void {
    const { current: load, player } = this;
    // A lone sound that can't be decoded fails before the next report, and still counts among the film's languages.
    if (player.availableAudioTracks.length === 1) this.report(timeEvent(player.currentTime, player.duration));
    if (!load?.isInPlayer || this.audio.start()) return;
    if (load.source.isLastResort) {
      this.audio.turnOff();
      this.events.emit({ type: 'soundless' });
    } else {
      this.failSoundless(load);
    }
  }

  private onPlaying(): void {
    const { current, player } = this;
    if (!current?.isInPlayer) return;
    if (player.isLive) current.liveDelaySec ??= Math.max(0, player.duration - player.currentTime);
    // The next report is up to a second away: until then, a channel with time shift would seem hours behind.
    if (!current.hasPlayed) this.report(timeEvent(player.currentTime, player.duration));
    current.hasPlayed = true;
  }

  /**
   * A picture that the phone can't decode gives no error, only its sound on black. One that is merely beyond
   * what the phone promises isn't "supported" either, but has a current track.
   */
  private checkPicture(): void {
    const { current, player } = this;
    if (!current?.hasPlayed || current.source.isLastResort || player.videoTrack) return;
    const tracks = player.availableVideoTracks;
    if (tracks.length > 0 && tracks.every(({ isSupported }) => !isSupported))
      this.fail(current, 'No picture can be decoded', 'undecodable');
  }

  private onEnd(): void {
    if (this.current?.isInPlayer) this.current.hasEnded = true;
    this.report({ type: 'ended' });
  }

  private failSoundless(load: Load): void {
    this.fail(load, 'No sound can be decoded', 'undecodable');
  }

  private fail(load: Load, message: string, code?: string): void {
    if (this.current !== load || load.hasFailed) return;
    load.hasFailed = true;
    this.events.emit(errorEvent(message, code));
  }

  private report(event: EngineEvent): void {
    if (this.current?.isInPlayer) this.events.emit(event);
  }

  /**
   * The native player writes the level that it reports back into the property that set it, so two of them under
   * way at once would replace each other for ever. The position is answered after all that was ordered before.
   */
  private waitUntilApplied(): void {
    void this.player.currentTime;
  }

  /** The native player throws when asked for a value that it doesn't have yet. */
  private ask<Answer, Fallback>(fallback: Fallback, question: () => Answer): Answer | Fallback {
    try {
      return question();
    } catch {
      return fallback;
    }
  }
}
