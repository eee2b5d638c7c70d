/*
 * Lists the element's sounds and subtitles as engine tracks, and switches between them by id. An
 * id is a place in the list, which is read afresh at each call, so listing and selecting must go
 * through the same two functions at the end. An id holds only while that list keeps its order.
 */
import type { EngineTracks } from '@/core/playback';
import { toEngineTracks, trackWithId } from './media-tracks';

type AudioTrack = { language: string; label: string; enabled: boolean };

/** Chromium lists audio tracks only when started with the feature "AudioVideoTracks". */
type VideoElement = HTMLVideoElement & { audioTracks?: ArrayLike<AudioTrack> };

export function htmlTracks(video: VideoElement): EngineTracks {
  const audio = audioTracksOf(video);
  const subtitles = subtitlesOf(video);
  return toEngineTracks(
    { tracks: audio, current: audio.find((track) => track.enabled) },
    { tracks: subtitles, current: subtitles.find((track) => track.mode === 'showing') },
  );
}

export function selectHtmlAudio(video: VideoElement, id: string): void {
  const tracks = audioTracksOf(video);
  const chosen = trackWithId(id, 'a', tracks);
  if (chosen) for (const track of tracks) track.enabled = track === chosen;
}

export function selectHtmlSubtitle(video: VideoElement, id: string | null): void {
  const tracks = subtitlesOf(video);
  // Null matches no track, so the loop disables them all. An id that fits none gives undefined
  // instead, and leaves the modes as they are.
  const chosen = id === null ? null : trackWithId(id, 's', tracks);
  if (chosen !== undefined)
    for (const track of tracks) track.mode = track === chosen ? 'showing' : 'disabled';
}

function audioTracksOf(video: VideoElement): AudioTrack[] {
  return Array.from(video.audioTracks ?? []);
}

function subtitlesOf(video: VideoElement): TextTrack[] {
  return Array.from(video.textTracks).filter(({ kind }) => kind === 'subtitles' || kind === 'captions');
}
