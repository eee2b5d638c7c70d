/*
 * Shows the highlighted titles in turn at the head of the catalogue, each with its buttons. The
 * kind of the first title picks the slide for all of them, and `resume` decides whether a slide
 * offers to start, to resume or to list the episodes. Both slides take their picture and texts
 * from `usePanel`.
 */
import { StyleSheet, View } from 'react-native';
import { dottedLine } from '@/core/base';
import { isAdultWork } from '@/core/cloud';
import type { ContinueWatchingItem, Poster } from '@/core/vod';
import { useFrench } from '@/features/languages';
import { heroArtwork, MediaHero, openVod, RotatingHero } from '@/features/posters';
import { useApp } from '@/state';
import { space } from '@/ui';
import type { CatalogueData } from './catalogue-data';
import { movieHeroLabel, seriesHeroAction } from './hero-actions';

type SlideProps = { item: Poster; resume: readonly ContinueWatchingItem[] };

export function CatalogueHero({ heroes, resume }: Pick<CatalogueData, 'heroes' | 'resume'>) {
  const [first] = heroes;
  if (!first) return null;
  // Chosen once for the whole rotation, so `heroes` must hold films only or series only.
  const Slide = first.kind === 'movie' ? MovieHero : SeriesHero;
  return (
    <View style={styles.hero}>
      <RotatingHero count={heroes.length}>
        {(index) => <Slide item={heroes[index] ?? first} resume={resume} />}
      </RotatingHero>
    </View>
  );
}

function MovieHero({ item, resume }: SlideProps) {
  const { services, playVod } = useApp();
  const panel = usePanel(item);
  return (
    <MediaHero
      {...panel}
      primaryLabel={movieHeroLabel(item.id, resume)}
      onPrimary={() => playVod(services.vod.movieRequest(item.id))}
      secondaryLabel="Détails"
      onSecondary={() => openVod(item)}
    />
  );
}

function SeriesHero({ item, resume }: SlideProps) {
  const { services, playVod } = useApp();
  // Calls a hook, so it has to stay above the early return below.
  const panel = usePanel(item);
  const { label, play } = seriesHeroAction(item.id, resume);
  const open = () => openVod(item);

  // Without an episode to resume, the main button opens the series. A second button would lead to
  // the same place, so there is none.
  if (!play) return <MediaHero {...panel} primaryLabel={label} primaryIcon={null} onPrimary={open} />;
  return (
    <MediaHero
      {...panel}
      primaryLabel={label}
      onPrimary={() => playVod(services.vod.episodeRequest(item.id, play.season, play.episode))}
      secondaryLabel="Épisodes"
      onSecondary={open}
    />
  );
}

/**
 * `isAdultWork` is passed along with the plot, so the translation is asked for with the title's
 * adult status.
 */
function usePanel(item: Poster) {
  return {
    imageUrl: heroArtwork(item),
    title: item.title,
    eyebrow: dottedLine('Pour vous', item.meta, item.badge),
    description: useFrench(item.plot, 'plot', 'curated', { adult: isAdultWork(item) }),
  };
}

const styles = StyleSheet.create({
  hero: { marginTop: space.s4 },
});
