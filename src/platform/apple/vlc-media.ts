/*
 * Translates VLC's tracks and figures into the engine's records. A track id becomes a string with
 * a prefix for its kind, and `nativeIdOf` takes it back to VLC's number, so both must keep to the
 * same format.
 */
import { cleanStats, type EngineStats, type EngineTracks, type MediaTrack } from '@/core/playback';
import { languageCodeOf } from '@/core/sources';
import type { VlcFigures, VlcTrack, VlcTrackLists } from './vlc-native';

/**
 * One byte is 8 bits, and one bit per microsecond is 1000 kbps: a rate of 0.5 gives 4000 kbps.
 */
const VLC_BYTES_PER_MICROSECOND_TO_KBPS = 8000;

type Prefix = 'a' | 's';

export function toEngineTracks(lists: VlcTrackLists): EngineTracks {
  const audio = vlcTracks('a', lists.audio);
  const subtitles = vlcTracks('s', lists.subtitles);
  return {
    audio,
    subtitles,
    selectedAudioId: vlcSelectedId('a', lists.selectedAudioId, audio),
    selectedSubtitleId: vlcSelectedId('s', lists.selectedSubtitleId, subtitles),
  };
}

/** VLC names a track like "Track 1 - [Français]". */
function vlcTracks(prefix: Prefix, tracks: readonly VlcTrack[]): MediaTrack[] {
  // "Off" is dropped before the numbering, so the first real track is number 1. Without a name in
  // brackets, or with a blank one, it is called "Piste 1".
  return tracks
    .filter(({ id }) => id >= 0)
    .map(({ id, name, language }, index) => ({
      id: `${prefix}:${id}`,
      language: languageCodeOf(language ?? '') ?? 'und',
      label: /\[([^\]]*)\]/.exec(name ?? '')?.[1]?.trim() || `Piste ${index + 1}`,
      technical: null,
    }));
}

function vlcSelectedId(prefix: Prefix, id: number, tracks: readonly MediaTrack[]): string | null {
  // An id that isn't among the listed tracks, such as the negative one for "off", gives null.
  return tracks.find((track) => track.id === `${prefix}:${id}`)?.id ?? null;
}

export function nativeIdOf(trackId: string): number | null {
  const digits = /:(\d+)$/.exec(trackId)?.[1];
  // Tests the string, not the number, so "a:0" still gives 0.
  return digits ? Number(digits) : null;
}

export function vlcStats({
  videoWidth,
  videoHeight,
  demuxBitrate,
  lostPictures,
}: VlcFigures): EngineStats | null {
  return cleanStats({
    videoWidth,
    videoHeight,
    bitrateKbps: demuxBitrate && demuxBitrate * VLC_BYTES_PER_MICROSECOND_TO_KBPS,
    droppedFrames: lostPictures,
  });
}
