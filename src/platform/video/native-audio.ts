import type { AudioTrack, VideoPlayer } from 'expo-video';
import { type PlayerTrackList, trackWithId } from './media-tracks';

const UNDECODABLE = /AudioRenderer error,.*format_supported=NO/;

/**
 * The sounds of the native player's source. The player obeys when it is asked for one that the phone can't
 * decode, and fails: from then on, that track is left out for its address.
 */
export class NativeAudio {
  private readonly undecodable = new Map<string, Set<string>>();
  private address = '';
  private chosen: AudioTrack | null = null;
  private isOff = false;

  constructor(private readonly player: VideoPlayer) {}

  beforeLoad(address: string): void {
    this.address = address;
    this.chosen = null;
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
    if (track && this.isOff) this.use(track);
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
    // Not read from the message: the id may itself hold a comma, as it does in HLS.
    const lost = this.player.availableAudioTracks.find(({ id }) => message.includes(`=Format(${id}, `));
    if (!lost?.id) return null;
    const { id } = lost;
    const known = this.undecodable.get(this.address) ?? new Set();
    const isRepeated = known.has(id) && this.chosen !== null;
    this.undecodable.set(this.address, known.add(id));
    const tracks = this.usable();
    const next = tracks.find(({ language }) => language === lost.language) ?? tracks[0];
    if (!next) return 'none-left';
    if (isRepeated) return null;
    this.use(next);
    return 'next-track';
  }

  private use(track: AudioTrack): void {
    this.player.audioTrack = track;
    this.chosen = track;
    this.isOff = false;
  }

  private usable(): AudioTrack[] {
    const left = this.undecodable.get(this.address);
    return this.player.availableAudioTracks.filter(({ id }) => !id || !left?.has(id));
  }

  /**
   * The player's `audioTrack` is not the track being heard but the last one that was set, even for an earlier
   * source: null until then, and afterwards a choice that may or may not apply to this one.
   */
  private inUse(tracks: readonly AudioTrack[]): AudioTrack | undefined {
    if (this.chosen) return this.chosen;
    if (tracks.length === 1) return tracks[0];
    return this.player.audioTrack ? undefined : tracks.find((track) => track.isDefault);
  }
}
