/*
 * Gives callers one entry to the film and series catalogue, from browsing and search to pages,
 * playback and recommendations. The constructor completes the dependencies into one context, which
 * the methods pass, whole or in part, to functions that do the work. Methods that play a title or
 * record something about it first swap the id they receive for the current one. Recommendations go
 * through one `VodPicks`, and the store items it returns become posters here before they reach the
 * caller.
 */
import { type PlayItem, type PlayRequest, systemClock } from '@/core/base';
import type { Fiche } from '@/core/import';
import type { ProgressType, VodFilter, VodKind } from '@/core/store';
import { hasRatings } from './catalogue/candidate';
import { type GenreRail, genreRails } from './catalogue/genre-rails';
import {
  type CatalogueQuery,
  listPosters,
  type PageOptions,
  popular,
  postersToConfirm,
  recentlyAdded,
  spotlight,
} from './catalogue/lists';
import { type SearchOptions, searchCatalogue, type VodSearchResult } from './catalogue/search';
import { type CatalogueSummary, catalogueSummary } from './catalogue/summary';
import {
  browseFilter,
  curatedFilter,
  isVisible,
  toConfirmFilter,
  viewerFilter,
  visibleWork,
} from './filters';
import { type MovieView, moviePage } from './pages/movie-page';
import { episodeAfter, episodeRequest, movieRequest } from './pages/play-requests';
import { type SeriesView, seriesPage } from './pages/series-page';
import { readSourceNames } from './pages/versions';
import { type PersonView, personView } from './people/credits';
import { NO_RELATED, type RelatedView, relatedOf } from './people/related';
import {
  type ContinueWatchingItem,
  type CurrentSeriesItem,
  continueWatching,
  currentSeries,
} from './personal/continue-watching';
import { setInIdList, toggleInIdList, WATCHLIST_KEY } from './personal/id-lists';
import { markSeen, type SavedList, savedPosters, saveProgress, toggleSeenFilm } from './personal/marks';
import { type SeriesToFinishItem, seriesToFinish } from './personal/series-to-finish';
import { type VodHistoryEntry, watchHistory } from './personal/watch-history';
import { type Poster, posterOf, postersOf } from './poster';
import { VodPicks } from './taste/vod-picks';
import { loadTonight } from './tonight/load-tonight';
import type { TonightChoice, TonightPick, TonightQuery } from './tonight/pick-tonight';
import type { VodContext, VodDeps } from './vod-deps';
import { VOD_KINDS } from './work';

export type ForYouPicks = { items: Poster[]; why: string | null };

/** Works like one that the user watched. */
export type BecauseRow = { seed: Poster; items: Poster[] };

/**
 * The same choice with the `film` of each pick replaced by its poster. Other fields carry over
 * from `TonightChoice` and `TonightPick`, so a field added there appears here too.
 */
export type TonightFilms = Omit<TonightChoice, 'picks'> & {
  picks: (Omit<TonightPick, 'film'> & { poster: Poster })[];
};

/**
 * Lists and recommends films and series, builds their pages and play requests, and keeps the user's place. A
 * work that is missing or behind the adult lock returns null, and is left out of lists.
 */
export class VodService {
  private readonly context: VodContext;
  /**
   * One instance serves `forYou`, `becauseYouWatched`, `spotlights` and `tonightFilms`.
   */
  private readonly picks: VodPicks;

  constructor(deps: VodDeps) {
    // Without an `adultUnlocked` function, the adult lock counts as closed.
    const { store, now = systemClock, adultUnlocked = () => false } = deps;
    // The defaults come after the spread, so that a dependency given explicitly as `undefined`
    // doesn't overwrite them.
    this.context = { ...deps, now, adultUnlocked };
    // The filter is passed as a function, so it is computed when the picks ask for it and not
    // fixed at construction, when the lock or the settings may still differ.
    this.picks = new VodPicks({ store, filter: () => this.curatedFilter(), now });
  }

  filter(): Promise<VodFilter> {
    return viewerFilter(this.context);
  }

  browseFilter(): Promise<VodFilter> {
    // The bare name is the imported function. The method of the same name is reached only through
    // `this`, so this doesn't call itself.
    return browseFilter(this.context);
  }

  curatedFilter(): Promise<VodFilter> {
    return curatedFilter(this.context);
  }

  /**
   * Works from the given filter alone, without the context. The caller has to handle null.
   */
  toConfirmFilter(filter: VodFilter): VodFilter | null {
    return toConfirmFilter(filter);
  }

  /**
   * Takes the id as given: unlike `movie`, this method doesn't swap a former id for the current
   * one first.
   */
  visible(kind: VodKind, id: string): Promise<boolean> {
    return isVisible(this.context, kind, id);
  }

  catalogue(kind: VodKind): Promise<CatalogueSummary> {
    return catalogueSummary(this.context, kind);
  }

  /** Those of `catalogue`, waiting ones included, without the cost of its other counts. */
  async genreNames(kind: VodKind): Promise<string[]> {
    const genres = await this.context.store.vod.genres(kind, await this.browseFilter());
    return genres.map(({ genre }) => genre);
  }

  list(kind: VodKind, options: CatalogueQuery = {}): Promise<Poster[]> {
    return listPosters(this.context, kind, options);
  }

  /** Where nothing is rated, `list` gives the newest instead of the best rated. */
  async hasRatings(kind: VodKind): Promise<boolean> {
    // Uses the browse filter, as `genreNames` does, so the answer is about the works that filter
    // lets through and not the whole store.
    return hasRatings(this.context.store, kind, await this.browseFilter());
  }

  /** The works that are hidden for lack of any language information, the newest first. */
  toConfirm(kind: VodKind, options: PageOptions = {}): Promise<Poster[]> {
    return postersToConfirm(this.context, kind, options);
  }

  genreRails(kind: VodKind, maxRails = 8, railLength = 18): Promise<GenreRail[]> {
    return genreRails(this.context, kind, maxRails, railLength);
  }

  recentlyAdded(limit = 14): Promise<Poster[]> {
    return recentlyAdded(this.context, limit);
  }

  popular(kind: VodKind | 'both' = 'both', limit = 18): Promise<Poster[]> {
    return popular(this.context, kindsOf(kind), limit);
  }

  spotlight(kind?: VodKind): Promise<Poster | null> {
    // An omitted `kind` arrives as `undefined`, which `kindsOf` turns into both kinds.
    return spotlight(this.context, kindsOf(kind));
  }

  search(query: string, limit = 20, options?: SearchOptions): Promise<VodSearchResult> {
    return searchCatalogue(this.context, query, limit, options);
  }

  async posterById(kind: VodKind, id: string): Promise<Poster | null> {
    const item = await visibleWork(this.context, kind, id);
    // A null work is returned as it is, without building a poster.
    return item && posterOf(item);
  }

  sourceNames(): Promise<Map<string, string>> {
    return readSourceNames(this.context.store);
  }

  async movie(id: string): Promise<MovieView | null> {
    return moviePage(this.context, await this.currentId(id));
  }

  /** Asks the panels for the episodes first, unless `refresh` is false. */
  async series(id: string, { refresh = true }: { refresh?: boolean } = {}): Promise<SeriesView | null> {
    return seriesPage(this.context, await this.currentId(id), refresh);
  }

  async fiche(kind: VodKind, id: string): Promise<Fiche | null> {
    const { readFiche } = this.context;
    // The reader is optional, and without one visibility isn't queried at all. A title that isn't
    // visible gives null before its sheet is read. The reader is called detached from the context,
    // so one that relies on `this` must be bound by its supplier.
    return readFiche && (await this.visible(kind, id)) ? readFiche(kind, id) : null;
  }

  async person(name: string): Promise<PersonView> {
    return personView(this.context.store, await this.curatedFilter(), name);
  }

  async related(kind: VodKind, id: string): Promise<RelatedView> {
    // The three reads don't depend on each other, so they run together. The two filters differ on
    // purpose of use: `relatedOf` receives the browse filter for the saga and the curated one for
    // people.
    const [item, saga, people] = await Promise.all([
      visibleWork(this.context, kind, id),
      this.browseFilter(),
      this.curatedFilter(),
    ]);
    // A missing or hidden work gives the shared empty view instead of null, so callers need no
    // null check.
    return item ? relatedOf(this.context.store, { saga, people }, item) : NO_RELATED;
  }

  /** The version `variantId` comes first, whatever its rank. */
  async movieRequest(id: string, variantId?: string): Promise<PlayRequest | null> {
    return movieRequest(this.context, await this.currentId(id), variantId);
  }

  async episodeRequest(id: string, season: number, episode: number): Promise<PlayRequest | null> {
    // Only the series id is translated; season and episode numbers pass through unchanged.
    return episodeRequest(this.context, { seriesId: await this.currentId(id), season, episode });
  }

  async episodeAfter(item: PlayItem): Promise<PlayRequest | null> {
    // The id comes after the spread, so it replaces the former one in a copy, and the caller's
    // item stays untouched.
    return episodeAfter(this.context, { ...item, id: await this.currentId(item.id) });
  }

  async saveProgress(
    itemType: ProgressType,
    itemId: string,
    positionMs: number,
    durationMs: number | null = null,
  ): Promise<void> {
    // The id is looked up at each save because it can change during playback. If `a` has become
    // `b` since the film started, the position is saved under `b`, where the current title looks
    // for it.
    const currentId = await this.currentId(itemId);
    return saveProgress(this.context, { itemType, itemId: currentId, positionMs, durationMs });
  }

  async markSeen(episodeIds: readonly string[], isSeen: boolean): Promise<void> {
    // One lookup covers the whole batch, where `currentId` would query the store once per episode.
    const currentIds = await this.context.store.library.currentIds(episodeIds);
    // Ids absent from the map stand for themselves, and order is kept: with `e1` mapped to `e9`,
    // the list `e1, e2` becomes `e9, e2`.
    const ids = episodeIds.map((id) => currentIds.get(id) ?? id);
    return markSeen(this.context, ids, isSeen);
  }

  /** Returns the new state, like `toggleListed`. */
  async toggleFavorite(kind: VodKind, id: string): Promise<boolean> {
    return this.context.store.favorites.toggle(kind, await this.currentId(id), this.context.now());
  }

  async toggleListed(list: 'seen' | 'watchlist', id: string): Promise<boolean> {
    const currentId = await this.currentId(id);
    // Films marked as seen have their own path, while episodes go through `markSeen`. After this
    // return only 'watchlist' is left, and it is passed on as the list's key.
    if (list === 'seen') return toggleSeenFilm(this.context, currentId);
    return toggleInIdList(this.context.store, list, currentId);
  }

  /** For a button that doesn't know whether the list holds the title already. */
  async setWatchlisted(id: string, isListed: boolean): Promise<void> {
    return setInIdList(this.context.store, WATCHLIST_KEY, await this.currentId(id), isListed);
  }

  saved(list: SavedList): Promise<Poster[]> {
    return savedPosters(this.context, list);
  }

  history(limit = 50): Promise<VodHistoryEntry[]> {
    return watchHistory(this.context, limit);
  }

  continueWatching(limit = 12, kind?: VodKind): Promise<ContinueWatchingItem[]> {
    return continueWatching(this.context, limit, kind);
  }

  currentSeries(limit = 12): Promise<CurrentSeriesItem[]> {
    return currentSeries(this.context, limit);
  }

  toFinish(limit = 12): Promise<SeriesToFinishItem[]> {
    return seriesToFinish(this.context, limit);
  }

  async forYou(kinds: readonly VodKind[], limit = 18): Promise<ForYouPicks> {
    const { items, why } = await this.picks.forYou(kinds, limit);
    return { items: postersOf(items), why };
  }

  async moviesForYou(limit = 14): Promise<Poster[]> {
    // The same picks as `forYou` for films alone, with the reason dropped.
    return (await this.forYou(['movie'], limit)).items;
  }

  async becauseYouWatched(kinds: readonly VodKind[], maxRows = 2, rowLength = 14): Promise<BecauseRow[]> {
    const rows = await this.picks.becauseYouWatched(kinds, maxRows, rowLength);
    return rows.map(({ seed, items }) => ({ seed: posterOf(seed), items: postersOf(items) }));
  }

  async spotlights(kind?: VodKind, limit = 5): Promise<Poster[]> {
    // Draws on the picks, whereas `spotlight` takes its single title from the catalogue lists.
    return postersOf(await this.picks.spotlights(kindsOf(kind), limit));
  }

  async tonightFilms(query: TonightQuery = {}): Promise<TonightFilms> {
    const { store, now } = this.context;
    // Shares the picks of the other recommendations, and reads the clock once, so that the whole
    // choice rests on a single time.
    const choice = await loadTonight(
      { store, filter: () => this.curatedFilter(), picks: this.picks },
      query,
      now(),
    );
    // `picks` must follow the spread to replace the original array. The destructuring takes `film`
    // out of each pick, so the store item isn't handed on beside its poster.
    return {
      ...choice,
      picks: choice.picks.map(({ film, ...pick }) => ({ ...pick, poster: posterOf(film.item) })),
    };
  }

  /** A refresh may give a title another id while its page is open or it plays, and old links name the former. */
  private async currentId(id: string): Promise<string> {
    // An id that the library doesn't map is used unchanged, so callers can pass current and former
    // ids alike.
    return (await this.context.store.library.currentIds([id])).get(id) ?? id;
  }
}

/**
 * Both `kindsOf()` and `kindsOf('both')` give 'movie' and 'series', and `kindsOf('movie')` gives
 * 'movie' alone. The first case returns the shared constant, hence the readonly type.
 */
function kindsOf(kind: VodKind | 'both' = 'both'): readonly VodKind[] {
  return kind === 'both' ? VOD_KINDS : [kind];
}
