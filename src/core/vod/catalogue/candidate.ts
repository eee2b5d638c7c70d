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
  store: Store,
  kinds: readonly VodKind[],
  filter: VodFilter,
  { bestRated, newest, ...options }: Shortlist,
): Promise<VodCandidate[]> {
  const lists = await Promise.all(
    kinds.flatMap((kind) => [
      readBest(store, kind, filter, options, { bestRated, newest }),
      store.vod.rememberedList(kind, filter, { ...options, sort: 'recent', limit: newest }),
    ]),
  );
  return uniqueBy(lists.flat(), workIdOf).map(candidateOf);
}

/** Where nothing is rated, a taste can still choose among the newest works that have a genre. */
async function readBest(
  { vod }: Store,
  kind: VodKind,
  filter: VodFilter,
  options: VodListOptions,
  { bestRated, newest }: { bestRated: number; newest: number },
): Promise<VodItem[]> {
  const best = await vod.rememberedList(kind, filter, { ...options, sort: 'rating', limit: bestRated });
  if (best.some(isRated)) return best;
  // Most of them are among the newest too, which would halve the choice.
  const limit = bestRated + newest;
  return vod.rememberedList(kind, filter, { ...options, sort: 'recent', hasGenre: true, limit });
}

/** Playlists rate nothing: the newest works are then the best guess, rather than the start of the alphabet. */
export async function hasRatings({ vod }: Store, kind: VodKind, filter: VodFilter): Promise<boolean> {
  return (await vod.rememberedList(kind, filter, { sort: 'rating', limit: 1 })).some(isRated);
}

function isRated(item: VodItem): boolean {
  return workOf(item).rating !== null;
}
