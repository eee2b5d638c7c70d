import type {
  AudioTrack,
  SubtitleTrack,
  VideoPlayer,
  VideoPlayerEvents,
  VideoSourceObject,
} from 'expo-video';

const CLIP_SECONDS = 20;
/** A second of the clip passes in this time. */
const TICK_MS = 50;

/** A native player that does nothing by itself: the test settles its loads and sends its notifications. */
export class ManualPlayer {
  playing = false;
  playWhenReady = false;
  currentTime = 0;
  duration = 0;
  bufferedPosition = -1;
  videoTrack: { size: { width: number; height: number } } | null = null;
  availableAudioTracks: AudioTrack[] = [];
  availableSubtitleTracks: SubtitleTrack[] = [];
  audioTrack: AudioTrack | null = null;
  subtitleTrack: SubtitleTrack | null = null;
  readonly replacements: (PromiseWithResolvers<void> & { source: VideoSourceObject | null })[] = [];
  private readonly listeners = new Map<string, ((payload: unknown) => void)[]>();

  get native() {
    return this as unknown as VideoPlayer;
  }

  addListener(name: string, listener: (payload: unknown) => void) {
    this.listeners.set(name, [...(this.listeners.get(name) ?? []), listener]);
  }

  notify<Name extends keyof VideoPlayerEvents>(
    name: Name,
    payload?: Partial<Parameters<VideoPlayerEvents[Name]>[0]>,
  ) {
    for (const listener of this.listeners.get(name) ?? []) listener(payload);
  }

  replaceAsync(source: VideoSourceObject | null) {
    const replacement = { source, ...Promise.withResolvers<void>() };
    this.replacements.push(replacement);
    return replacement.promise;
  }

  play() {
    this.playWhenReady = true;
  }

  pause() {
    this.playWhenReady = false;
  }

  release() {
    this.listeners.clear();
  }
}

/** Takes whatever the server answers well for the test clip, and plays it fast. */
export class ClipPlayer extends ManualPlayer {
  private source: VideoSourceObject | null = null;
  private readonly ticker = setInterval(() => this.tick(), TICK_MS);

  override async replaceAsync(source: VideoSourceObject | null) {
    this.source = source;
    this.playing = false;
    this.currentTime = 0;
    this.duration = 0;
    if (source) void this.prepare(source);
    // An emptied player takes itself for having played to the end.
    else this.notify('playToEnd');
  }

  override release() {
    clearInterval(this.ticker);
    super.release();
  }

  private async prepare(source: VideoSourceObject) {
    this.notify('statusChange', { status: 'loading' });
    const { ok, status } = await fetch(source.uri ?? '', { method: 'HEAD' });
    if (this.source !== source) return;
    if (!ok)
      return this.notify('statusChange', { status: 'error', error: { message: `${status} ${source.uri}` } });
    this.duration = CLIP_SECONDS;
    this.videoTrack = { size: { width: 320, height: 180 } };
    this.notify('statusChange', { status: 'readyToPlay' });
  }

  private tick() {
    const wasPlaying = this.playing;
    this.playing = this.playWhenReady && this.currentTime < this.duration;
    if (this.playing !== wasPlaying) return this.notify('playingChange', { isPlaying: this.playing });
    if (this.playing) this.currentTime++;
    this.notify('timeUpdate', { currentTime: this.currentTime });
    if (this.playing && this.currentTime >= this.duration) this.notify('playToEnd');
  }
}
