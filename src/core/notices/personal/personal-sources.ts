/*
 * Gathers what the personal notices are planned from: the series a viewer has started, and the
 * unwatched titles that suit each envie. Both exported functions take the dependencies once and
 * return an async reader that queries the store and the catalogue on every call. Reads run one
 * after another, yielding to the optional slicer, so that a long pass doesn't hold up the rest.
 * For envies, posters are listed by genre or search term, stripped of duplicates and watched
 * titles, then checked against the envie's words and, as a last resort, the credits.
 */
import { type Logger, orNull, seriesIdOfEpisode, type TimeSlicer, uniqueBy } from '@/core/base';
import { coveredGenres, type InterestsService, matchFilm, watchedIds } from '@/core/interests';
import type { HistoryRepository, Interest, InterestKind, VodKind } from '@/core/store';
import { episodesOf, type Poster, VOD_KINDS, type VodService } from '@/core/vod';
import type { StartedSeries } from './new-episodes';
import type { EnvieTitle, EnvieTitles } from './title-arrivals';

const STARTED_SERIES_LIMIT = 8;
/**
 * Read in episodes, not series: a viewer whose last 64 viewings all belong to one series gets that
 * single series, well under the limit of eight.
 */
const RECENT_EPISODES_READ = 64;
const LISTS_PER_KIND = 3;
const TITLES_PER_LIST = 24;
/**
 * Envies of other kinds get no entry at all in the result, not even an empty one.
 */
const ENVIE_KINDS: readonly InterestKind[] = ['genre', 'show', 'keyword'];

type Texts = readonly (string | null)[];

export type PersonalSourceDeps = {
  interests: Pick<InterestsService, 'list'>;
  vod: Pick<VodService, 'series' | 'genreNames' | 'list'>;
  history: HistoryRepository;
  /**
   * Answers with the ids that are adult, so an id absent from the set is kept.
   */
  adultSeries(ids: readonly string[]): Promise<ReadonlySet<string>>;
  /** By title id, the texts that name its directors and cast. */
  creditsOf(titles: readonly Pick<Poster, 'kind' | 'id'>[]): Promise<ReadonlyMap<string, Texts>>;
  slicer?: TimeSlicer;
  logger?: Logger;
};

/** The series watched last, with the episodes they have now. One that can't be read is left out. */
export function startedSeriesSource({ vod, history, adultSeries, slicer, logger }: PersonalSourceDeps) {
  return async (refresh: boolean): Promise<StartedSeries[]> => {
    const viewings = await history.recent('series-episode', RECENT_EPISODES_READ);
    // Episode ids that yield no series id vanish here, and the Set keeps each series at the place
    // of its first viewing in the list.
    const ids = [...new Set(viewings.flatMap(({ itemId }) => seriesIdOfEpisode(itemId) ?? []))];
    const adultIds = await adultSeries(ids);
    const started: StartedSeries[] = [];
    // Adult series go before the cut, so they don't use up places. A series that fails to load or
    // has no episodes does use one: with eight candidates and two failures, six come back.
    for (const id of ids.filter((candidate) => !adultIds.has(candidate)).slice(0, STARTED_SERIES_LIMIT)) {
      await slicer?.maybeYield();
      const view = await orNull(() => vod.series(id, { refresh }), logger, 'series_failed');
      if (!view) continue;
      const episodes = episodesOf(view.seasons).map(({ episode: { season, episode } }) => ({
        season,
        episode,
      }));
      // Its panel didn't answer: recorded as empty, it would announce every episode as new the next time.
      if (episodes.length === 0) continue;
      started.push({ id, title: view.series.title, adult: false, episodes });
    }
    return started;
  };
}

/** The newest unwatched titles of each envie. */
export function envieTitlesSource(deps: PersonalSourceDeps) {
  return async (): Promise<EnvieTitles[]> => {
    const envies = (await deps.interests.list()).filter(
      ({ adult, kind }) => !adult && ENVIE_KINDS.includes(kind),
    );
    if (envies.length === 0) return [];
    const watched = await watchedIds(deps.history);
    // Only genre envies look at these names, so the empty lists are never read when there is no
    // such envie.
    const genres = envies.some(({ kind }) => kind === 'genre')
      ? await catalogueGenres(deps)
      : { movie: [], series: [] };

    const found: EnvieTitles[] = [];
    for (const envie of envies) {
      // Several terms or genres of one envie can list the same title.
      const posters = uniqueBy(await listPosters(deps, envie, genres), ({ id }) => id);
      const unwatched = posters.filter(({ id }) => !watched.has(id));
      // `listedIds` keeps every listed title, including the watched ones and those that turn out
      // not to fit, while `titles` holds just the ones worth announcing.
      found.push({
        interestId: envie.id,
        label: envie.label,
        kind: envie.kind,
        adult: false,
        titles: await fittingTitles(deps, envie, unwatched),
        listedIds: posters.map(({ id }) => id),
      });
    }
    return found;
  };
}

async function catalogueGenres({ vod, slicer }: PersonalSourceDeps): Promise<Record<VodKind, string[]>> {
  const namesOf = async (kind: VodKind) => {
    await slicer?.maybeYield();
    return vod.genreNames(kind);
  };
  return { movie: await namesOf('movie'), series: await namesOf('series') };
}

/** One list after the other: requested together, they would keep the screens' own reads waiting. */
async function listPosters(
  { vod, slicer }: PersonalSourceDeps,
  envie: Interest,
  genres: Record<VodKind, string[]>,
): Promise<Poster[]> {
  // Each kind adds at most 3 lists of 24 titles, so 72 posters before duplicates go. An envie with
  // five terms is searched by its first three.
  const posters: Poster[] = [];
  for (const kind of VOD_KINDS) {
    const searches =
      envie.kind === 'genre'
        ? coveredGenres(envie, genres[kind]).map((genre) => ({ genre }))
        : envie.terms.map((query) => ({ query }));
    for (const search of searches.slice(0, LISTS_PER_KIND)) {
      await slicer?.maybeYield();
      posters.push(
        ...(await vod.list(kind, { ...search, sort: 'recent', limit: TITLES_PER_LIST, curated: true })),
      );
    }
  }
  return posters;
}

/** The catalogue's search also finds parts of words, as "rome" in "Jérôme": such titles are left out. */
async function fittingTitles(
  { creditsOf }: PersonalSourceDeps,
  envie: Interest,
  posters: readonly Poster[],
): Promise<EnvieTitle[]> {
  const titleOf = ({ id, kind, title }: Poster, via: EnvieTitle['via']) => ({ id, kind, title, via });
  if (envie.kind === 'genre') return posters.map((poster) => titleOf(poster, 'genre'));

  // Each text is tried alone, as if it were a title, so a match can't come from two texts put
  // together. Null and empty texts never match.
  const isNamedIn = (texts: Texts) =>
    texts.some((text) => text && matchFilm(envie, { title: text, genres: [] }));
  // The set compares poster objects, not ids, so the loop below must go through the same `posters`
  // array. Credits are then requested just for titles that their own title, plot and genres don't
  // explain.
  const others = new Set(posters.filter(({ title, plot, genres }) => !isNamedIn([title, plot, ...genres])));
  const credits = await creditsOf([...others]);
  // Keeps the order of the lists. A title found neither in its words nor in its credits is
  // dropped.
  return posters.flatMap((poster) => {
    if (!others.has(poster)) return [titleOf(poster, 'words')];
    return isNamedIn(credits.get(poster.id) ?? []) ? [titleOf(poster, 'credits')] : [];
  });
}
