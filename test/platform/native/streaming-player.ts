import type { AudioTrack, SubtitleTrack, VideoSourceObject } from 'expo-video';
import type { Timers } from '@/core/base';
import { ManualPlayer } from './video-player';

export const START_MS = 200;

type Stream = { sounds?: AudioTrack[]; subtitles?: SubtitleTrack[]; hasPicture?: boolean };

/** A native player whose streams play a moment after they were opened. */
export class StreamingPlayer extends ManualPlayer {
  isOnline = true;
  /** By the last part of their address. */
  streams: Record<string, Stream> = {};
  /** How long the panel refuses a stream after the one before. */
  refusalMs = 0;
  /** How long a stream whose tracks are known still has to load before it plays. */
  bufferingMs = 0;
  private isRefusing = false;

  constructor(private readonly timers: Timers) {
    super();
    timers.every(1000, () => {
      if (this.playing) this.currentTime++;
      this.notify('timeUpdate', { currentTime: this.currentTime });
    });
  }

  override replaceAsync(source: VideoSourceObject | null) {
    if (this.availableVideoTracks.length > 0) this.refuseForNow();
    const isRefused = this.isRefusing;
    const replaced = super.replaceAsync(source);
    this.replacements.at(-1)?.resolve();
    if (source) this.timers.after(START_MS, () => this.answer(source, isRefused));
    return replaced;
  }

  private refuseForNow() {
    this.isRefusing = this.refusalMs > 0;
    this.timers.after(this.refusalMs, () => {
      this.isRefusing = false;
    });
  }

  private answer(source: VideoSourceObject, isRefused: boolean) {
    if (this.source !== source || !this.isOnline) return;
    if (isRefused) return this.fail('403');
    const stream = this.streams[source.uri?.split('/').at(-1) ?? ''] ?? {};
    const { sounds = [], subtitles = [], hasPicture = true } = stream;
    this.availableAudioTracks = sounds;
    this.availableSubtitleTracks = subtitles;
    this.availableVideoTracks = [{ isSupported: hasPicture }];
    this.videoTrack = hasPicture ? { size: { width: 320, height: 180 } } : null;
    if (this.bufferingMs === 0) return this.getReady();
    this.readTracks();
    this.timers.after(this.bufferingMs, () => {
      if (this.source === source) this.getReady();
    });
  }
}
