import type { AudioLanguageCount, GenreCount, VodKind } from '@/core/store';
import { browseFilter, toConfirmFilter } from '@/core/vod/filters';
import type { VodContext } from '@/core/vod/vod-deps';

export const MIN_GENRE_TITLES = 3;

export type CatalogueSummary = {
  count: number;
  versions: number;
  /** Null while those of some series are unknown. */
  episodes: number | null;
  /** The most populated first. */
  genres: GenreCount[];
  /** Genres with too few works to be offered yet. */
  waitingGenres: string[];
  languages: AudioLanguageCount[];
  /** There are entries, but no film or series was built from them. */
  needsResync: boolean;
  /** Works that only the language policy hides. */
  hidden: number;
  toConfirm: number;
  adult: { available: boolean; locked: boolean; count: number };
};

export async function catalogueSummary(context: VodContext, kind: VodKind): Promise<CatalogueSummary> {
  const { vod } = context.store;
  const filter = await browseFilter(context);
  const untaggedFilter = toConfirmFilter(filter);
  const locked = !context.adultUnlocked();
  const [shown, needsResync, episodes, adultCount, anyLanguage, untagged] = await Promise.all([
    vod.tally(kind, filter),
    vod.needsCatalogue(),
    kind === 'series' ? vod.episodeTotal(filter) : 0,
    vod.adultCount(kind, filter),
    filter.hideOtherLanguages ? vod.count(kind, { ...filter, hideOtherLanguages: false }) : null,
    untaggedFilter && vod.count(kind, untaggedFilter),
  ]);
  return {
    count: shown.items,
    versions: shown.versions,
    episodes,
    genres: shown.genres.filter(hasEnoughTitles),
    waitingGenres: shown.genres.filter((genre) => !hasEnoughTitles(genre)).map(({ genre }) => genre),
    languages: shown.languages,
    needsResync,
    hidden: anyLanguage ? Math.max(0, anyLanguage.items - shown.items) : 0,
    toConfirm: untagged?.items ?? 0,
    adult: { available: adultCount > 0, locked, count: locked ? 0 : adultCount },
  };
}

export function hasEnoughTitles({ count }: GenreCount): boolean {
  return count >= MIN_GENRE_TITLES;
}
