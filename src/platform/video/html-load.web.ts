import { type EngineEvent, type MediaSource, seekWindowFromRanges } from '@/core/playback';
import { errorEvent, knownDurationMs, timeEvent } from './engine-events';
import { feedMpegTs } from './mpegts-feed.web';
import { liveAheadSeconds, type SecondsRange } from './player-stats';

const TIME_INTERVAL_MS = 1000;

/** One source in the video element, from its opening to its release. */
export class HtmlLoad {
  private readonly released = new AbortController();
  private ticker?: ReturnType<typeof setInterval>;
  private isRepacked = false;
  /** At its start position, and free to play. */
  private isPlaced = false;
  private wantsToPlay = true;
  private startAtMs: number;

  constructor(
    private readonly video: HTMLVideoElement,
    private readonly source: MediaSource,
    private readonly emit: (event: EngineEvent) => void,
  ) {
    this.startAtMs = source.startAtMs;
  }

  open(): void {
    this.on('loadstart', () => this.report({ type: 'buffering', buffering: true }));
    this.on('waiting', () => this.report({ type: 'buffering', buffering: true }));
    this.on('loadedmetadata', () => this.place());
    this.on('durationchange', () => this.place());
    this.on('canplay', () => this.onReady());
    this.on('playing', () => this.report({ type: 'playing' }));
    this.on('pause', () => {
      // The element also pauses just before "ended"; a live stream would then reconnect paused.
      if (!this.video.ended) this.report({ type: 'paused' });
    });
    this.on('ended', () => this.report({ type: 'ended' }));
    this.on('error', () => this.onElementError());
    this.ticker = setInterval(() => this.tick(), TIME_INTERVAL_MS);
    if (this.source.container === 'mpegts') this.repack();
    else this.video.src = this.source.url;
  }

  release(): void {
    clearInterval(this.ticker);
    this.released.abort();
    // Only this closes the element's connection, and drops the events it had queued.
    this.video.removeAttribute('src');
    this.video.load();
  }

  play(): void {
    this.wantsToPlay = true;
    if (!this.isPlaced) return;
    this.video.play().catch((error: DOMException) => {
      // Any other rejection means that a newer command replaced this one, or is reported as an "error" event.
      if (error.name !== 'NotAllowedError') return;
      // The browser wants a tap first. Before any "playing", "paused" would count as still opening.
      this.report({ type: 'playing' });
      this.report({ type: 'paused' });
    });
  }

  pause(): void {
    this.wantsToPlay = false;
    this.video.pause();
  }

  seek(positionMs: number): void {
    if (this.isPlaced) this.video.currentTime = positionMs / 1000;
    else this.startAtMs = positionMs;
  }

  seekWindow() {
    // A repacked stream can only be sought in what has arrived. Until its start position has, every seek would
    // lead back.
    if (this.isRepacked && !this.isPlaced) return null;
    const ranges = rangesOf(this.isRepacked ? this.video.buffered : this.video.seekable);
    return seekWindowFromRanges(
      this.source.live,
      knownDurationMs(this.video.duration),
      ranges.map(({ start, end }) => ({ startMs: Math.round(start * 1000), endMs: Math.round(end * 1000) })),
    );
  }

  private repack(): void {
    this.isRepacked = true;
    const onFailure = (message: string) => this.fail(message);
    feedMpegTs({ video: this.video, source: this.source, signal: this.released.signal, onFailure }).catch(
      (error) => this.fail(String(error)),
    );
  }

  private place(): void {
    const { video } = this;
    if (this.isPlaced || video.readyState < video.HAVE_METADATA) return;
    const startSec = this.startAtMs / 1000;
    if (startSec > 0) {
      const isStillComing = this.isRepacked && !Number.isFinite(video.duration);
      if (isStillComing && liveAheadSeconds(rangesOf(video.buffered), startSec) === 0) return;
      video.currentTime = startSec;
    }
    this.isPlaced = true;
    if (this.wantsToPlay) this.play();
  }

  private tick(): void {
    this.place();
    if (this.isPlaced) this.report(timeEvent(this.video.currentTime, this.video.duration));
  }

  private onReady(): void {
    this.place();
    this.report({ type: 'buffering', buffering: false });
    if (this.video.paused) this.report({ type: 'paused' });
  }

  private onElementError(): void {
    // An address that doesn't name its format is most often MPEG-TS.
    if (this.source.container === 'unknown' && !this.isRepacked && !this.isPlaced) this.repack();
    else this.fail(this.video.error?.message);
  }

  private fail(message: string | undefined): void {
    if (this.released.signal.aborted) return;
    // First, because a listener may respond by starting the next load.
    this.release();
    this.emit(errorEvent(message));
  }

  private report(event: EngineEvent): void {
    if (!this.released.signal.aborted) this.emit(event);
  }

  private on(type: keyof HTMLMediaElementEventMap, listener: () => void): void {
    this.video.addEventListener(type, listener, { signal: this.released.signal });
  }
}

export function rangesOf(ranges: TimeRanges): SecondsRange[] {
  return Array.from({ length: ranges.length }, (_, index) => ({
    start: ranges.start(index),
    end: ranges.end(index),
  }));
}
