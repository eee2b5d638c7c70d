export { hasRatings } from './catalogue/candidate';
export type { GenreRail } from './catalogue/genre-rails';

export type { EpisodeHit, VodSearchResult } from './catalogue/search';
export type { CatalogueSummary } from './catalogue/summary';
export { vodFilterFor } from './filters';
export { readEpisodeVariants } from './pages/listed-episodes';
export type { MovieView } from './pages/movie-page';
export { isFinished, MIN_RESUME_MS, type ResumePoint, resumeOf } from './pages/resume-point';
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
export { NO_RELATED } from './people/related';
export type { ContinueWatchingItem, CurrentSeriesItem } from './personal/continue-watching';
export { WATCHLIST_KEY } from './personal/id-lists';

export type { SeriesToFinishItem } from './personal/series-to-finish';
export { latestViewings } from './personal/viewings';
export type { VodHistoryEntry } from './personal/watch-history';
export { type Poster, posterOf } from './poster';
export { formatDuration } from './tonight/format-duration';
export { TONIGHT_MOODS, type TonightMoodId } from './tonight/moods';
export { TONIGHT_BUDGETS, type TonightNote } from './tonight/pick-tonight';

export { type BecauseRow, type ForYouPicks, type TonightFilms, VodService } from './vod-service';
export { VOD_KINDS, workOf } from './work';
