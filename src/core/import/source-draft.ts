import type { PlaylistReader } from '@/core/sources';
import type { SourceType } from '@/core/store';

/** Where a source comes from, as the user typed or picked it. */
export type OriginInput =
  | { type: 'm3u-url'; url: string }
  | { type: 'm3u-file'; fileName: string; read: PlaylistReader }
  | { type: 'xtream'; server: string; username: string; password: string };

export type SourceDraft = OriginInput & {
  name?: string;
  epgUrl?: string;
  /** The source an earlier attempt stored (see `storedSourceIdOf`): it is taken over, not left behind. */
  retryOf?: string;
};

export type SourceEdit = {
  /** Blank keeps the stored name. */
  name: string;
  /** A panel's empty password keeps the stored one. */
  origin: OriginInput | { type: 'unchanged' };
  /** Absent keeps the stored guide address, blank removes it. */
  epgUrl?: string;
};

/** What the edit form starts from: never the password or the playlist link. */
export type EditableSource = {
  id: string;
  name: string;
  type: SourceType;
  server: string | null;
  username: string | null;
  fileName: string | null;
  /** Its secret stayed on another phone: an edit has to name the whole account. */
  isLocked?: true;
};

export function readerOf(input: SourceEdit['origin']): PlaylistReader | null {
  return input.type === 'm3u-file' ? input.read : null;
}
