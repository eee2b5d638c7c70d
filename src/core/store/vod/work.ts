import type { AudioVersion } from '@/core/base';

export type VodKind = 'movie' | 'series';

/** What films and series have in common. */
export type Work = {
  id: string;
  title: string;
  year: number | null;
  posterUrl: string | null;
  backdropUrl: string | null;
  plot: string | null;
  credits: string | null;
  /** Present only when not empty, like `cast`. */
  directors?: string[];
  cast?: string[];
  language: string;
  audioVersions: AudioVersion[];
  audioLanguages: string[];
  genres: string[];
  rating: number | null;
  addedAt: number | null;
  variantCount: number;
};

export type Movie = Work & { durationMs: number | null };

export type Series = Work & { seasonCount: number | null; episodeCount: number | null };

export type VodItem =
  { kind: 'movie'; movie: Movie; series: null } | { kind: 'series'; movie: null; series: Series };

/** An answer to a search. The lower `distance` is, the nearer its title is to the typed words. */
export type FoundWork = { item: VodItem; distance: number };

/** One film or series as the import builds it from the variants of one canonical key. */
export type VodRow = Work & {
  canonicalKey: string;
  languageConfidence: number;
  durationMs: number | null;
  seasonCount: number | null;
  episodeCount: number | null;
  adult: boolean;
  searchText: string;
};

export type VodFilter = {
  preferredLanguages: readonly string[];
  hideOtherLanguages: boolean;
  includeVostfr: boolean;
  includeAdult: boolean;
  audioVersionOrder: readonly AudioVersion[];
  showUntagged: boolean;
  /** Only the works that would be accepted for lack of any language information. */
  onlyUntagged?: boolean;
};

export type VodSort = 'recent' | 'rating' | 'year' | 'year-asc' | 'title';

export type VodListOptions = {
  adultOnly?: boolean;
  genre?: string | null;
  /** The work must have one of them. */
  anyGenre?: readonly string[];
  /** Whether works without any genre are left out. */
  hasGenre?: boolean;
  yearFrom?: number | null;
  yearTo?: number | null;
  /** A two-letter code the work must have among its audio languages. */
  language?: string | null;
  /** Films only, like the bounds. */
  knownDuration?: boolean;
  minDurationMs?: number | null;
  maxDurationMs?: number | null;
  /** Folded search words; all must match. */
  terms?: readonly string[];
  /** Whether "Gladiator 2" leaves out "Gladiator II", and "Dune 2021" the "Dune" of that year. */
  asTyped?: boolean;
  /** Whether "thor" leaves out "Thornton". */
  wholeWords?: boolean;
  sort?: VodSort;
  limit?: number;
  offset?: number;
};

export type VodCount = { items: number; versions: number };

export type GenreCount = { genre: string; count: number };

export type AudioLanguageCount = { code: string; count: number };

/** The most populated genres and languages first. */
export type VodTally = VodCount & { genres: GenreCount[]; languages: AudioLanguageCount[] };

export type EpisodeMatch = {
  series: Series;
  season: number;
  episode: number;
  title: string;
  durationMs: number | null;
};
