import { fold, MINUTE_MS, searchForm, uniqueBy } from '@/core/base';
import { parseQuery, rankResults } from '@/core/catalogue';
import type { EmbeddingSource, Store, VodFilter, VodItem, VodKind, Work } from '@/core/store';
import { hasRatings, type Poster, posterOf, vodFilterFor, workOf } from '@/core/vod';
import {
  type Candidates,
  type Question,
  type RankedHit,
  rankCandidates,
  type SemanticHit,
} from './candidates';
import type { NaturalQuery, QueryConstraints } from './query/natural-query';
import { FAMILY_GENRE_MATCHES, FAMILY_SHELF_MATCHES } from './query/word-tables';
import { type FitSubject, isGenreOf } from './ranking/fit-constraints';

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
    rankedHits(
      store,
      source,
      tellsOnlyAudience(question.nl) ? { ...question, texts: [], nearest: [] } : question,
    ),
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
  if (!wish.includes(' ')) return [];
  const named = posters.filter(({ title }) => searchForm(title) === wish);
  const ids = named.map(({ id }) => id);
  const visibleIds = await source.visibleVodIds(kind, ids, filter);
  return named.filter(({ id }) => visibleIds.has(id));
}

/** "Un film pour les enfants" isn't about children: neither titles nor plots tell whom a work is for. */
function tellsOnlyAudience({ constraints, isConstraintsOnly }: NaturalQuery): boolean {
  return isConstraintsOnly && constraints.audience !== null && constraints.genres.length === 0;
}

/**
 * The titles and the index only hold some of the works that fit. So a wish for nothing but a genre, a period or
 * a length is completed with the best rated ones, and so is one that nothing else answers.
 */
async function rankedHits(
  store: Store,
  source: EmbeddingSource,
  question: VodQuestion,
): Promise<SemanticHit<Poster>[]> {
  const { nl, kind, nearest, filter, hasRanking, limit } = question;
  const rank = async (lexical: readonly string[]) => {
    const ids = [...new Set([...lexical, ...nearest.map(({ id }) => id)])];
    const visibleIds = await source.visibleVodIds(kind, ids, filter);
    return rankCandidates(question, toCandidates(await store.vod.getMany(kind, [...visibleIds])), lexical);
  };

  const byTitle = idsByTitle(question);
  const byCredits = await idsByCredits(store, question);
  const byWords = [...byTitle, ...byCredits];
  const hits = await rank(byWords);
  // Where a genre is asked for, "Noël en Laponie" may be no cartoon. A missing length or year matters less than
  // the name: "un film court avec Bourvil" is still one of his.
  const mayBeUnsure = nl.constraints.genres.length > 0 ? byTitle : byWords;
  const isAnswered = nl.isConstraintsOnly
    ? hits.filter(({ isSure }) => isSure).length >= limit
    : hits.some(({ item, isSure }) => isSure || mayBeUnsure.includes(item.id)) || hasRanking;
  const ranked = isAnswered
    ? hits
    : await rank([...byWords, ...(await bestRated(store, kind, nl.constraints))]);
  // For "une comédie avec Bourvil", the index finds comedies without him too. Without a genre, a single word may be no
  // name: "un film de Noël".
  const isNamed = ({ item, isSure }: RankedHit<Poster>) => isSure && byCredits.includes(item.id);
  return nl.constraints.genres.length > 0 || nl.subjects.join(' ').includes(' ')
    ? [...ranked.filter(isNamed), ...ranked.filter((hit) => !isNamed(hit))]
    : ranked;
}

function vodSubject(item: VodItem): FitSubject {
  const { year, genres, audioLanguages } = workOf(item);
  const durationMs = item.movie?.durationMs;
  const durationMin = durationMs ? Math.round(durationMs / MINUTE_MS) : null;
  return { kind: item.kind, year, durationMin, genres, audioLanguages };
}

/** Only the works whose title holds the words. */
function idsByTitle({ texts, posters }: VodQuestion): string[] {
  const titles = posters.map(({ id, title }, popularity) => ({
    id,
    name: title,
    category: 'autres',
    popularity,
    searchText: fold(title),
  }));
  return texts.flatMap((text) => rankResults(parseQuery(text), titles).map(({ item }) => item.id));
}

/**
 * The works whose title and credits name all that was asked for, or else those of the people named. The catalogue
 * search also finds a genre, or a part of a name: "pont" in "Dupont".
 */
async function idsByCredits({ vod }: Store, { nl, kind, posters }: VodQuestion): Promise<string[]> {
  if (nl.subjects.length + nl.asides.length === 0) return [];
  const ids = posters.map(({ id }) => id);
  const works = (await vod.getMany(kind, ids)).map(workOf);
  // Whole names only: "une grande comédie" isn't one with Ariana Grande.
  const people = new Set(works.flatMap((work) => peopleOf(work).split(/ · |, /)).map(searchForm));
  const asides = nl.asides.map(searchForm);
  const subjects = nl.subjects.map(searchForm);
  const names = [...asides.filter((name) => people.has(name)), ...subjects];
  if (names.length === 0) return [];
  const idsNaming = (phrases: readonly string[], textOf: (work: Work) => string) => {
    const texts = new Map(works.map((work) => [work.id, ` ${searchForm(textOf(work))} `]));
    const idsHolding = (wanted: readonly string[]) =>
      ids.filter((id) => wanted.every((phrase) => texts.get(id)?.includes(` ${phrase} `)));
    // "Chris Evans" isn't Chris Pratt and Luke Evans, but "Bourvil Funès" are two people.
    const found = idsHolding(phrases);
    return found.length > 0 ? found : idsHolding(phrases.join(' ').split(' '));
  };
  const holdingAll = idsNaming([...asides, ...subjects], namesOf);
  // Beside a genre, the words before the names mostly describe: "une grande comédie avec Bourvil".
  if (nl.constraints.genres.length > 0) return [...holdingAll, ...idsNaming(names, namesOf)];
  if (holdingAll.length > 0) return holdingAll;
  // "Un beau film de Noël" is one by its title, "un film drôle avec une femme" isn't.
  return idsNaming(names, nl.isForCast ? peopleOf : namesOf);
}

function namesOf(work: Work): string {
  return `${work.title} ${peopleOf(work)}`;
}

function peopleOf({ credits, directors = [], cast = [] }: Work): string {
  return [credits, ...directors, ...cast].join(', ');
}

/** First those that surely fit, then those whose length may not be known, then the best of all. */
async function bestRated(store: Store, kind: VodKind, wanted: QueryConstraints): Promise<string[]> {
  const { kv, vod } = store;
  const { yearFrom, yearTo, minDurationMin, maxDurationMin } = wanted;
  const filter = vodFilterFor(await kv.preferences(), false);
  const sort = (await hasRatings(store, kind, filter)) ? 'rating' : 'recent';
  const names = (await vod.genres(kind, filter)).map(({ genre }) => genre);
  const genres = genreChoices(wanted).map((parts) => parts && names.filter((name) => isGenreOf(parts, name)));
  const length = {
    minDurationMs: minDurationMin && minDurationMin * MINUTE_MS,
    maxDurationMs: maxDurationMin && maxDurationMin * MINUTE_MS,
  };
  const hasLength = minDurationMin !== null || maxDurationMin !== null;
  const fitting = genres.flatMap((anyGenre) =>
    (hasLength ? [length, {}] : [{}]).map((bounds) => ({ anyGenre, yearFrom, yearTo, ...bounds })),
  );
  const lists = [...fitting, {}].map((options) =>
    vod.list(kind, filter, { ...options, sort, limit: CONSTRAINT_POOL }),
  );
  return (await Promise.all(lists)).flat().map((item) => workOf(item).id);
}

/** Parts of the genres' names, the best choice first. `undefined` is any genre. */
function genreChoices({ genres, audience }: QueryConstraints): (readonly string[] | undefined)[] {
  if (genres.length > 0) return [genres.flatMap(({ matches }) => matches)];
  return audience === null ? [undefined] : [FAMILY_SHELF_MATCHES, FAMILY_GENRE_MATCHES, undefined];
}

function toCandidates(items: readonly VodItem[]): Candidates<Poster> {
  return new Map(items.map((item) => [workOf(item).id, { item: posterOf(item), subject: vodSubject(item) }]));
}
