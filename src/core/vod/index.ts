export type { GenreRail } from './catalogue/genre-rails';
export type { CatalogueQuery } from './catalogue/lists';
export type { EpisodeHit, VodSearchResult } from './catalogue/search';
export { type CatalogueSummary, MIN_GENRE_TITLES } from './catalogue/summary';
export { vodFilterFor } from './filters';
export type { MovieView } from './pages/movie-page';
export { DONE_RATIO, type ResumePoint, resumeOf } from './pages/resume-point';
export {
  type Episode,
  episodeLabel,
  episodesLeft,
  episodesLeftLine,
  episodesOf,
  type NextEpisode,
  type Season,
  type SeasonEpisode,
  seasonSeen,
} from './pages/seasons';
export type { SeriesView } from './pages/series-page';
export { UNNAMED_AUDIO, type VersionRow } from './pages/versions';
export type { PersonView } from './people/credits';
export { NO_RELATED, type RelatedRow, type RelatedView } from './people/related';
export type { ContinueWatchingItem, CurrentSeriesItem } from './personal/continue-watching';
export { WATCHLIST_KEY } from './personal/id-lists';
export type { SavedList } from './personal/marks';
export type { SeriesToFinishItem } from './personal/series-to-finish';
export type { VodHistoryEntry } from './personal/watch-history';
export { movieMeta, type Poster, posterOf, postersOf, seriesMeta } from './poster';
export { formatDuration } from './tonight/format-duration';
export { TONIGHT_MOODS, type TonightMoodId } from './tonight/moods';
export { TONIGHT_BUDGETS, type TonightNote, type TonightQuery } from './tonight/pick-tonight';
export type { VodDeps } from './vod-deps';
export { type BecauseRow, type ForYouPicks, type TonightFilms, VodService } from './vod-service';
export { VOD_KINDS, workOf } from './work';
