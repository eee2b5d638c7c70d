/*
 * Plays one source at a time in a single video element. Each source gets its own load, which
 * carries out play, pause and seek and whose events pass on to the subscribers; stopping releases
 * it, and those commands then do nothing. Sound level, rate and tracks act on the element itself,
 * so they need no load.
 */
import { clamp } from '@/core/base';
import {
  type EngineCapabilities,
  EngineEvents,
  type EngineListener,
  type MediaSource,
  type PlayerEngine,
} from '@/core/playback';
import { HtmlLoad, rangesOf } from './html-load.web';
import { htmlTracks, selectHtmlAudio, selectHtmlSubtitle } from './html-tracks.web';
import { htmlStats } from './player-stats';

const HEVC_TYPE = 'video/mp4; codecs="hvc1.1.6.L120.90"';

/** Counters that only Chromium has. */
type VideoElement = HTMLVideoElement & {
  webkitVideoDecodedByteCount?: number;
  webkitAudioDecodedByteCount?: number;
};

export class HtmlVideoEngine implements PlayerEngine {
  readonly name = 'web-video';
  private readonly events = new EngineEvents();
  private readonly abilities: EngineCapabilities;
  private current: HtmlLoad | null = null;

  constructor(private readonly video: VideoElement) {
    this.abilities = {
      // In the phone's order, so that both try a channel's addresses alike.
      containers: ['mpegts', 'hls', 'mp4', 'mkv'],
      hevc: video.canPlayType(HEVC_TYPE) !== '',
      pictureInPicture: document.pictureInPictureEnabled === true,
      // The element fetches all but MPEG-TS by itself, and takes no headers.
      customHeaders: false,
    };
  }

  capabilities() {
    return this.abilities;
  }

  subscribe(listener: EngineListener) {
    return this.events.subscribe(listener);
  }

  load(source: MediaSource): void {
    // The old load goes first, because its release clears the element's address and silences its
    // listeners.
    this.stop();
    const load = new HtmlLoad(this.video, source, (event) => this.events.emit(event));
    this.current = load;
    this.events.emit({ type: 'loading' });
    // A listener may answer "loading" with a stop or another load. This one is then already
    // released, and opening it would start a ticker that nothing clears.
    if (this.current === load) load.open();
  }

  play(): void {
    this.current?.play();
  }

  pause(): void {
    this.current?.pause();
  }

  stop(): void {
    this.current?.release();
    this.current = null;
  }

  setMuted(muted: boolean): void {
    this.video.muted = muted;
  }

  setRate(rate: number): void {
    // Each new source starts at the default rate.
    this.video.defaultPlaybackRate = rate;
    this.video.playbackRate = rate;
  }

  setVolume(level: number): void {
    // The element throws on a volume outside 0 to 1.
    this.video.volume = clamp(level, 0, 1);
  }

  seek(positionMs: number): void {
    // Setting the element's time to NaN or Infinity throws.
    if (Number.isFinite(positionMs)) this.current?.seek(positionMs);
  }

  seekWindow() {
    return this.current?.seekWindow() ?? null;
  }

  getTracks() {
    return htmlTracks(this.video);
  }

  selectAudioTrack(id: string): void {
    selectHtmlAudio(this.video, id);
  }

  selectSubtitle(id: string | null): void {
    selectHtmlSubtitle(this.video, id);
  }

  hasVideo() {
    // Null means not known yet: before the metadata the width is 0, which would pass for a source
    // with sound alone.
    return this.video.readyState < this.video.HAVE_METADATA ? null : this.video.videoWidth > 0;
  }

  stats() {
    if (!this.current) return null;
    const { video } = this;
    const decodedBytes = (video.webkitVideoDecodedByteCount ?? 0) + (video.webkitAudioDecodedByteCount ?? 0);
    // The divisor is time played, not time elapsed: 2,500,000 decoded bytes over 10 played seconds
    // give 2000 kbps. Below one second, the rate is left undefined.
    const playedSec = rangesOf(video.played).reduce((sum, { start, end }) => sum + end - start, 0);
    return htmlStats({
      videoWidth: video.videoWidth,
      videoHeight: video.videoHeight,
      bitrateKbps: playedSec >= 1 ? (decodedBytes * 8) / 1000 / playedSec : undefined,
      droppedFrames: video.getVideoPlaybackQuality().droppedVideoFrames,
      buffered: rangesOf(video.buffered),
      currentTimeSec: video.currentTime,
    });
  }
}
