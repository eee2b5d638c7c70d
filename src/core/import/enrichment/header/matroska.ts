/*
 * Finds the audio and subtitle tracks in the opening bytes of a Matroska file. Parsing goes down
 * one level at a time, from header to segment to track list to track entry, and passes along
 * elements whose start and end are offsets into the same bytes. Input that stops early or is
 * damaged gives the tracks read so far, and `complete` tells the caller whether a longer read
 * could add to them.
 */
import { languageCodeOf } from '@/core/sources';
import { type Element, elementsBetween, readElement, readText, readUnsigned } from './ebml';

const EBML = 0x1a45dfa3;
const SEGMENT = 0x18538067;
const TRACKS = 0x1654ae6b;
const TRACK_ENTRY = 0xae;
const TRACK_NUMBER = 0xd7;
const TRACK_TYPE = 0x83;
const FLAG_DEFAULT = 0x88;
const FLAG_FORCED = 0x55aa;
const CODEC_ID = 0x86;
const NAME = 0x536e;
const LANGUAGE = 0x22b59c;
const LANGUAGE_BCP47 = 0x22b59d;

const AUDIO_TYPE = 2;
const SUBTITLE_TYPE = 17;
/** The format's default for a track without a language element. */
const DEFAULT_LANGUAGE = 'eng';

export type ContainerTrack = {
  /**
   * 0 when the entry has no number element.
   */
  number: number;
  codecId: string;
  /** A two-letter code. */
  language: string | null;
  name: string | null;
  isDefault: boolean;
  isForced: boolean;
};

export type MatroskaTracks = {
  audio: ContainerTrack[];
  subtitles: ContainerTrack[];
  /** False when more of the file could change the result. */
  complete: boolean;
};

/** Reads the first bytes of a file, which may end anywhere. null when it is not a Matroska file. */
export function parseMatroskaTracks(bytes: Uint8Array): MatroskaTracks | null {
  const header = readElement(bytes, 0, bytes.length);
  // Without a finite end there is no telling where the segment starts.
  if (header?.id !== EBML || !Number.isFinite(header.end)) return null;

  for (const element of elementsBetween(bytes, header.end, bytes.length)) {
    if (element.id === SEGMENT) return readSegment(bytes, element);
  }
  // No segment within these bytes, though a longer read may still reach one.
  return noTracks(false);
}

function readSegment(bytes: Uint8Array, segment: Element): MatroskaTracks {
  let reached = segment.start;
  for (const child of elementsBetween(bytes, segment.start, Math.min(segment.end, bytes.length))) {
    if (child.id === TRACKS) return readTracks(bytes, child);
    reached = child.end;
  }
  // The lack of a track list is final only if the whole segment is here and the walk got to its
  // end. Damage stops the walk early, and a child of unknown size has an infinite end, which would
  // pass the second test but fails the third.
  return noTracks(segment.end <= bytes.length && reached >= segment.end && Number.isFinite(reached));
}

function readTracks(bytes: Uint8Array, list: Element): MatroskaTracks {
  const tracks = noTracks(false);
  let reached = list.start;
  for (const child of wholeChildren(bytes, list)) {
    // Set before the id is checked, so that children other than track entries count as progress
    // too.
    reached = child.end;
    if (child.id !== TRACK_ENTRY) continue;
    const { type, track } = readTrackEntry(bytes, child);
    if (type === AUDIO_TYPE) tracks.audio.push(track);
    if (type === SUBTITLE_TYPE) tracks.subtitles.push(track);
  }
  // A cut or damaged list leaves `reached` short of its end. An empty list is complete at once.
  return { ...tracks, complete: reached === list.end };
}

function readTrackEntry(bytes: Uint8Array, entry: Element): { type: number | null; track: ContainerTrack } {
  // When an element occurs twice, the last one wins.
  const fields = new Map<number, Element>();
  for (const child of wholeChildren(bytes, entry)) fields.set(child.id, child);
  const field = <T>(id: number, read: (bytes: Uint8Array, element: Element) => T): T | null => {
    const element = fields.get(id);
    return element ? read(bytes, element) : null;
  };
  // Absent flags read as null and take opposite defaults: `null !== 0` makes the track a default
  // one, while `Boolean(null)` leaves it unforced.
  return {
    type: field(TRACK_TYPE, readUnsigned),
    track: {
      number: field(TRACK_NUMBER, readUnsigned) ?? 0,
      codecId: field(CODEC_ID, readText) ?? '',
      language: languageCodeOf(
        field(LANGUAGE_BCP47, readText) ?? field(LANGUAGE, readText) ?? DEFAULT_LANGUAGE,
      ),
      name: field(NAME, readText),
      isDefault: field(FLAG_DEFAULT, readUnsigned) !== 0,
      isForced: Boolean(field(FLAG_FORCED, readUnsigned)),
    },
  };
}

/** Up to the first child that runs past its parent or past the bytes read so far. */
function* wholeChildren(bytes: Uint8Array, parent: Element): Generator<Element> {
  const limit = Math.min(parent.end, bytes.length);
  for (const child of elementsBetween(bytes, parent.start, limit)) {
    if (child.end <= limit) yield child;
  }
}

/**
 * Builds new arrays on each call, because `readTracks` pushes into them.
 */
function noTracks(complete: boolean): MatroskaTracks {
  return { audio: [], subtitles: [], complete };
}
