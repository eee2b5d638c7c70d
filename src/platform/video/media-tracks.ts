/*
 * Converts a player's track lists into the engine's, and finds a track again from its id. An id is
 * a prefix and an index, such as "a:1" for the second sound, so whoever looks one up must pass the
 * list in the order it was converted in.
 */
import type { EngineTracks, MediaTrack } from '@/core/playback';

type PlayerTrack = {
  id?: string;
  language?: string | null;
  label?: string | null;
  name?: string | null;
};
export type PlayerTrackList = { tracks: readonly PlayerTrack[]; current: PlayerTrack | null | undefined };

type Prefix = 'a' | 's';

/** The native player's own label for a sound without a language. */
const NO_LABEL = 'Unknown';

export function toEngineTracks(audio: PlayerTrackList, subtitles: PlayerTrackList): EngineTracks {
  return {
    audio: audio.tracks.map((track, index) => toMediaTrack(`a:${index}`, track)),
    subtitles: subtitles.tracks.map((track, index) => toMediaTrack(`s:${index}`, track)),
    selectedAudioId: selectedId('a', audio),
    selectedSubtitleId: selectedId('s', subtitles),
  };
}

/**
 * Undefined when the index is past the end or the prefix is of the other kind.
 */
export function trackWithId<Track>(id: string, prefix: Prefix, tracks: readonly Track[]): Track | undefined {
  return tracks.find((_, index) => id === `${prefix}:${index}`);
}

function toMediaTrack(id: string, { language, label, name }: PlayerTrack): MediaTrack {
  // A label "Unknown" with no name and the language "fr" shows "fr". A name that loses to a real
  // label is kept as the technical detail.
  const shown = (label !== NO_LABEL && label) || name || language || 'Piste';
  return { id, language: language || 'und', label: shown, technical: name && name !== shown ? name : null };
}

/**
 * The same object or id is sought through the whole list before language and label, where the
 * first of two alike wins.
 */
function selectedId(prefix: Prefix, { tracks, current }: PlayerTrackList): string | null {
  if (!current) return null;
  // The native player returns a new object at every call, and labels two French dubbings alike.
  const match =
    tracks.find((track) => track === current || (current.id && track.id === current.id)) ??
    tracks.find(({ language, label }) => language === current.language && label === current.label);
  return match ? `${prefix}:${tracks.indexOf(match)}` : null;
}
