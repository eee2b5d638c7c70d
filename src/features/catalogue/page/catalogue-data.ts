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

export const RAIL_LENGTH = 18;
const HERO_COUNT = 5;
const BECAUSE = { rows: 2, length: 14 };
const IN_PROGRESS_LENGTH = { movie: 8, series: 12 };

/** What fills the first screen. */
type CatalogueTop = {
  view: CatalogueSummary;
  /** The films or the episodes in progress, the latest first. */
  resume: ContinueWatchingItem[];
  heroes: Poster[];
  forYou: ForYouPicks;
  because: BecauseRow[];
};

type LowerRails = {
  recent: Poster[];
  trends: Poster[];
  rails: GenreRail[];
  progress: VodAudioProgress;
  unconfirmed: Poster[];
};

export type CatalogueData = CatalogueTop & LowerRails;

const NO_LOWER_RAILS: LowerRails = {
  recent: [],
  trends: [],
  rails: [],
  progress: { running: false, examined: 0, total: 0 },
  unconfirmed: [],
};

/** The database runs one query at a time, so the top is read first and delivered without the rest. */
export async function readCatalogue(
  services: IvroServices,
  kind: VodKind,
  onTop: (top: CatalogueData) => void,
): Promise<CatalogueData> {
  const top = await readTop(services, kind);
  onTop({ ...top, ...NO_LOWER_RAILS });
  return { ...top, ...(await readLowerRails(services, kind)) };
}

async function readTop({ vod }: IvroServices, kind: VodKind): Promise<CatalogueTop> {
  const [view, resume, spotlights, forYou, because] = await Promise.all([
    vod.catalogue(kind),
    vod.continueWatching(IN_PROGRESS_LENGTH[kind], kind),
    vod.spotlights(kind, HERO_COUNT),
    vod.forYou([kind], RAIL_LENGTH),
    vod.becauseYouWatched([kind], BECAUSE.rows, BECAUSE.length),
  ]);
  return { view, resume, heroes: spotlights.filter(heroArtwork), forYou, because };
}

async function readLowerRails({ vod, importer }: IvroServices, kind: VodKind): Promise<LowerRails> {
  const [recent, trends, rails, progress, unconfirmed] = await Promise.all([
    // The hero, the picks and the trends may hold the newest, and aren't repeated.
    vod.list(kind, { sort: 'recent', limit: 3 * RAIL_LENGTH + HERO_COUNT }),
    vod.popular(kind, RAIL_LENGTH),
    vod.genreRails(kind),
    importer.vodAudioProgress(),
    vod.toConfirm(kind, { limit: RAIL_LENGTH }),
  ]);
  return { recent, trends, rails, progress, unconfirmed };
}
