import type { VodAudioProgress } from '@/core/import';
import type { IvroServices } from '@/core/services';
import type { VodKind } from '@/core/store';
import type {
  BecauseRow,
  CatalogueSummary,
  ContinueWatchingItem,
  ForYouPicks,
  GenreRail,
  Poster,
} from '@/core/vod';
import { heroArtwork } from '@/features/posters';

const RAIL_LENGTH = 18;
const HERO_COUNT = 5;
const BECAUSE = { rows: 2, length: 14 };
const IN_PROGRESS = { movie: { kind: 'movie', limit: 8 }, series: { kind: 'episode', limit: 12 } } as const;

export type CatalogueData = {
  view: CatalogueSummary;
  recent: Poster[];
  trends: Poster[];
  rails: GenreRail[];
  /** The films or the episodes in progress, the latest first. */
  resume: ContinueWatchingItem[];
  heroes: Poster[];
  forYou: ForYouPicks;
  because: BecauseRow[];
  progress: VodAudioProgress;
  unconfirmed: Poster[];
};

export async function readCatalogue({ vod, importer }: IvroServices, kind: VodKind): Promise<CatalogueData> {
  const [view, recent, trends, rails, inProgress, spotlights, forYou, because, progress, unconfirmed] =
    await Promise.all([
      vod.catalogue(kind),
      vod.list(kind, { sort: 'recent', limit: RAIL_LENGTH }),
      vod.popular(kind, RAIL_LENGTH),
      vod.genreRails(kind),
      vod.continueWatching(IN_PROGRESS[kind].limit),
      vod.spotlights(kind, HERO_COUNT),
      vod.forYou([kind], RAIL_LENGTH),
      vod.becauseYouWatched([kind], BECAUSE.rows, BECAUSE.length),
      importer.vodAudioProgress(),
      vod.toConfirm(kind, { limit: RAIL_LENGTH }),
    ]);
  const resume = inProgress.filter((item) => item.kind === IN_PROGRESS[kind].kind);
  const heroes = spotlights.filter(heroArtwork);
  return { view, recent, trends, rails, resume, heroes, forYou, because, progress, unconfirmed };
}
