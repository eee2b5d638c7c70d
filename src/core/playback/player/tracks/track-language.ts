/*
 * Works out the language and version of a track from what it declares and from words in its label
 * and technical text. Codes are normalized before they are compared, so "fra", "fre" and "fr_CA"
 * all count as "fr". The empty text stands for an undetermined language, which lets a caller fall
 * through with || to the next source.
 */
import type { MediaTrack } from '@/core/playback/player/engine';

/** In the order they are searched for. */
const AUDIO_MARKERS = ['VOSTFR', 'VFF', 'VFQ', 'MULTI', 'VF', 'VO'] as const;

export type AudioMarker = (typeof AUDIO_MARKERS)[number];

export type TrackTitle = { title: string; technical: string | null };

const LANGUAGE_ALIASES = new Map(
  Object.entries({
    fra: 'fr',
    fre: 'fr',
    eng: 'en',
    spa: 'es',
    deu: 'de',
    ger: 'de',
    ita: 'it',
    por: 'pt',
    nld: 'nl',
    dut: 'nl',
    ara: 'ar',
    jpn: 'ja',
    kor: 'ko',
    zho: 'zh',
    rus: 'ru',
    pol: 'pl',
    tur: 'tr',
  }),
);

const LAST_ORIGINAL_POSITION = 2;

/** The two-letter code where one is known, the empty text for an undetermined language. */
export function normalizeLanguage(text: string): string {
  const [code = ''] = text.trim().toLowerCase().split(/[-_]/);
  if (code === 'und' || code === 'undetermined') return '';
  return LANGUAGE_ALIASES.get(code) ?? code;
}

export function languageRank(language: string, preferred: readonly string[]): number {
  const code = normalizeLanguage(language);
  // An undetermined language has no rank, so an empty entry among the preferred ones can't match
  // it.
  return code ? preferred.findIndex((entry) => normalizeLanguage(entry) === code) : -1;
}

export function audioMarker(track: MediaTrack): AudioMarker | null {
  // Whole words only: "vff 5.1" yields VFF, while "VFX" yields nothing. "VF VOSTFR" yields VOSTFR,
  // which is searched for first.
  const words = describe(track)
    .toUpperCase()
    .split(/[^A-Z]+/);
  return AUDIO_MARKERS.find((marker) => words.includes(marker)) ?? null;
}

export function markerLanguage(marker: AudioMarker | null): 'fr' | null {
  return marker === 'VFF' || marker === 'VF' || marker === 'VFQ' ? 'fr' : null;
}

/** The empty text when neither its language nor its name tells it. */
export function spokenLanguage(track: MediaTrack): string {
  return normalizeLanguage(track.language) || (markerLanguage(audioMarker(track)) ?? '');
}

export function isForced(track: MediaTrack): boolean {
  // Any non-letter may come before the word, so "SRT_FORCED" matches and "enforced" does not.
  return /(?:^|[^a-z])forc(?:ed|é)/i.test(describe(track));
}

export function trackForLanguage(tracks: readonly MediaTrack[], language: string): string | null {
  // For an undetermined language this finds the first track that is undetermined too.
  const wanted = normalizeLanguage(language);
  return tracks.find((track) => normalizeLanguage(track.language) === wanted)?.id ?? null;
}

/** A stream's own audio language: its default track’s, else that of an early "original" track. */
export function playbackAudioLanguage(
  audio: readonly MediaTrack[],
  defaultAudioId: string | null,
): string | null {
  const byDefault = audio.find((track) => track.id === defaultAudioId);
  const original = audio.find(
    (track, place) =>
      positionOf(track, place) <= LAST_ORIGINAL_POSITION && /\boriginal\b/i.test(describe(track)),
  );
  // A default track without a known language falls through to the original one; markers such as VF
  // are not consulted here.
  return normalizeLanguage(byDefault?.language ?? '') || normalizeLanguage(original?.language ?? '') || null;
}

export function trackPresentation(track: MediaTrack): TrackTitle {
  const language = normalizeLanguage(track.language);
  const title = audioMarker(track) ?? (language.length === 2 ? language.toUpperCase() : 'Piste');
  // Drops a text that only repeats the title or the language: "eng" adds nothing to EN, while
  // "Français" stays beside FR.
  const details = [track.label, track.technical].filter(
    (text) => text && text.toUpperCase() !== title.toUpperCase() && normalizeLanguage(text) !== language,
  );
  return { title, technical: details.join(' · ') || null };
}

function describe({ label, technical }: MediaTrack): string {
  return `${label} ${technical ?? ''}`;
}

function positionOf(track: MediaTrack, place: number): number {
  // An id such as "a:3" carries its position; for other ids the place in the list counts.
  return Number(/:(\d+)$/.exec(track.id)?.[1] ?? place);
}
