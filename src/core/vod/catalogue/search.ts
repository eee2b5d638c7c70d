import { fold, groupBy, spellOut } from '@/core/base';
import { parseQuery } from '@/core/catalogue';
import type { EpisodeMatch, VodKind, VodListOptions } from '@/core/store';
import { viewerFilter } from '@/core/vod/filters';
import { type Poster, posterOf, postersOf } from '@/core/vod/poster';
import type { VodContext } from '@/core/vod/vod-deps';
import { seriesItem, workOf } from '@/core/vod/work';
import { candidateOf, itemsOf, type VodCandidate } from './candidate';
import { byCatalogueScore } from './catalogue-score';

const SEASON = / saison \d+$/;
const KIND_WORDS: Record<VodKind, ReadonlySet<string>> = {
  movie: new Set(['film', 'films']),
  series: new Set(['serie', 'series']),
};
/** Behind those, what rather tells which film, or when. "Serie A" is a league. */
const NEVER_FIRST: Record<VodKind, ReadonlySet<string>> = {
  movie: new Set(['de', 'du', 'd', 'en', 'a', 'au', 'ce']),
  series: new Set(['a']),
};
const FOR_WHOM = new Set(['pour', 'les']);
const MAX_TITLES_READ = 60;

export type EpisodeHit = Omit<EpisodeMatch, 'series'> & { series: Poster };

/** `asTyped` is for a wish: its words say what a work is like, more than how it is called. */
export type SearchOptions = Pick<VodListOptions, 'asTyped'>;

export type VodSearchResult = {
  movies: Poster[];
  series: Poster[];
  episodes: EpisodeHit[];
  /** All the matching works, listed or not. */
  totals: { movies: number; series: number };
};

export async function searchCatalogue(
  context: VodContext,
  query: string,
  limit: number,
  { asTyped = false }: SearchOptions = {},
): Promise<VodSearchResult> {
  const typed = wordsOf(query);
  if (typed.length === 0) return { movies: [], series: [], episodes: [], totals: { movies: 0, series: 0 } };

  const { vod } = context.store;
  const filter = await viewerFilter(context);
  const find = async (kind: VodKind) => {
    const terms = await searchTerms(context, kind, query, asTyped);
    const { found, total } = await vod.search(kind, filter, terms, limit, asTyped);
    // A film asked for by its title comes before newer and better rated ones.
    const groups = [...groupBy(found, ({ distance }) => distance).values()];
    const posters = groups.flatMap((group) =>
      rankedPosters(
        group.map(({ item }) => candidateOf(item)),
        context.now(),
      ),
    );
    return { posters, total };
  };
  const [movies, series, episodes] = await Promise.all([
    find('movie'),
    find('series'),
    vod.searchEpisodes(typed, filter, limit),
  ]);
  return {
    movies: movies.posters,
    series: series.posters,
    episodes: episodes.map((match) => ({ ...match, series: posterOf(seriesItem(match.series)) })),
    totals: { movies: movies.total, series: series.total },
  };
}

/**
 * "Kaamelott saison 2" asks for a series whose title tells no season. Where a title does, as that of a panel that
 * lists each season on its own, all the words are kept.
 */
export async function searchTerms(
  context: VodContext,
  kind: VodKind,
  query: string,
  asTyped = false,
): Promise<string[]> {
  const typed = asTyped ? wordsOf(query) : await withoutKind(context, kind, wordsOf(query));
  const terms = wordsOf(typed.join(' ').replace(SEASON, ''));
  if (kind === 'movie' || terms.length === typed.length) return typed;
  const options = { terms: typed, asTyped, limit: 1 };
  const named = await context.store.vod.list(kind, await viewerFilter(context), options);
  return named.length > 0 ? typed : terms;
}

/** "Film Titanic" asks for "Titanic", but "film Simpson" for "Les Simpson, le film". */
async function withoutKind(context: VodContext, kind: VodKind, typed: string[]): Promise<string[]> {
  const [first = '', ...title] = typed;
  if (!KIND_WORDS[kind].has(first) || !mayBeTitle(kind, title)) return typed;
  const options = { terms: typed, wholeWords: true, limit: MAX_TITLES_READ };
  const found = await context.store.vod.list(kind, await viewerFilter(context), options);
  // They may also hold a word in their genres.
  const isNamedSo = found.some((item) => {
    const words = new Set(wordsOf(workOf(item).title).map(spellOut));
    return typed.every((word) => words.has(spellOut(word)));
  });
  return isNamedSo ? typed : title;
}

/** "Film ce soir", "film d’action" and "film pour les enfants" name none. */
function mayBeTitle(kind: VodKind, words: readonly string[]): boolean {
  const [first] = words;
  if (first === undefined || NEVER_FIRST[kind].has(first)) return false;
  return words.some((word) => !FOR_WHOM.has(word) && parseQuery(word).categories.length === 0);
}

export function rankedPosters(works: readonly VodCandidate[], now: number): Poster[] {
  return postersOf(itemsOf(byCatalogueScore(works, now)));
}

function wordsOf(text: string): string[] {
  return fold(text).split(' ').filter(Boolean);
}
