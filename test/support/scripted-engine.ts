/*
 * Plays the part of a video player in tests: it keeps a player's state and tells its subscribers
 * through the usual events, with no media behind it. A load asks `answer` what the server does,
 * and a timer then leads to `recover` or `fail`, which a test can also call by hand. To be
 * playing, a stream must be ready and play must have been asked for, in either order. `load`,
 * `stop` and `park` go through `drop`, which clears both.
 */
import type { Timers } from '@/core/base';
import {
  EMPTY_TRACKS,
  type EngineEvent,
  EngineEvents,
  type EngineListener,
  type EngineStats,
  type EngineTracks,
  EXOPLAYER_CAPABILITIES,
  type MediaSource,
  type PlayerEngine,
  type SeekWindow,
} from '@/core/playback';

/** What the server behind an address does. "refused" fails from inside `load`; "silence" never answers. */
export type Answer = 'plays' | '404' | 'refused' | 'silence';

/**
 * Counted on the timers given to the engine, so with a driven clock a test advances by this much
 * to see the answer.
 */
export const ANSWER_DELAY_MS = 100;

/** A video engine whose servers do what a test says, and which knows what a viewer would see and hear. */
export class ScriptedEngine implements PlayerEngine {
  readonly name = 'scripted';
  answer: (source: MediaSource) => Answer = () => 'plays';
  /** How long a stopped stream keeps its connection. */
  releaseMs = 0;
  tracks: EngineTracks = EMPTY_TRACKS;
  window: SeekWindow | null = null;
  figures: EngineStats | null = null;

  readonly loads: MediaSource[] = [];
  readonly seeks: number[] = [];
  /** Loads that began while another stream was still held or being released. */
  overlappingLoads = 0;
  parks = 0;
  muted = false;
  volume = 1;
  rate = 1;
  source: MediaSource | null = null;

  private readonly events = new EngineEvents();
  private isReady = false;
  private wantsToPlay = false;
  private cancelAnswer: (() => void) | null = null;
  private releasing: Promise<void> | null = null;

  constructor(private readonly timers: Timers) {}

  get isPlaying(): boolean {
    return this.isReady && this.wantsToPlay;
  }

  get isAudible(): boolean {
    return this.isPlaying && !this.muted && this.volume > 0;
  }

  /** Once stopped, the only timer the engine may still hold is that of a slow release. */
  get isReleasing(): boolean {
    return this.releasing !== null;
  }

  capabilities() {
    return EXOPLAYER_CAPABILITIES;
  }

  load(source: MediaSource): void {
    // Looked at before `drop` clears the source. With `releaseMs` at 300, a load 200 ms after
    // `stop` counts as an overlap, one at 400 ms does not.
    if (this.source || this.releasing) this.overlappingLoads += 1;
    this.drop();
    this.source = source;
    this.loads.push(source);
    this.emit({ type: 'loading' });
    // A listener may load another source, or stop, on hearing 'loading'. This load then gives up,
    // or it would schedule an answer for a stream no longer held.
    if (this.source !== source) return;

    const answer = this.answer(source);
    if (answer === 'refused') this.fail('unknown');
    if (answer === '404') this.cancelAnswer = this.timers.after(ANSWER_DELAY_MS, () => this.fail('http'));
    if (answer === 'plays') this.cancelAnswer = this.timers.after(ANSWER_DELAY_MS, () => this.recover());
  }

  play(): void {
    // Ignored without a source, and `drop` forgets the wish, so it has to be called again after
    // each load. If the stream is not ready yet, `recover` announces 'playing' later.
    if (!this.source || this.wantsToPlay) return;
    this.wantsToPlay = true;
    if (this.isReady) this.emit({ type: 'playing' });
  }

  pause(): void {
    if (!this.wantsToPlay) return;
    this.wantsToPlay = false;
    this.emit({ type: 'paused' });
  }

  stop(): void {
    // Tested before `drop`, which clears the source: a second `stop` finds none and starts no new
    // release.
    if (this.source && this.releaseMs > 0) {
      this.releasing = new Promise<void>((resolve) => {
        this.timers.after(this.releaseMs, () => {
          this.releasing = null;
          resolve();
        });
      });
    }
    this.drop();
  }

  async stopped(): Promise<void> {
    await this.releasing;
  }

  park(): void {
    this.parks += 1;
    this.drop();
  }

  setMuted(muted: boolean): void {
    this.muted = muted;
  }

  setVolume(level: number): void {
    this.volume = level;
  }

  setRate(rate: number): void {
    this.rate = rate;
  }

  seek(positionMs: number): void {
    this.seeks.push(positionMs);
  }

  seekWindow(): SeekWindow | null {
    return this.window;
  }

  stats(): EngineStats | null {
    return this.figures;
  }

  getTracks(): EngineTracks {
    return this.tracks;
  }

  selectAudioTrack(id: string): void {
    this.tracks = { ...this.tracks, selectedAudioId: id };
  }

  selectSubtitle(id: string | null): void {
    this.tracks = { ...this.tracks, selectedSubtitleId: id };
  }

  subscribe(listener: EngineListener): () => void {
    return this.events.subscribe(listener);
  }

  // What a test makes the stream do.

  emit(event: EngineEvent): void {
    this.events.emit(event);
  }

  tick(positionMs: number, durationMs: number | null = null): void {
    this.emit({ type: 'time', positionMs, durationMs });
  }

  stall(): void {
    this.isReady = false;
    this.emit({ type: 'buffering', buffering: true });
  }

  recover(): void {
    const { source } = this;
    if (!source) return;
    this.isReady = true;
    this.emit({ type: 'buffering', buffering: false });
    // A listener told that buffering ended may have switched streams; the old one then says
    // nothing more.
    if (this.source === source) this.emit({ type: this.isPlaying ? 'playing' : 'paused' });
  }

  /**
   * Keeps the source and the wish to play, so a later `recover` goes straight back to 'playing'.
   */
  fail(code = 'network'): void {
    this.isReady = false;
    this.emit({ type: 'error', error: { code, detail: 'scripted failure' } });
  }

  end(): void {
    this.wantsToPlay = false;
    this.emit({ type: 'ended' });
  }

  private drop(): void {
    this.cancelAnswer?.();
    this.source = null;
    this.isReady = false;
    this.wantsToPlay = false;
  }
}
