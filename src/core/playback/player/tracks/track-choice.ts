import type { MediaTrack } from '@/core/playback/player/engine';
import { audioMarker, isForced, languageRank, markerLanguage, normalizeLanguage } from './track-language';

export type TrackPreferences = {
  preferredLanguages: readonly string[];
  audioVersionOrder: readonly string[];
  /** Switch on subtitles in a preferred language when the audio is in another one. */
  includeVostfr: boolean;
};

export const DEFAULT_TRACK_PREFERENCES: TrackPreferences = {
  preferredLanguages: ['fr'],
  audioVersionOrder: ['VFF', 'VF', 'VFQ', 'MULTI', 'VOSTFR', 'VO'],
  includeVostfr: true,
};

/** Null when no track is in a preferred language: the engine’s own choice stays. */
export function pickAudioTrack(audio: readonly MediaTrack[], preferences: TrackPreferences): string | null {
  const { preferredLanguages, audioVersionOrder } = preferences;
  let best: { id: string; score: number } | null = null;
  for (const track of audio) {
    const rank = audioRank(track, preferredLanguages);
    if (rank < 0) continue;
    const listedAt = audioVersionOrder.indexOf(audioMarker(track) ?? '');
    const score = 1000 - 100 * rank - (listedAt < 0 ? audioVersionOrder.length : listedAt);
    if (!best || score > best.score) best = { id: track.id, score };
  }
  return best?.id ?? null;
}

/**
 * Subtitles are only turned on automatically when the audio is known to be in none of the preferred
 * languages.
 */
export function pickSubtitleTrack(
  subtitles: readonly MediaTrack[],
  audioTrack: MediaTrack | null,
  { preferredLanguages, includeVostfr }: TrackPreferences,
): string | null {
  if (!includeVostfr || !audioTrack || !isInAnother(audioTrack, preferredLanguages)) return null;

  for (const language of preferredLanguages.map(normalizeLanguage).filter(Boolean)) {
    const match = subtitles.find((track) => subtitleLanguage(track) === language);
    if (match) return match.id;
  }
  return null;
}

/**
 * Forced subtitles hold little more than the signs in the picture. They suit a sound in their own language; for
 * any other, they come after the complete ones.
 */
export function forcedLast(subtitles: readonly MediaTrack[], audioTrack: MediaTrack | null): MediaTrack[] {
  const comesLast = (track: MediaTrack) => {
    const language = subtitleLanguage(track);
    return isForced(track) && language !== '' && audioTrack !== null && isInAnother(audioTrack, [language]);
  };
  return [...subtitles.filter((track) => !comesLast(track)), ...subtitles.filter(comesLast)];
}

/** False as well when nothing tells the language of the audio. */
function isInAnother(audioTrack: MediaTrack, languages: readonly string[]): boolean {
  const isKnown = normalizeLanguage(audioTrack.language) !== '' || audioMarker(audioTrack) !== null;
  return isKnown && audioRank(audioTrack, languages) < 0;
}

function audioRank(track: MediaTrack, preferred: readonly string[]): number {
  const declared = languageRank(track.language, preferred);
  return declared >= 0 ? declared : languageRank(markerLanguage(audioMarker(track)) ?? '', preferred);
}

function subtitleLanguage(track: MediaTrack): string {
  return normalizeLanguage(track.language) || (audioMarker(track) === 'VOSTFR' ? 'fr' : '');
}
