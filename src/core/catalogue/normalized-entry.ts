import type { AudioVersion, Codec, EntryKind, Quality } from '@/core/base';
import type { RawEntry } from '@/core/sources';
import type { VodMeta } from '@/core/store';
import type { CategoryGuess } from './classification/category';
import type { LanguageGuess } from './classification/language';
import type { ParsedName } from './names/parse-name';

export type NormalizedEntry = {
  entryKey: string;
  kind: EntryKind;
  raw: RawEntry;
  name: ParsedName;
  displayName: string;
  /** Shared by every source's entries of one item: "ch:fr:tf1", "mv:inception:2020", "sr:dark". */
  canonicalKey: string;
  language: LanguageGuess;
  category: CategoryGuess;
  country: string | null;
  quality: Quality | null;
  codec: Codec | null;
  audioVersion: AudioVersion | null;
  backup: boolean;
  adult: boolean;
  /** A rank: known channels come before everything else. */
  popularity: number;
  episode: { season: number; episode: number } | null;
  year: number | null;
  /** Null for a channel. */
  meta: VodMeta | null;
};
