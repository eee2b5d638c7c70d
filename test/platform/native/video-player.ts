import type {
  AudioTrack,
  SubtitleTrack,
  VideoPlayer,
  VideoPlayerEvents,
  VideoPlayerStatus,
  VideoSourceObject,
} from 'expo-video';
import { MainThread, ReportedLevel } from './main-thread';
import { PlaybackService } from './playback-service';

const CLIP_SECONDS = 20;
/** A second of the clip passes in this time. */
const TICK_MS = 50;

/** A native player that does nothing by itself: the test settles its loads and says how its streams fare. */
export class ManualPlayer {
  playing = false;
  duration = 0;
  isLive = false;
  bufferedPosition = -1;
  videoTrack: { size: { width: number; height: number } } | null = null;
  availableVideoTracks: { isSupported: boolean }[] = [];
  availableAudioTracks: AudioTrack[] = [];
  availableSubtitleTracks: SubtitleTrack[] = [];
  /** The sounds that the phone can't decode: left out by the player itself, but not when it is told to take one. */
  undecodableIds: string[] = [];
  /** The sounds that the phone names a decoder for, which then fails. The player takes them like any other. */
  brokenIds: string[] = [];
  /** HLS may name a sound otherwise in an error than among the tracks. */
  namesSoundsInErrors = true;
  subtitleTrack: SubtitleTrack | null = null;
  keepScreenOnWhilePlaying = true;
  readonly mainThread = new MainThread();
  readonly service = new PlaybackService();
  readonly replacements: (PromiseWithResolvers<void> & { source: VideoSourceObject | null })[] = [];
  source: VideoSourceObject | null = null;
  private readonly level = new ReportedLevel(this.mainThread);
  private readonly rate = new ReportedLevel(this.mainThread);
  private position = 0;
  private status: VideoPlayerStatus = 'idle';
  private isToPlay = false;
  private showsCard = false;
  private asksForScreen = true;
  private orderedSound: AudioTrack | null = null;
  private isSoundOff = false;
  private hasTracks = false;
  private readonly listeners = new Map<string, ((payload: unknown) => void)[]>();

  get native() {
    return this as unknown as VideoPlayer;
  }

  get playWhenReady() {
    return this.isToPlay;
  }

  get keepsScreenOn() {
    return this.keepScreenOnWhilePlaying && this.asksForScreen;
  }

  /** Answered by the main thread, once it has done what was ordered before. */
  get currentTime() {
    this.mainThread.catchUp();
    return this.position;
  }

  set currentTime(seconds) {
    this.position = seconds;
  }

  get volume() {
    return this.level.get();
  }

  set volume(level) {
    this.level.set(level);
  }

  get playbackRate() {
    return this.rate.get();
  }

  set playbackRate(rate) {
    this.rate.set(rate);
  }

  get showNowPlayingNotification() {
    return this.showsCard;
  }

  set showNowPlayingNotification(showsCard) {
    this.showsCard = showsCard;
    this.updateService();
  }

  get audioTrack() {
    return this.orderedSound;
  }

  /** Holds for the next sources too; null silences them all. */
  set audioTrack(track) {
    this.orderedSound = track;
    this.isSoundOff = track === null;
    queueMicrotask(() => {
      if (this.status === 'readyToPlay') this.getReady();
      else if (this.status === 'loading' && this.hasTracks) this.readTracks();
    });
  }

  /** The id of the sound that plays. */
  get heard() {
    return this.playing ? this.soundInUse : null;
  }

  private get soundInUse() {
    if (this.isSoundOff) return null;
    const ordered = this.availableAudioTracks.find(({ id }) => id === this.orderedSound?.id);
    const decodable = this.availableAudioTracks.find(({ id }) => !this.undecodableIds.includes(id ?? ''));
    return (ordered ?? decodable)?.id ?? null;
  }

  private get undecodableInUse() {
    return this.undecodableIds.find((id) => id === this.soundInUse);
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
    const { promise, resolve, reject } = Promise.withResolvers<void>();
    const take = () => {
      this.take(source);
      resolve();
    };
    this.replacements.push({ source, promise, resolve: take, reject });
    return promise;
  }

  play() {
    this.setPlayWhenReady(true);
  }

  pause() {
    this.setPlayWhenReady(false);
  }

  release() {
    this.listeners.clear();
  }

  // What the stream does.

  /** False when it fails on the sound that it was told to take. */
  readTracks() {
    // The player doesn't wait for whoever is told about its tracks.
    const heldOver = this.undecodableInUse;
    if (!this.hasTracks && this.availableAudioTracks.length > 0) this.notify('availableAudioTracksChange');
    this.hasTracks = true;
    const lost = heldOver ?? this.undecodableInUse;
    if (lost) this.failToDecode(lost, 'NO_UNSUPPORTED_TYPE null');
    return !lost;
  }

  getReady() {
    if (!this.readTracks()) return;
    this.setStatus('readyToPlay');
    this.setPlaying(this.isToPlay);
    const taken = this.soundInUse;
    if (taken && this.brokenIds.includes(taken)) {
      this.failToDecode(taken, 'YES Decoder failed: c2.dolby.eac3.decoder');
    }
  }

  failToDecode(id: string, reason: string) {
    const named = this.namesSoundsInErrors ? id : '1/257';
    const type = id === 'aac' ? 'mp4a-latm' : 'eac3';
    const format = `Format(${named}, null, null, audio/${type}, null, -1, fr, [-1, -1, -1.0, null], [6, 48000])`;
    const details = `index=1, format=${format}, format_supported=${reason}`;
    this.fail(`A playback exception has occurred: MediaCodecAudioRenderer error, ${details}`);
  }

  runDry() {
    this.setStatus('loading');
    this.setPlaying(false);
  }

  end() {
    this.notify('playToEnd');
    this.setStatus('idle');
    this.setPlaying(false);
  }

  fail(message: string) {
    this.setStatus('error', message);
    this.setPlaying(false);
  }

  /** What is paused stays so, and what isn't plays as soon as it can, from its start. */
  take(source: VideoSourceObject | null) {
    this.source = source;
    this.currentTime = 0;
    this.duration = 0;
    this.hasTracks = false;
    this.availableAudioTracks = [];
    this.availableVideoTracks = [];
    this.availableSubtitleTracks = [];
    this.subtitleTrack = null;
    if (source) this.runDry();
    // An emptied player takes itself for having played to the end.
    else this.end();
    this.updateService();
  }

  private setPlayWhenReady(isToPlay: boolean) {
    this.isToPlay = isToPlay;
    this.updateService();
    if (this.status === 'readyToPlay') this.setPlaying(isToPlay);
  }

  private setStatus(status: VideoPlayerStatus, message?: string) {
    if (status === 'idle' || (status !== 'error' && this.isToPlay)) this.asksForScreen = true;
    if (status === this.status) return;
    this.status = status;
    this.notify('statusChange', { status, ...(message && { error: { message } }) });
  }

  private setPlaying(playing: boolean) {
    if (playing === this.playing) return;
    this.playing = playing;
    this.asksForScreen = playing;
    this.notify('playingChange', { isPlaying: playing });
  }

  private updateService() {
    const title = this.source && (this.source.metadata?.title ?? '');
    this.service.update({ isShown: this.showsCard, playWhenReady: this.isToPlay, title });
  }
}

/** Takes whatever the server answers well for the test clip, and plays it fast. */
export class ClipPlayer extends ManualPlayer {
  private readonly ticker = setInterval(() => this.tick(), TICK_MS);

  override async replaceAsync(source: VideoSourceObject | null) {
    this.take(source);
    if (source) void this.prepare(source);
  }

  override release() {
    clearInterval(this.ticker);
    super.release();
  }

  private async prepare(source: VideoSourceObject) {
    const { ok, status } = await fetch(source.uri ?? '', { method: 'HEAD' });
    if (this.source !== source) return;
    if (!ok) return this.fail(`${status} ${source.uri}`);
    this.duration = CLIP_SECONDS;
    this.videoTrack = { size: { width: 320, height: 180 } };
    this.getReady();
  }

  private tick() {
    // Also once a clip that has ended was moved back.
    if (this.currentTime < this.duration) this.getReady();
    if (this.playing) this.currentTime++;
    this.notify('timeUpdate', { currentTime: this.currentTime });
    if (this.playing && this.currentTime >= this.duration) this.end();
  }
}
