/*
 * Merges a ranking by words and a ranking by meaning into one list of hits. Positions count, not
 * the original scores, so the two searches need no common scale. Each key gets a fused score, its
 * item is checked against the constraints, and the survivors are sorted before the limit cuts the
 * list.
 */
import type { NaturalQuery } from '@/core/cloud/ai/assistant/query/natural-query';
import { type Fit, type FitSubject, fitConstraints } from './fit-constraints';

/**
 * Softens the lead of the top places: the first is worth 1/61 and the second 1/62.
 */
const RRF_K = 60;
const QUOTED_KEYWORDS = 3;

export type FusedHit<Item> = {
  key: string;
  item: Item;
  score: number;
  fit: Exclude<Fit, 'fail'>;
  source: 'lexical' | 'semantic' | 'both';
  /** Set when the meaning, more than the words, brought the item up. */
  reason: string | null;
};

export type HybridRequest<Item> = {
  nl: NaturalQuery;
  /** Only these can appear in the result. */
  items: ReadonlyMap<string, Item>;
  lexical: readonly string[];
  semantic: readonly string[];
  subjectOf: (item: Item) => FitSubject;
  limit: number;
};

/** Fuses two rankings. What is known not to fit is dropped, and what surely fits comes first. */
export function hybridRank<Item>({
  nl,
  items,
  subjectOf,
  limit,
  ...lists
}: HybridRequest<Item>): FusedHit<Item>[] {
  // Unknown and repeated keys go before ranks are given, so they don't push the others down.
  const known = (keys: readonly string[]) => [...new Set(keys)].filter((key) => items.has(key));
  const lexical = known(lists.lexical);
  const semantic = known(lists.semantic);
  const lexicalRanks = ranksOf(lexical);
  const semanticRanks = ranksOf(semantic);

  const hits: FusedHit<Item>[] = [];
  for (const [key, score] of reciprocalRankFusion([lexical, semantic])) {
    const item = items.get(key);
    if (item === undefined) continue;
    const fit = fitConstraints(nl.constraints, subjectOf(item));
    if (fit === 'fail') continue;
    // A key missing from a list ranks behind everything in it, so a hit found by meaning alone
    // gets a reason. Equal ranks give none, because the comparison below is strict.
    const byWords = lexicalRanks.get(key) ?? Number.POSITIVE_INFINITY;
    const byMeaning = semanticRanks.get(key) ?? Number.POSITIVE_INFINITY;
    const source = sourceOf(lexicalRanks.has(key), semanticRanks.has(key));
    hits.push({
      key,
      item,
      score,
      fit,
      source,
      reason: byMeaning < byWords ? semanticReason(nl.keywords) : null,
    });
  }
  return hits.sort(byFitThenScore).slice(0, limit);
}

function reciprocalRankFusion(lists: readonly (readonly string[])[], k = RRF_K): Map<string, number> {
  const scores = new Map<string, number>();
  for (const list of lists) {
    for (const [rank, key] of [...new Set(list)].entries()) {
      // Ranks start at 0. A key placed second in both lists scores 1/62 + 1/62.
      scores.set(key, (scores.get(key) ?? 0) + 1 / (k + rank + 1));
    }
  }
  return scores;
}

function semanticReason(keywords: readonly string[]): string {
  if (keywords.length === 0) return 'Ressemble à votre recherche';
  return `Ressemble à votre recherche : ${keywords.slice(0, QUOTED_KEYWORDS).join(', ')}`;
}

/** The hits that score within `window` of the best one that may fit. */
export function semanticWindow(
  hits: readonly { id: string; score: number }[],
  fitOf: (id: string) => Fit,
  window: number,
): string[] {
  // The hits must come best first, as the first possible one sets the top score. A better hit that
  // fails doesn't narrow the window.
  const possible = hits.filter(({ id }) => fitOf(id) !== 'fail');
  const topScore = possible[0]?.score ?? 0;
  return possible.filter(({ score }) => score >= topScore - window).map(({ id }) => id);
}

function ranksOf(keys: readonly string[]): Map<string, number> {
  return new Map(keys.map((key, rank) => [key, rank]));
}

function sourceOf(isLexical: boolean, isSemantic: boolean): FusedHit<unknown>['source'] {
  // The keys come from the fused lists, so one that is not lexical must be semantic.
  if (!isLexical) return 'semantic';
  return isSemantic ? 'both' : 'lexical';
}

function byFitThenScore(a: FusedHit<unknown>, b: FusedHit<unknown>): number {
  // A sure fit beats a higher score. The key settles equal scores, which keeps the order the same
  // whichever list came first.
  return Number(b.fit === 'pass') - Number(a.fit === 'pass') || b.score - a.score || (a.key < b.key ? -1 : 1);
}
