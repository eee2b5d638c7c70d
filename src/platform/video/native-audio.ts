import type { AudioTrack, VideoPlayer } from 'expo-video';
import { type PlayerTrackList, trackWithId } from './media-tracks';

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
    if (positionSec > this.positionSec) this.note(this.inUse(this.usable())?.id, 'heard');
    this.positionSec = positionSec;
  }

  /** The player keeps silent, through its next sources too, until a track is chosen. */
  turnOff(): void {
    if (!this.isOff) this.player.audioTrack = null;
    this.isOff = true;
    this.choose(null);
  }

  /** Takes another track when the player failed on one. Otherwise, returns the code of the failure. */
  recover(message: string, hasPlayed: boolean): 'next-track' | 'undecodable' | 'unknown' {
    const isUnsupported = message.includes('AudioRenderer error,') && message.includes('format_supported=NO');
    if (!isUnsupported && !isBrokenDecoder(message)) {
      // Some panels refuse to open a stream again right after its sound was lost. As a last resort, it plays later.
      return this.lostSinceLoad.size > 0 && !hasPlayed ? 'undecodable' : 'unknown';
    }
    // Not read from the message: the id may itself hold a comma, as it does in HLS, which may also name another one.
    const named = this.player.availableAudioTracks.find(({ id }) => message.includes(`=Format(${id}, `));
    const lost = named ?? this.chosen;
    if (!lost?.id) return 'unknown';
    // Its decoder works, and only needs another start.
    const inUse = this.chosen ? lost : this.inUse(this.usable());
    if (!isUnsupported && this.findingOf(inUse?.id) === 'heard') return 'unknown';
    const isRepeated = this.lostSinceLoad.has(lost.id);
    this.lostSinceLoad.add(lost.id);
    this.note(lost.id, 'undecodable');
    const tracks = this.usable();
    const next = tracks.find(({ language }) => language === lost.language) ?? tracks[0];
    if (!next) {
      this.soundlessAddresses.add(this.address);
      return 'undecodable';
    }
    if (isRepeated) return 'unknown';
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

/** The phone names a decoder for Dolby or DTS, which doesn't work. */
function isBrokenDecoder(message: string): boolean {
  return /format_supported=YES Decoder (?:init )?failed/.test(message) && DOLBY_OR_DTS.test(message);
}
