import type { PlaylistFile } from './playlist-file';

export type PlaylistPicker = {
  pick(): Promise<PlaylistFile | null>;
  /** Deletes the copies of a run that was killed before it had read them. */
  removeLeftovers(): void;
};
