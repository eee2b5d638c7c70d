import { fold, MINUTE_MS, searchForm, uniqueBy } from '@/core/base';
import { parseQuery, rankResults } from '@/core/catalogue';
import type { EmbeddingSource, Store, VodFilter, VodItem, VodKind } from '@/core/store';
import { type Poster, posterOf, vodFilterFor, workOf } from '@/core/vod';
import { type Candidates, type Question, rankCandidates, type SemanticHit } from './candidates';
import type { FitSubject } from './ranking/fit-constraints';

const CONSTRAINT_POOL = 600;

export type VodQuestion = Question & {
  kind: VodKind;
  /** What the catalogue search found, by title, credits or genre. */
  posters: readonly Poster[];
  filter: VodFilter;
  /** Whether the index took part in this search, for any kind. */
  hasRanking: boolean;
};

/** The best hits for one kind. A work asked for by its whole title leads them. */
export async function vodHits(
  store: Store,
  source: EmbeddingSource,
  question: VodQuestion,
): Promise<SemanticHit<Poster>[]> {
  const [named, ranked] = await Promise.all([
    namedWorks(source, question),
    rankedHits(store, source, question),
  ]);
  const hits = [...named.map((item) => ({ item, reason: null })), ...ranked];
  return uniqueBy(hits, ({ item }) => item.id).slice(0, question.limit);
}

/**
 * The words of a title say little of the work: "Wonder Woman 1984" is from 2020, and "La Guerre des étoiles"
 * isn't a war film. A single word such as "western" asks for the genre, even where a work has that title.
 */
async function namedWorks(
  source: EmbeddingSource,
  { nl, kind, posters, filter }: VodQuestion,
): Promise<Poster[]> {
  const wish = searchForm(nl.raw);
  if (!nl.hasConstraints || !wish.includes(' ')) return [];
  const named = posters.filter(({ title }) => searchForm(title) === wish);
  const ids = named.map(({ id }) => id);
  const visibleIds = await source.visibleVodIds(kind, ids, filter);
  return named.filter(({ id }) => visibleIds.has(id));
}

/** When neither words nor meaning give anything to go by, returns the best-rated titles that fit. */
async function rankedHits(
  store: Store,
  source: EmbeddingSource,
  question: VodQuestion,
): Promise<SemanticHit<Poster>[]> {
  const { nl, kind, nearest, filter, hasRanking } = question;
  const rank = async (lexical: readonly string[]) => {
    const ids = [...new Set([...lexical, ...nearest.map(({ id }) => id)])];
    const visibleIds = await source.visibleVodIds(kind, ids, filter);
    return rankCandidates(question, toCandidates(await store.vod.getMany(kind, [...visibleIds])), lexical);
  };

  const byTitle = lexicalIds(question);
  const isConstraintsOnly = nl.hasConstraints && !nl.semanticText;
  if (!isConstraintsOnly) {
    const hits = await rank(byTitle);
    if (hits.length > 0 || hasRanking) return hits;
  }
  return rank([...byTitle, ...(await constraintPool(store, kind))]);
}

function vodSubject(item: VodItem): FitSubject {
  const { year, genres, audioLanguages } = workOf(item);
  const durationMs = item.movie?.durationMs;
  const durationMin = durationMs ? Math.round(durationMs / MINUTE_MS) : null;
  return { kind: item.kind, year, durationMin, genres, audioLanguages };
}

/** Only the works whose title holds the words. */
function lexicalIds({ texts, posters }: VodQuestion): string[] {
  const titles = posters.map(({ id, title }, popularity) => ({
    id,
    name: title,
    category: 'autres',
    popularity,
    searchText: fold(title),
  }));
  return texts.flatMap((text) => rankResults(parseQuery(text), titles).map(({ item }) => item.id));
}

async function constraintPool({ kv, vod }: Store, kind: VodKind): Promise<string[]> {
  const filter = vodFilterFor(await kv.preferences(), false);
  const best = await vod.list(kind, filter, { sort: 'rating', limit: CONSTRAINT_POOL });
  return best.map((item) => workOf(item).id);
}

function toCandidates(items: readonly VodItem[]): Candidates<Poster> {
  return new Map(items.map((item) => [workOf(item).id, { item: posterOf(item), subject: vodSubject(item) }]));
}
