/*
 * Arranges the data already read for the home page into an ordered list of modules. The slides are
 * settled first, since the suggestion rows below must leave out the works they hold. Each module
 * is then built even if it is empty, and a last pass drops the absent ones and those that
 * `visible` finds too thin. The live rail is put together apart, from the recent and popular
 * channels.
 */
import { type LiveMatch, uniqueBy } from '@/core/base';
import type { NewsStory } from '@/core/cloud';
import type { InterestsView } from '@/core/interests';
import type { DecoratedChannel, MatchNightEvent, OnAirPick, ProgramPick, ReplayMatch } from '@/core/library';
import {
  type BecauseRow,
  type ContinueWatchingItem,
  type CurrentSeriesItem,
  episodesLeftLine,
  type Poster,
  type SeriesToFinishItem,
} from '@/core/vod';
import { type FeaturedSlide, type FilmTonight, type HomeModule, visible } from './home-module';

/**
 * Also the number of recent channels that the home service reads, so the two limits stay equal.
 */
export const LIVE_RAIL_MAX = 12;
/**
 * The rail is topped up to this length only. Recent channels alone may go beyond it, up to the
 * maximum.
 */
const LIVE_RAIL_FILL = 8;

export type HomeChannels = {
  resumeChannel: DecoratedChannel | null;
  recentChannels: DecoratedChannel[];
  popularChannels: DecoratedChannel[];
  favoriteChannels: DecoratedChannel[];
  tonight: ProgramPick[];
};

export type HomeWorks = {
  continueWatching?: ContinueWatchingItem[];
  moviesForYou?: Poster[];
  moviesForYouWhy?: string | null;
  because?: BecauseRow[];
  currentSeries?: CurrentSeriesItem[];
  recentlyAdded?: Poster[];
  spotlights?: Poster[];
  filmTonight?: FilmTonight | null;
  /** Takes the place of the first spotlight. */
  featured?: Poster | null;
};

/** The optional parts of the feed. */
export type HomeExtras = {
  toFinish?: Pick<SeriesToFinishItem, 'poster' | 'left'>[];
  news?: NewsStory[];
  interests?: InterestsView | null;
  onAirForYou?: OnAirPick[];
  matchNight?: MatchNightEvent[];
  replayMatches?: ReplayMatch[];
  sports?: LiveMatch[];
};

export type HomeInput = HomeChannels & HomeWorks & HomeExtras;

/** The modules worth showing, in order. A work in the slides or to finish is not offered again below. */
export function composeHome(input: HomeInput): HomeModule[] {
  const { toFinish = [], because = [], currentSeries = [], interests, filmTonight } = input;
  const slides = slidesOf(input);
  const [featured] = slides;
  const slideIds = new Set(slides.map(({ item }) => item.id));
  // A missing list counts as empty, so the row is still built and then dropped for being too
  // short.
  const withoutSlides = (posters: Poster[] = []) => posters.filter(({ id }) => !slideIds.has(id));
  const toFinishIds = new Set(toFinish.map(({ poster }) => poster.id));

  // The order of this array is the order on the page. The works under way are not compared with
  // the slides, so a series can stand both there and in `continueWatching`; `currentSeries` is
  // only compared with the series to finish.
  const modules: (HomeModule | null | undefined)[] = [
    featured && { kind: 'featured', ...featured, slides },
    { kind: 'continueWatching', items: input.continueWatching ?? [] },
    {
      kind: 'toFinish',
      items: toFinish.map(({ poster, left }) => ({ poster, label: episodesLeftLine(left) })),
    },
    { kind: 'news', stories: input.news ?? [] },
    interests && { kind: 'interests', view: interests },
    { kind: 'onAirForYou', picks: input.onAirForYou ?? [] },
    { kind: 'matchNight', events: input.matchNight ?? [], replays: input.replayMatches ?? [] },
    { kind: 'sports', matches: input.sports ?? [] },
    { kind: 'liveNow', channels: liveRail(input) },
    { kind: 'tonight', picks: input.tonight },
    filmTonight && { kind: 'filmTonight', ...filmTonight },
    { kind: 'favoriteChannels', channels: input.favoriteChannels },
    { kind: 'moviesForYou', items: withoutSlides(input.moviesForYou), why: input.moviesForYouWhy ?? null },
    ...because.map(({ seed, items }): HomeModule => ({ kind: 'because', seed, items: withoutSlides(items) })),
    { kind: 'currentSeries', items: currentSeries.filter(({ poster }) => !toFinishIds.has(poster.id)) },
    { kind: 'recentlyAdded', items: withoutSlides(input.recentlyAdded) },
  ];
  // Visibility is judged after the repeats are gone. A row of four films that loses two to the
  // slides has two left, under the minimum of three, and disappears.
  return modules.filter((module) => !!module).filter(visible);
}

function slidesOf({ featured, spotlights = [], continueWatching = [] }: HomeWorks): FeaturedSlide[] {
  // Only episodes carry a season and a number to resume, so a film under way gives its slide no
  // `play`.
  const begunEpisodes = continueWatching.filter((entry) => entry.kind === 'episode');
  // The featured work goes first, so it opens the slides, and its repeat among the spotlights is
  // dropped: featured b with spotlights a and b gives b, a.
  return uniqueBy(featured ? [featured, ...spotlights] : spotlights, ({ id }) => id).map((item) => {
    const begun = begunEpisodes.find(({ series }) => series.id === item.id);
    return { item, play: begun ? { season: begun.season, episode: begun.episode } : null };
  });
}

/** Recent channels, topped up with popular ones that are on air. Those shown elsewhere are left out. */
function liveRail({
  resumeChannel,
  favoriteChannels,
  recentChannels,
  popularChannels,
}: HomeChannels): DecoratedChannel[] {
  // Without a channel to resume, the set holds `undefined`, which matches no channel id.
  const shownElsewhere = new Set([resumeChannel, ...favoriteChannels].map((channel) => channel?.id));
  const distinct = (channels: DecoratedChannel[]) =>
    uniqueBy(channels, ({ id }) => id).filter(({ id }) => !shownElsewhere.has(id));
  const recent = distinct(recentChannels);
  if (recent.length >= LIVE_RAIL_FILL) return recent.slice(0, LIVE_RAIL_MAX);
  // The second pass removes popular channels that are already among the recent ones. Two recent
  // channels and nine popular ones on air give eight: both recent ones and the first six popular
  // ones. Recent channels stay even when they have no current programme.
  return distinct([...recent, ...popularChannels.filter(({ now }) => now !== null)]).slice(0, LIVE_RAIL_FILL);
}
