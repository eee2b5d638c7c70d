/*
 * Drives a native VLC player behind the common engine interface and turns what VLC reports into
 * engine events. Commands go out through `ask`, which doesn't wait for them, and what is learned
 * about the stream comes back through `onNativeEvent`. Both meet in `current`, the record of the
 * loaded stream: `load` replaces it, `stop` clears it and the getters read it. While it is null,
 * native events are dropped and the getters give their empty answers.
 */
import { clamp, orNull } from '@/core/base';
import {
  EMPTY_TRACKS,
  type EngineCapabilities,
  EngineEvents,
  type EngineListener,
  type EngineStats,
  type EngineTracks,
  LIVE_BUFFER,
  type MediaSource,
  type PlayerEngine,
  type SeekWindow,
  type SubtitleStyle,
  type SubtitleSupport,
  seekWindowFromRanges,
} from '@/core/playback';
import { errorEvent } from '@/platform/video/engine-events';
import { IOS_CAPABILITIES } from './capabilities';
import { nativeIdOf, toEngineTracks, vlcStats } from './vlc-media';
import type { VlcEvent, VlcNative } from './vlc-native';

const LIVE_CACHING_MS = LIVE_BUFFER.startupSeconds * 1000;
const FILM_CACHING_MS = 15_000;
const VLC_NORMAL_VOLUME = 100;
/** A larger number draws smaller text. */
const VLC_SUBTITLE_SIZE = { s: 20, m: 16, l: 12 };

const DEINTERLACE_MODES = { auto: -1, off: 0, on: 1 };
const SUBTITLES_OFF = -1;

type Deinterlace = keyof typeof DEINTERLACE_MODES;

/** What VLC has reported about the loaded stream. */
type Load = {
  live: boolean;
  durationMs: number | null;
  /**
   * Null until a time event tells. An event that leaves it out keeps the value from before.
   */
  hasVideo: boolean | null;
  stats: EngineStats | null;
  tracks: EngineTracks;
};

export class VlcEngine implements PlayerEngine {
  readonly name = 'vlc';
  private readonly events = new EngineEvents();
  private readonly liveDeinterlace: Deinterlace;
  private current: Load | null = null;
  /**
   * Resolved from the outset, so that waiting on `stopped` before any stop doesn't hang.
   */
  private pendingStop = Promise.resolve();

  constructor(
    private readonly native: VlcNative,
    { liveDeinterlace = 'auto' }: { liveDeinterlace?: Deinterlace } = {},
  ) {
    this.liveDeinterlace = liveDeinterlace;
    native.subscribe((event) => this.onNativeEvent(event));
  }

  capabilities(): EngineCapabilities {
    return IOS_CAPABILITIES;
  }

  load({ url, live, startAtMs }: MediaSource): void {
    const load: Load = { live, durationMs: null, hasVideo: null, stats: null, tracks: EMPTY_TRACKS };
    this.current = load;
    this.events.emit({ type: 'loading' });
    // A listener may call `stop` or `load` in answer to the event. This load is then out of date
    // and must not reach VLC.
    if (this.current !== load) return;
    // A film gets 'auto', which is -1, whatever the constructor was given; that choice is for live
    // streams.
    this.ask((native) => native.setDeinterlace?.(DEINTERLACE_MODES[live ? this.liveDeinterlace : 'auto']));
    this.native
      .load(url, startAtMs, null, live ? LIVE_CACHING_MS : FILM_CACHING_MS)
      .catch((error: unknown) => {
        // Compares the record, not the address: opening the same address again makes a new record,
        // and the older load's failure stays quiet.
        if (this.current === load)
          this.events.emit(errorEvent(error instanceof Error ? error.message : String(error)));
      });
  }

  play(): void {
    this.ask((native) => native.play());
  }

  pause(): void {
    this.ask((native) => native.pause());
  }

  stop(): void {
    // Cleared before the native call, so that whatever VLC reports while it stops is ignored.
    this.current = null;
    this.pendingStop = orNull(() => this.native.stop()).then(() => {});
  }

  stopped(): Promise<void> {
    return this.pendingStop;
  }

  setMuted(muted: boolean): void {
    this.ask((native) => native.setMuted(muted));
  }

  setVolume(level: number): void {
    // A level that isn't a finite number counts as full volume. So 0.456 gives 46, while 1.5 and
    // NaN both give 100.
    const volume = Math.round(clamp(Number.isFinite(level) ? level : 1, 0, 1) * VLC_NORMAL_VOLUME);
    this.ask((native) => native.setVolume?.(volume));
  }

  seek(positionMs: number): void {
    // NaN and infinities send nothing, and a negative position becomes 0. The end isn't checked
    // here.
    if (Number.isFinite(positionMs)) this.ask((native) => native.seek(Math.max(0, Math.round(positionMs))));
  }

  seekWindow(): SeekWindow | null {
    const { current } = this;
    return current && !current.live ? seekWindowFromRanges(false, current.durationMs, []) : null;
  }

  getTracks(): EngineTracks {
    return this.current?.tracks ?? EMPTY_TRACKS;
  }

  selectAudioTrack(id: string): void {
    const nativeId = nativeIdOf(id);
    if (nativeId !== null) this.ask((native) => native.selectAudio?.(nativeId));
  }

  selectSubtitle(id: string | null): void {
    // Null sends -1, whereas an id without a readable number sends nothing: "s:3" sends 3 and "x"
    // is ignored.
    const nativeId = id === null ? SUBTITLES_OFF : nativeIdOf(id);
    if (nativeId !== null) this.ask((native) => native.selectSubtitle?.(nativeId));
  }

  subtitleSupport(): SubtitleSupport & { sizeOnNextOpen: true } {
    // Taken out just to see whether the host has them; calling them unbound could lose their
    // `this`.
    const { setSubtitleSize, setSubtitleDelay } = this.native;
    return {
      size: Boolean(setSubtitleSize),
      background: false,
      delay: Boolean(setSubtitleDelay),
      sizeOnNextOpen: true,
    };
  }

  setSubtitleStyle({ size }: SubtitleStyle): void {
    this.ask((native) => native.setSubtitleSize?.(VLC_SUBTITLE_SIZE[size]));
  }

  setSubtitleDelay(delayMs: number): void {
    if (Number.isFinite(delayMs)) this.ask((native) => native.setSubtitleDelay?.(Math.round(delayMs)));
  }

  hasVideo(): boolean | null {
    return this.current?.hasVideo ?? null;
  }

  stats(): EngineStats | null {
    return this.current?.stats ?? null;
  }

  subscribe(listener: EngineListener): () => void {
    return this.events.subscribe(listener);
  }

  /** The effect of a rejected command shows up in the events. */
  private ask(command: (native: VlcNative) => Promise<void> | undefined): void {
    // The async wrapper turns a synchronous throw into a rejection too. An optional method that
    // the host lacks gives undefined, which passes for done.
    void orNull(async () => command(this.native));
  }

  private onNativeEvent(event: VlcEvent): void {
    const { current } = this;
    if (!current) return;
    switch (event.type) {
      case 'loading':
      case 'playing':
      case 'paused':
      case 'ended':
        this.events.emit({ type: event.type });
        break;
      case 'buffering':
        this.events.emit({ type: 'buffering', buffering: event.buffering });
        break;
      case 'error':
        this.events.emit(errorEvent(event.detail));
        break;
      case 'time':
        // The length follows each event, even back to null. The record is brought up to date
        // before the emit, so a listener that calls `seekWindow` or `stats` sees the new figures.
        current.durationMs = event.durationMs;
        current.hasVideo = event.hasVideo ?? current.hasVideo;
        current.stats = vlcStats(event);
        this.events.emit({ type: 'time', positionMs: event.positionMs, durationMs: event.durationMs });
        break;
      case 'tracks':
        // No event goes out for this: the new lists are there at the next `getTracks`.
        current.tracks = toEngineTracks(event);
        break;
      default:
        // `satisfies never` stops the compilation when a type of `VlcEvent` has no case above.
        throw new Error(`Unknown VLC event ${JSON.stringify(event satisfies never)}`);
    }
  }
}
