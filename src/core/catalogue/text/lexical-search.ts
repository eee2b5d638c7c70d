/*
 * Ranks candidates against a typed query without an index. A query is first parsed into folded
 * terms and the categories they name; each candidate then gets the first tier that fits, from
 * exact name down to shared category, plus a small popularity bonus. Candidates that fit no tier
 * are left out.
 */
import { type CategoryId, compareFrench, fold, searchForm, spellOut } from '@/core/base';
import { CATEGORY_SYNONYMS } from '@/core/catalogue/tables/categories';

export type LexicalQuery = { raw: string; folded: string; terms: string[]; categories: CategoryId[] };

/** `popularity` is a rank: lower is better known. */
export type LexicalCandidate = { name: string; searchText: string; category: string; popularity: number };

export type LexicalReason = keyof typeof TIER_SCORES;

export type LexicalHit<T> = { item: T; score: number; reason: LexicalReason };

const TIER_SCORES = { exact: 100, prefix: 80, 'word-prefix': 65, name: 50, alias: 35, category: 15 };

// Smaller than the step between two tiers: popularity only orders within one.
const MAX_POPULARITY_BONUS = 5;
/**
 * The bonus reaches zero at rank 1000, since 1000 / 200 uses up all 5 points.
 */
const RANKS_PER_BONUS_POINT = 200;
const SPACES = / /g;

/**
 * Synonyms are folded because parseQuery looks them up with folded text. If two categories share a
 * synonym, the later one wins.
 */
const CATEGORY_BY_SYNONYM = new Map(
  Object.entries(CATEGORY_SYNONYMS).flatMap(([category, synonyms]) =>
    synonyms.map((synonym) => [fold(synonym), category as CategoryId] as const),
  ),
);

export function parseQuery(raw: string): LexicalQuery {
  const folded = fold(raw);
  const terms = folded ? folded.split(' ') : [];
  // The whole query is tried besides its terms, so that a synonym of several words, like "dessins
  // animés", is found. Unknown text adds nothing, because flatMap drops the empty array.
  const categories = [folded, ...terms].flatMap((text) => CATEGORY_BY_SYNONYM.get(text) ?? []);
  return { raw, folded, terms, categories: [...new Set(categories)] };
}

/** The candidates that match, best first. */
export function rankResults<T extends LexicalCandidate>(
  query: LexicalQuery,
  candidates: readonly T[],
): LexicalHit<T>[] {
  // An empty query must stop here: every name starts with an empty string, so all candidates would
  // match as "prefix".
  if (!query.folded) return [];
  const typed = { ...query, terms: query.terms.map(spellOut) };
  const hits: LexicalHit<T>[] = [];
  for (const item of candidates) {
    const reason = matchReason(typed, item);
    if (!reason) continue;
    const bonus = Math.max(0, MAX_POPULARITY_BONUS - item.popularity / RANKS_PER_BONUS_POINT);
    hits.push({ item, score: TIER_SCORES[reason] + bonus, reason });
  }
  return hits.sort((a, b) => b.score - a.score || compareFrench(a.item.name, b.item.name));
}

/**
 * The tests run from strictest to loosest and the first success returns, so their order must
 * follow TIER_SCORES.
 */
function matchReason({ terms, categories }: LexicalQuery, candidate: LexicalCandidate): LexicalReason | null {
  const name = searchForm(candidate.name);
  const searchText = spellOut(candidate.searchText);
  const compactName = name.replace(SPACES, '');
  const compactQuery = terms.join('');
  if (compactName === compactQuery) return 'exact';
  if (compactName.startsWith(compactQuery)) return 'prefix';
  const words = name.split(' ');
  // Terms may match words in any order, and two terms may match the same word.
  if (terms.every((term) => words.some((word) => word.startsWith(term)))) return 'word-prefix';
  if (terms.every((term) => name.includes(term))) return 'name';
  if (terms.every((term) => searchText.includes(term))) return 'alias';
  // The bars between spellings survive the removal of spaces, and one is added in front, so a
  // query typed without spaces matches only from the start of a spelling.
  if (`|${searchText.replace(SPACES, '')}`.includes(`|${compactQuery}`)) return 'alias';
  return categories.some((category) => category === candidate.category) ? 'category' : null;
}
