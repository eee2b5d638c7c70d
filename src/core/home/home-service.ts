import { type Logger, orNull, systemTimers, type Timers, withBudget, yieldToEventLoop } from '@/core/base';
import type { NewsService } from '@/core/cloud';
import type { InterestsService } from '@/core/interests';
import type { DecoratedChannel, LibraryService } from '@/core/library';
import type { SportsService } from '@/core/sports';
import { type Poster, VOD_KINDS, type VodService } from '@/core/vod';
import {
  composeHome,
  type HomeChannels,
  type HomeExtras,
  type HomeWorks,
  LIVE_RAIL_MAX,
} from './compose-home';
import type { FilmTonight, HomeModule } from './home-module';

const OUTSIDE_FEED_BUDGET_MS = 2_500;
const POPULAR_CHANNELS = 40;
const ON_AIR_PICKS = 12;
const BOARD_MATCHES = 8;
const SPOTLIGHTS = 5;
const POSTERS_PER_ROW = 14;
const BECAUSE_ROWS = 2;
const FILM_TONIGHT_MIN = 90;
/** In “Tendances”, and in each genre beside it. */
export const SHELF_FILMS = 18;

export type HomeFeed = {
  hasLibrary: boolean;
  liveCount: number;
  sourceCount: number;
  resumeChannel: DecoratedChannel | null;
  /** In display order. */
  modules: HomeModule[];
};

/** Gathers the home page in one batch of reads. It caches nothing between two calls. */
export class HomeService {
  constructor(
    private readonly library: LibraryService,
    private readonly vod: VodService | null = null,
    private readonly interests: Pick<InterestsService, 'home'> | null = null,
    private readonly sports: Pick<SportsService, 'todayBoard'> | null = null,
    private readonly news: Pick<NewsService, 'headlines'> | null = null,
    private readonly host: { timers?: Timers; logger?: Logger } = {},
  ) {}

  async home(): Promise<HomeFeed> {
    const { library, vod } = this;
    const [hasLibrary, liveCount, sources, session] = await Promise.all([
      library.hasLibrary(),
      library.countLive('all'),
      library.sources(),
      library.session(),
    ]);
    const header = { hasLibrary, liveCount, sourceCount: sources.length };
    if (!hasLibrary) return { ...header, resumeChannel: null, modules: [] };

    // The film rows and the envies start together, so that they share one read of the catalogue.
    const nextTurn = yieldToEventLoop();
    const [extras, channels, works] = await Promise.all([
      this.readExtras(nextTurn),
      readChannels(library, session.lastChannelId),
      vod && nextTurn.then(() => readWorks(vod)),
    ]);
    return {
      ...header,
      resumeChannel: channels.resumeChannel,
      modules: composeHome({ ...channels, ...works, ...extras }),
    };
  }

  /** Never rejects: what fails, or keeps the page waiting on the network, is left out. */
  private async readExtras(nextTurn: Promise<void>): Promise<HomeExtras> {
    const { library, vod, interests, sports, news } = this;
    const { timers = systemTimers, logger } = this.host;
    const optional = async <T>(name: string, read: () => Promise<T> | undefined) =>
      (await orNull(async () => read(), logger, `home.${name}-failed`)) ?? undefined;
    const outside = <T>(name: string, read: () => Promise<T> | undefined) =>
      withBudget(optional(name, read), OUTSIDE_FEED_BUDGET_MS, undefined, timers);

    const [board, stories, onAirForYou, matchNight, toFinish, replayMatches, view] = await Promise.all([
      outside('sports', () => sports?.todayBoard({ limit: BOARD_MATCHES })),
      outside('news', () => news?.headlines()),
      optional('on-air', () => library.onAirForYou({ limit: ON_AIR_PICKS })),
      optional('match-night', () => library.matchNight()),
      optional('to-finish', () => vod?.toFinish()),
      // These two scan much of the guide, so the lighter reads go first.
      optional('replays', () => yieldToEventLoop().then(() => library.replayMatches())),
      optional('interests', () => nextTurn.then(() => interests?.home())),
    ]);
    return {
      sports: board,
      news: stories,
      onAirForYou,
      matchNight,
      replayMatches,
      toFinish,
      interests: view,
    };
  }
}

async function readChannels(library: LibraryService, lastChannelId: string | null): Promise<HomeChannels> {
  const [resumeChannel, recentChannels, popularChannels, favoriteChannels, tonight] = await Promise.all([
    lastChannelId ? library.channel(lastChannelId) : null,
    library.recent(LIVE_RAIL_MAX, { curated: true }),
    library.liveChannels({ limit: POPULAR_CHANNELS, curated: true }),
    library.favorites({ curated: true }),
    library.tonight(),
  ]);
  return { resumeChannel, recentChannels, popularChannels, favoriteChannels, tonight };
}

async function readWorks(vod: VodService): Promise<HomeWorks> {
  const [continueWatching, forYou, currentSeries, trends, additions, spotlights, because, filmTonight] =
    await Promise.all([
      vod.continueWatching(),
      vod.forYou(['movie'], POSTERS_PER_ROW),
      vod.currentSeries(),
      newestTrends(vod),
      vod.recentlyAdded(2 * POSTERS_PER_ROW + SHELF_FILMS),
      vod.spotlights(undefined, SPOTLIGHTS),
      vod.becauseYouWatched(VOD_KINDS, BECAUSE_ROWS, POSTERS_PER_ROW),
      firstFilmTonight(vod),
    ]);
  const { items: moviesForYou, why: moviesForYouWhy } = forYou;
  return {
    continueWatching,
    moviesForYou,
    moviesForYouWhy,
    currentSeries,
    recentlyAdded: additionsBeside(trends, moviesForYou, additions),
    spotlights,
    because,
    filmTonight,
  };
}

/** The films of “Tendances” where nothing is rated, so that they are the newest. */
async function newestTrends(vod: VodService): Promise<Poster[]> {
  return (await vod.hasRatings('movie')) ? [] : vod.list('movie', { sort: 'rating', limit: SHELF_FILMS });
}

/** Where nothing is rated, both rows above are the newest too. The latest additions then go on after them. */
function additionsBeside(
  trends: readonly Poster[],
  moviesForYou: readonly Poster[],
  additions: readonly Poster[],
): Poster[] {
  const others = additionsAfter(moviesForYou, additions);
  const newest = additions.slice(0, POSTERS_PER_ROW);
  const isRepeated =
    trends.length > 0 || newest.filter((poster) => !others.includes(poster)).length > newest.length / 2;
  return (isRepeated ? additionsAfter(trends, others) : additions).slice(0, POSTERS_PER_ROW);
}

/** All of them, if too few would be left. */
function additionsAfter(row: readonly Poster[], additions: readonly Poster[]): readonly Poster[] {
  const shownIds = new Set(row.map(({ id }) => id));
  const others = additions.filter(({ id }) => !shownIds.has(id));
  return others.length >= POSTERS_PER_ROW ? others : additions;
}

async function firstFilmTonight(vod: VodService): Promise<FilmTonight> {
  const view = await vod.tonightFilms({ minutes: FILM_TONIGHT_MIN });
  // An account’s films come without a length, so that only those under way would fit.
  if (view.budgets && view.picks.length > 0) return { minutes: FILM_TONIGHT_MIN, view };
  return { minutes: null, view: await vod.tonightFilms() };
}
