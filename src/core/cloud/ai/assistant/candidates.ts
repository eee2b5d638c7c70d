import type { EmbeddingHit } from '@/core/store';
import type { NaturalQuery } from './query/natural-query';
import { type FitSubject, fitConstraints } from './ranking/fit-constraints';
import { hybridRank, semanticWindow } from './ranking/hybrid-rank';

const SEMANTIC_SCORE_WINDOW = 0.25;
/** How many hits a lexical search is asked for, per text. */
export const LEXICAL_BATCH = 60;

/** `reason` is set when the meaning, more than the title, brought the item up. */
export type SemanticHit<Item> = { item: Item; reason: string | null };

/** `isSure` is false when the item lacks the data to tell whether it fits. */
export type RankedHit<Item> = SemanticHit<Item> & { isSure: boolean };

/** The query for one kind of item. */
export type Question = {
  nl: NaturalQuery;
  /** What the lexical searches are given. */
  texts: readonly string[];
  /** The items of that kind that the index finds nearest, the closest first. */
  nearest: readonly EmbeddingHit[];
  limit: number;
};

/** By id, the items that may be shown. */
export type Candidates<Item> = Map<string, { item: Item; subject: FitSubject }>;

export function rankCandidates<Item>(
  { nl, nearest, limit }: Question,
  candidates: Candidates<Item>,
  lexical: readonly string[],
): RankedHit<Item>[] {
  const fitOf = (id: string) => {
    const candidate = candidates.get(id);
    return candidate ? fitConstraints(nl.constraints, candidate.subject) : 'fail';
  };
  const semantic = semanticWindow(nearest, fitOf, SEMANTIC_SCORE_WINDOW);
  const fused = hybridRank({
    nl,
    items: candidates,
    lexical,
    semantic,
    subjectOf: ({ subject }) => subject,
    limit,
  });
  return fused.map(({ item: { item }, reason, fit }) => ({ item, reason, isSure: fit === 'pass' }));
}
