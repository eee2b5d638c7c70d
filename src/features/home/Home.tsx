import { MINUTE_MS } from '@/core/base';
import { onAirSlot } from '@/features/channels';
import { MatchEveningHome } from '@/features/matches';
import { HeroSkeleton } from '@/features/posters';
import { useNow, useScreenData } from '@/state';
import { LoadFailure, Screen, useLastKnown, useStable } from '@/ui';
import { SourceHealthBanner } from './banners/SourceHealthBanner';
import { TripBanner } from './banners/TripBanner';
import { useShelf } from './films/useShelf';
import { HomeGreeting } from './greeting/HomeGreeting';
import { HomeBlocks } from './HomeBlocks';
import { Loading, NoSource } from './HomeStates';
import { isEvening } from './home-rules';

export function Home() {
  const now = useNow(MINUTE_MS);
  const { data, loading, error, reload } = useScreenData(({ home }) => home.home(), [], {
    reloadOn: [onAirSlot(now)],
  });
  const feed = useStable(data);
  // The feed goes for a moment when the adult lock closes, which must not close an article or a sheet.
  const lastFeed = useLastKnown(feed ?? null);
  // The shelf and the evening's match are read along with the feed: after it, they would push the page down.
  const shelf = useShelf();

  return (
    <Screen testID="home">
      <HomeGreeting view={feed ?? null} now={now} />
      <SourceHealthBanner />
      <TripBanner />
      {lastFeed?.hasLibrary !== false && <MatchEveningHome isHeldBack={!lastFeed} />}
      {!lastFeed && loading && <Loading />}
      {!feed && loading && lastFeed?.hasLibrary && <HeroSkeleton />}
      {!feed && error && (
        <LoadFailure
          title="L’accueil n’a pas pu se charger"
          text="La lecture de la bibliothèque a échoué. Réessayez dans un instant."
          onRetry={reload}
        />
      )}
      {lastFeed &&
        (lastFeed.hasLibrary ? (
          <HomeBlocks feed={lastFeed} isWithheld={!feed} shelf={shelf} isEvening={isEvening(now)} />
        ) : (
          <NoSource />
        ))}
    </Screen>
  );
}
