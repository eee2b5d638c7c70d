import type { AudioTrack, VideoPlayer } from 'expo-video';
import { type PlayerTrackList, trackWithId } from './media-tracks';

const BROKEN_DECODER = /format_supported=YES Decoder (?:init )?failed/;
const DOLBY_OR_DTS = /, audio\/(?:e?ac3|ac4|true-hd|vnd\.dts)/;

type Finding = 'heard' | 'undecodable';

/**
 * The sounds of the native player's source. By itself, the player passes over one that the phone can't decode,
 * without a word. It obeys when it is asked for one, and fails: from then on, that track is left out for its address.
 */
export class NativeAudio {
  private readonly findingsAt = new Map<string, Map<string, Finding>>();
  private readonly soundlessAddresses = new Set<string>();
  private readonly lostSinceLoad = new Set<string>();
  private address = '';
  private chosen: AudioTrack | null = null;
  private isOff = false;
  private positionSec = Number.POSITIVE_INFINITY;

  constructor(private readonly player: VideoPlayer) {}

  beforeLoad(address: string, isLastResort = false): void {
    this.address = address;
    this.lostSinceLoad.clear();
    this.choose(null);
    // Once the tracks are known, it is too late: the player has already taken one, and fails.
    if (isLastResort && this.isSoundless) this.turnOff();
  }

  /** Whether the source is known to have no sound that can be decoded. */
  get isSoundless(): boolean {
    return this.soundlessAddresses.has(this.address);
  }

  list(): PlayerTrackList {
    const tracks = this.usable();
    return { tracks, current: this.inUse(tracks) };
  }

  get isPartial(): boolean {
    return this.usable().length < this.player.availableAudioTracks.length;
  }

  select(id: string): void {
    const track = trackWithId(id, 'a', this.usable());
    if (track) this.use(track);
  }

  /** Once the tracks are known: false when they are all known to be undecodable. */
  start(): boolean {
    const tracks = this.usable();
    const track =
      tracks.find(({ id }) => this.findingOf(id) === 'heard') ??
      tracks.find(({ isDefault }) => isDefault) ??
      tracks[0];
    const isLeftToPlayer = this.chosen === null && (tracks.length === 1 || this.isPartial);
    if (track && (this.isOff || isLeftToPlayer)) this.use(track);
    return track !== undefined || this.player.availableAudioTracks.length === 0;
  }

  /** To be told the position while the source plays. It stands still until the sound is decoded. */
  onTime(positionSec: number): void {
    if (positionSec > this.positionSec) {
      const tracks = this.usable();
      this.note(this.inUse(tracks)?.id, 'heard');
      // A channel's sound may change from one programme to the next.
      if (tracks.length > 0) this.soundlessAddresses.delete(this.address);
    }
    this.positionSec = positionSec;
  }

  /** The player keeps silent, through its next sources too, until a track is chosen. */
  turnOff(): void {
    if (!this.isOff) this.player.audioTrack = null;
    this.isOff = true;
    this.choose(null);
  }

  /** Takes another track when the player failed on one. Otherwise, returns the code of the failure. */
  recover(
    message: string,
    hasPlayed: boolean,
  ): 'next-track' | 'undecodable' | 'reopening-refused' | 'unknown' {
    const fault = decoderFaultIn(message);
    if (!fault) return this.isRefusedAfterLoss(hasPlayed) ? 'reopening-refused' : 'unknown';
    const lost = this.trackNamedIn(message) ?? this.chosen;
    if (!lost?.id || (fault === 'broken' && this.wasHeard(lost))) return 'unknown';
    return this.replace(lost, lost.id);
  }

  /** Some panels refuse to open a stream again right after its sound was lost. It plays later. */
  private isRefusedAfterLoss(hasPlayed: boolean): boolean {
    return this.lostSinceLoad.size > 0 && !hasPlayed;
  }

  /** The id isn't read from the message: it may hold a comma, as it does in HLS, which may also name another one. */
  private trackNamedIn(message: string): AudioTrack | undefined {
    return this.player.availableAudioTracks.find(({ id }) => message.includes(`=Format(${id}, `));
  }

  /** A decoder that has worked only needs another start. Where the player chose the track, the error may misname it. */
  private wasHeard(lost: AudioTrack): boolean {
    const track = this.chosen ? lost : this.inUse(this.usable());
    return this.findingOf(track?.id) === 'heard';
  }

  private replace(lost: AudioTrack, id: string): 'next-track' | 'undecodable' | 'unknown' {
    const isTakenAgain = this.lostSinceLoad.has(id);
    this.lostSinceLoad.add(id);
    this.note(id, 'undecodable');
    const tracks = this.usable();
    const next = tracks.find(({ language }) => language === lost.language) ?? tracks[0];
    if (!next) {
      this.soundlessAddresses.add(this.address);
      return 'undecodable';
    }
    if (isTakenAgain) return 'unknown';
    this.use(next);
    return 'next-track';
  }

  private use(track: AudioTrack): void {
    this.player.audioTrack = track;
    this.isOff = false;
    this.choose(track);
  }

  private choose(track: AudioTrack | null): void {
    this.chosen = track;
    this.positionSec = Number.POSITIVE_INFINITY;
  }

  private usable(): AudioTrack[] {
    return this.player.availableAudioTracks.filter(({ id }) => this.findingOf(id) !== 'undecodable');
  }

  private findingOf(id = ''): Finding | undefined {
    return this.findingsAt.get(this.address)?.get(id);
  }

  private note(id = '', finding: Finding): void {
    const findings = this.findingsAt.get(this.address) ?? new Map<string, Finding>();
    this.findingsAt.set(this.address, findings.set(id, finding));
  }

  /**
   * The player's `audioTrack` doesn't tell: it is the last one that was set, even for an earlier source, and may or
   * may not apply to this one.
   */
  private inUse(tracks: readonly AudioTrack[]): AudioTrack | undefined {
    return this.chosen ?? (tracks.length === 1 ? tracks[0] : tracks.find(({ isDefault }) => isDefault));
  }
}

/** "missing" where the phone has no decoder for the sound, "broken" where it names one for Dolby or DTS that fails. */
function decoderFaultIn(message: string): 'missing' | 'broken' | null {
  if (message.includes('AudioRenderer error,') && message.includes('format_supported=NO')) return 'missing';
  return BROKEN_DECODER.test(message) && DOLBY_OR_DTS.test(message) ? 'broken' : null;
}
