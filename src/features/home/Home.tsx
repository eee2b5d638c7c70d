import { MINUTE_MS } from '@/core/base';
import { useNow, useScreenData } from '@/state';
import { LoadFailure, Screen, useStable } from '@/ui';
import { SourceHealthBanner } from './banners/SourceHealthBanner';
import { TripBanner } from './banners/TripBanner';
import { useShelf } from './films/useShelf';
import { HomeGreeting } from './greeting/HomeGreeting';
import { HomeBlocks } from './HomeBlocks';
import { LoadingRow, NoSource } from './HomeStates';
import { isEvening } from './home-rules';

export function Home() {
  const { data, loading, error, reload } = useScreenData(({ home }) => home.home(), []);
  const feed = useStable(data);
  // Read along with the feed: arriving after it, the shelf would push the whole page down.
  const shelf = useShelf();
  const now = useNow(MINUTE_MS);

  return (
    <Screen testID="home">
      <HomeGreeting view={feed ?? null} now={now} />
      <SourceHealthBanner />
      <TripBanner />
      {!feed && loading && <LoadingRow />}
      {!feed && error && (
        <LoadFailure
          title="L’accueil n’a pas pu se charger"
          text="La lecture de la bibliothèque a échoué. Réessayez dans un instant."
          onRetry={reload}
        />
      )}
      {feed &&
        (feed.hasLibrary ? (
          <HomeBlocks feed={feed} shelf={shelf} isEvening={isEvening(now)} />
        ) : (
          <NoSource />
        ))}
    </Screen>
  );
}
