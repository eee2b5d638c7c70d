/*
 * Turns one module of the home feed into its section of the page. The switch on `kind` narrows the
 * module's type, so each case can read only the fields of its own kind. The small components at
 * the end supply the series rails and the links that lead to the full lists.
 */
import type { Poster } from '@/core/vod';
import { ChannelRail, OnAirRail, TonightRail } from '@/features/channels';
import { InterestsHome } from '@/features/envies';
import { MatchNight, SportsBoard } from '@/features/matches';
import { NewsHome } from '@/features/news';
import { PosterRail } from '@/features/posters';
import { ALL_FILMS_ROUTE, navigate } from '@/state';
import { Button, quoted, SeeMore } from '@/ui';
import { ContinueList } from './films/ContinueList';
import { FilmTonight } from './films/FilmTonight';
import type { ListedModule } from './home-rules';

/**
 * `isFirst` matters only to the favourite channels and `isEvening` only to the live ones.
 */
type HomeSectionProps = { module: ListedModule; isFirst: boolean; isEvening: boolean };

export function HomeSection({ module, isFirst, isEvening }: HomeSectionProps) {
  switch (module.kind) {
    case 'continueWatching':
      return <ContinueList items={module.items} />;
    case 'toFinish':
      return <SeriesRail title="À terminer" why="vos séries commencées" items={module.items} />;
    case 'news':
      // The stories of the feed are handed over as a starting value, as are the matches and the
      // film of the evening below.
      return <NewsHome initial={module.stories} />;
    case 'interests':
      return <InterestsHome view={module.view} />;
    case 'onAirForYou':
      return <OnAirRail picks={module.picks} />;
    case 'matchNight':
      return <MatchNight events={module.events} replays={module.replays} />;
    case 'sports':
      return <SportsBoard initial={module.matches} />;
    case 'liveNow':
      return (
        <ChannelRail
          title="En direct maintenant"
          why={isEvening ? 'vos chaînes du soir' : 'vos chaînes habituelles'}
          channels={module.channels}
          more={<AllLive />}
        />
      );
    case 'tonight':
      return <TonightRail picks={module.picks} />;
    case 'filmTonight':
      return <FilmTonight initial={module} />;
    case 'favoriteChannels':
      // The link to all live channels is there only when this block comes first; otherwise `more`
      // is false.
      return <ChannelRail title="Mes chaînes" channels={module.channels} more={isFirst && <AllLive />} />;
    case 'moviesForYou':
      return (
        <PosterRail
          taglines
          title="Films pour vous"
          why={module.why ?? 'en français ou sous-titrés'}
          items={module.items}
          more={<SeeAll route={ALL_FILMS_ROUTE} />}
        />
      );
    case 'because':
      return (
        <PosterRail title={`Parce que vous avez regardé ${quoted(module.seed.title)}`} items={module.items} />
      );
    case 'currentSeries':
      return <SeriesRail title="Séries en cours" items={module.items} />;
    case 'recentlyAdded':
      return (
        <PosterRail
          title="Récemment ajoutés"
          items={module.items}
          more={<SeeAll route="/movies?sort=recent" />}
        />
      );
    default:
      // `satisfies never` makes the type check fail when a listed kind has no case above. At run
      // time, an unknown module throws with its content in the message.
      throw new Error(`Unknown home module ${JSON.stringify(module satisfies never)}`);
  }
}

type SeriesRailProps = { title: string; why?: string; items: readonly { poster: Poster; label: string }[] };

/**
 * `head` carries the title and the optional reason, so a rail without `why` passes none on.
 */
function SeriesRail({ items, ...head }: SeriesRailProps) {
  // The label is written after the spread, so it replaces any `meta` the poster had: a label "S2
  // E4" gives a copy of the poster with that as its meta. The feed's own posters aren't changed.
  const posters = items.map(({ poster, label }) => ({ ...poster, meta: label }));
  return <PosterRail {...head} items={posters} more={<SeeAll route="/series" />} />;
}

/**
 * The route may carry its own query, as the one for recent films does.
 */
function SeeAll({ route }: { route: string }) {
  return <SeeMore onPress={() => navigate(route)} />;
}

function AllLive() {
  return <Button small variant="text" label="Tout le direct" onPress={() => navigate('/live')} />;
}
