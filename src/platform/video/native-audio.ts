import type { AudioTrack, VideoPlayer } from 'expo-video';
import { type PlayerTrackList, trackWithId } from './media-tracks';

const UNDECODABLE = /AudioRenderer error,.*format_supported=NO/;

/**
 * The sounds of the native player's source. By itself, the player passes over one that the phone can't decode,
 * without a word. It obeys when it is asked for one, and fails: from then on, that track is left out for its address.
 */
export class NativeAudio {
  private readonly undecodable = new Map<string, Set<string>>();
  private readonly soundlessAddresses = new Set<string>();
  private readonly lostSinceLoad = new Set<string>();
  private address = '';
  private chosen: AudioTrack | null = null;
  private isOff = false;

  constructor(private readonly player: VideoPlayer) {}

  beforeLoad(address: string, isLastResort = false): void {
    this.address = address;
    this.lostSinceLoad.clear();
    this.chosen = null;
    // Once the tracks are known, it is too late: the player has already taken one, and fails.
    if (isLastResort && this.soundlessAddresses.has(address)) this.turnOff();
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
    const track = tracks.find(({ isDefault }) => isDefault) ?? tracks[0];
    const isLone = this.chosen === null && tracks.length === 1;
    if (track && (this.isOff || isLone)) this.use(track);
    return track !== undefined || this.player.availableAudioTracks.length === 0;
  }

  /** The player keeps silent, through its next sources too, until a track is chosen. */
  turnOff(): void {
    if (!this.isOff) this.player.audioTrack = null;
    this.isOff = true;
    this.chosen = null;
  }

  /** Takes another track when the player failed on one; null when it failed for another reason. */
  recover(message: string): 'next-track' | 'none-left' | null {
    if (this.isOff || !UNDECODABLE.test(message)) return null;
    // Not read from the message: the id may itself hold a comma, as it does in HLS, which may also name another one.
    const named = this.player.availableAudioTracks.find(({ id }) => message.includes(`=Format(${id}, `));
    const lost = named ?? this.chosen;
    if (!lost?.id) return null;
    const isRepeated = this.lostSinceLoad.has(lost.id);
    this.lostSinceLoad.add(lost.id);
    this.undecodable.set(this.address, (this.undecodable.get(this.address) ?? new Set()).add(lost.id));
    const tracks = this.usable();
    const next = tracks.find(({ language }) => language === lost.language) ?? tracks[0];
    if (!next) {
      this.soundlessAddresses.add(this.address);
      return 'none-left';
    }
    if (isRepeated) return null;
    this.use(next);
    return 'next-track';
  }

  private use(track: AudioTrack): void {
    this.player.audioTrack = track;
    this.isOff = false;
    this.chosen = track;
  }

  private usable(): AudioTrack[] {
    const left = this.undecodable.get(this.address);
    return this.player.availableAudioTracks.filter(({ id }) => !id || !left?.has(id));
  }

  /**
   * The player's `audioTrack` doesn't tell: it is the last one that was set, even for an earlier source, and may or
   * may not apply to this one.
   */
  private inUse(tracks: readonly AudioTrack[]): AudioTrack | undefined {
    return this.chosen ?? (tracks.length === 1 ? tracks[0] : tracks.find(({ isDefault }) => isDefault));
  }
}
