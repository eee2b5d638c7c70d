import { uniqueBy } from '@/core/base';
import type { Store, VodFilter, VodItem, VodKind, VodListOptions, Work } from '@/core/store';
import { workIdOf, workOf } from '@/core/vod/work';

/** A film or a series as the rankings see it. */
export type VodCandidate = Pick<
  Work,
  'id' | 'title' | 'genres' | 'audioLanguages' | 'year' | 'rating' | 'addedAt'
> & { item: VodItem };

type Shortlist = Pick<VodListOptions, 'maxDurationMs'> & { bestRated: number; newest: number };

export function candidateOf(item: VodItem): VodCandidate {
  const { id, title, genres, audioLanguages, year, rating, addedAt } = workOf(item);
  return { id, title, genres, audioLanguages, year, rating, addedAt, item };
}

export function itemsOf(candidates: readonly VodCandidate[]): VodItem[] {
  return candidates.map(({ item }) => item);
}

/** For each kind its best rated works, then its newest; every work once. */
export async function readShortlist(
  { vod }: Store,
  kinds: readonly VodKind[],
  filter: VodFilter,
  { bestRated, newest, ...options }: Shortlist,
): Promise<VodCandidate[]> {
  const lists = await Promise.all(
    kinds.flatMap((kind) => [
      vod.rememberedList(kind, filter, { ...options, sort: 'rating', limit: bestRated }),
      vod.rememberedList(kind, filter, { ...options, sort: 'recent', limit: newest }),
    ]),
  );
  return uniqueBy(lists.flat(), workIdOf).map(candidateOf);
}
