import type { LiveMatch } from '@/core/base';
import type { NewsStory } from '@/core/cloud';
import type { InterestsView } from '@/core/interests';
import type { DecoratedChannel, MatchNightEvent, OnAirPick, ProgramPick, ReplayMatch } from '@/core/library';
import type { ContinueWatchingItem, CurrentSeriesItem, Poster, TonightFilms } from '@/core/vod';

// A row of suggestions with fewer looks like a mistake.
const MIN_SUGGESTIONS = 3;

/** `play` is the episode to resume, for a series that the user has begun. */
export type FeaturedSlide = { item: Poster; play: { season: number; episode: number } | null };

/** `minutes` is the time budget that the view was chosen for. */
export type FilmTonight = { minutes: number | null; view: TonightFilms };

export type HomeModule =
  | ({ kind: 'featured'; slides: FeaturedSlide[] } & FeaturedSlide)
  | { kind: 'continueWatching'; items: ContinueWatchingItem[] }
  | { kind: 'toFinish'; items: { poster: Poster; label: string }[] }
  | { kind: 'news'; stories: NewsStory[] }
  | { kind: 'interests'; view: InterestsView }
  | { kind: 'onAirForYou'; picks: OnAirPick[] }
  | { kind: 'matchNight'; events: MatchNightEvent[]; replays: ReplayMatch[] }
  | { kind: 'sports'; matches: LiveMatch[] }
  | { kind: 'liveNow'; channels: DecoratedChannel[] }
  | { kind: 'tonight'; picks: ProgramPick[] }
  | ({ kind: 'filmTonight' } & FilmTonight)
  | { kind: 'favoriteChannels'; channels: DecoratedChannel[] }
  | { kind: 'moviesForYou'; items: Poster[]; why: string | null }
  | { kind: 'because'; seed: Poster; items: Poster[] }
  | { kind: 'currentSeries'; items: CurrentSeriesItem[] }
  | { kind: 'recentlyAdded'; items: Poster[] };

/** Whether the module has enough to be worth its place. */
export function visible(module: HomeModule): boolean {
  switch (module.kind) {
    case 'featured':
      return true;
    case 'continueWatching':
    case 'toFinish':
    case 'currentSeries':
      return module.items.length > 0;
    case 'moviesForYou':
    case 'because':
    case 'recentlyAdded':
      return module.items.length >= MIN_SUGGESTIONS;
    case 'news':
      return module.stories.length > 0;
    case 'interests': {
      // Without any interest, the module is an invitation to add one.
      const { hasInterests, live, soon, films } = module.view;
      return !hasInterests || live.length + soon.length + films.length > 0;
    }
    case 'onAirForYou':
      return module.picks.length >= MIN_SUGGESTIONS;
    case 'matchNight':
      return module.events.length + module.replays.length > 0;
    case 'sports':
      return module.matches.length > 0;
    case 'liveNow':
    case 'favoriteChannels':
      return module.channels.length > 0;
    case 'tonight':
      return module.picks.length > 0;
    case 'filmTonight':
      return module.view.picks.length > 0;
    default:
      throw new Error(`Unknown home module ${JSON.stringify(module satisfies never)}`);
  }
}
