export const ENTRY_KINDS = ['live', 'movie', 'series', 'series-episode'] as const;
export type EntryKind = (typeof ENTRY_KINDS)[number];

/** The kinds of item that can have favourites, history and progress. */
export type ItemKind = EntryKind;

export type Quality = 'SD' | 'HD' | 'FHD' | '4K';

export type Codec = 'HEVC' | 'H264' | 'AV1' | 'MPEG2';

export const AUDIO_VERSIONS = ['VFF', 'VF', 'VFQ', 'MULTI', 'VOSTFR', 'VO'] as const;

export type AudioVersion = (typeof AUDIO_VERSIONS)[number];

export type CategoryId =
  | 'generalistes'
  | 'information'
  | 'sport'
  | 'cinema'
  | 'series'
  | 'jeunesse'
  | 'documentaires'
  | 'divertissement'
  | 'musique'
  | 'regions'
  | 'religion'
  | 'afrique'
  | 'international'
  | 'autres'
  | 'adultes';

export type DeviceCapabilities = { hevc: boolean | 'unknown'; maxQuality: Quality };

/** The user name and password that the stream addresses of a source share. */
export type StreamCredentials = { username: string; password: string };
