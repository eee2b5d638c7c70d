/*
 * Shows the rotating hero at the top of home, with one panel for each picked slide. The slides are
 * picked once from the feed alone to see whether they are enough, then again with fallback films
 * added when they are not. The item ids of the final list drive the position, so the shown title
 * can be followed through a reload. A panel's buttons depend on its item: a film plays, a series
 * resumes at an episode or opens its page.
 */
import { dottedLine } from '@/core/base';
import { isAdultWork } from '@/core/cloud';
import type { HomeModule } from '@/core/home';
import { heroCandidates } from '@/features/home/home-rules';
import { useFrench } from '@/features/languages';
import {
  type HeroSlide,
  heroArtwork,
  heroDescription,
  MediaHero,
  openVod,
  pickHeroSlides,
  RotatingHero,
  useTagline,
} from '@/features/posters';
import { useApp, useScreenData } from '@/state';
import { useSlidePosition } from './useSlidePosition';

const ENOUGH_SLIDES = 3;
const FALLBACK_FILMS = 24;

/** The feed's own titles, topped up with the best-rated films when they are too few. */
export function HomeHero({ modules }: { modules: readonly HomeModule[] }) {
  const { featured, pool } = heroCandidates(modules);
  // With two slides from the feed this is true and the films are fetched; with three it is false
  // and the loader returns an empty list without calling vod.list.
  const needsFallback = pickHeroSlides(featured, pool).length < ENOUGH_SLIDES;
  const { data: fallback = [] } = useScreenData(
    async ({ vod }) => (needsFallback ? vod.list('movie', { sort: 'rating', limit: FALLBACK_FILMS }) : []),
    [needsFallback],
  );
  // Fallback films go after the feed's pool. Until they load, the default empty list leaves the
  // hero with the feed's slides alone.
  const slides = pickHeroSlides(featured, needsFallback ? [...pool, ...fallback] : pool);
  const [position, setPosition] = useSlidePosition(slides.map(({ item }) => item.id));

  return (
    <RotatingHero count={slides.length} index={position} onIndex={setPosition}>
      {(index) => slides[index] && <FeaturedHero {...slides[index]} />}
    </RotatingHero>
  );
}

function FeaturedHero({ item, play }: HeroSlide) {
  const { services, playVod } = useApp();
  const plot = useFrench(item.plot, 'plot', 'curated', { adult: isAdultWork(item) });
  const isFilm = item.kind === 'movie';
  const open = () => openVod(item);
  // Built before the first return because useTagline is a hook, which must run on every render
  // whatever the kind of item.
  const panel = {
    imageUrl: heroArtwork(item),
    title: item.title,
    eyebrow: dottedLine('Pour vous', isFilm ? item.meta : 'Série', item.badge),
    description: heroDescription(plot, useTagline(item)),
    listItem: item,
  };

  if (isFilm) {
    return (
      <MediaHero
        {...panel}
        primaryLabel="Lecture"
        onPrimary={() => playVod(services.vod.movieRequest(item.id))}
        secondaryLabel="Détails"
        onSecondary={open}
      />
    );
  }
  // A series without a play position has no episode to resume, so its one button opens the series.
  if (!play) return <MediaHero {...panel} primaryLabel="Épisodes" primaryIcon={null} onPrimary={open} />;
  return (
    <MediaHero
      {...panel}
      primaryLabel={`Continuer S${play.season} É${play.episode}`}
      onPrimary={() => playVod(services.vod.episodeRequest(item.id, play.season, play.episode))}
      secondaryLabel="Épisodes"
      onSecondary={open}
    />
  );
}
