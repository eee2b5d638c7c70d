/*
 * Builds a rail of recent works for each of the leading genres. Genres with too few titles go
 * first, then the lists are read in parallel, and rails that turn out short or repetitive are
 * dropped. Those aren't replaced, so fewer than maxRails may come back.
 */
import type { GenreCount, VodKind } from '@/core/store';
import { browseFilter } from '@/core/vod/filters';
import { type Poster, postersOf } from '@/core/vod/poster';
import type { VodContext } from '@/core/vod/vod-deps';
import { hasEnoughTitles, MIN_GENRE_TITLES } from './summary';

export type GenreRail = GenreCount & { items: Poster[] };

type Rail = { items: readonly { id: string }[] };

const MAX_TWIN_OVERLAP = 0.6;

export async function genreRails(
  context: VodContext,
  kind: VodKind,
  maxRails: number,
  railLength: number,
): Promise<GenreRail[]> {
  const { vod } = context.store;
  const filter = await browseFilter(context);
  const genres = (await vod.genres(kind, filter)).filter(hasEnoughTitles).slice(0, maxRails);
  const rails = await Promise.all(
    genres.map(async ({ genre, count }) => {
      const items = postersOf(await vod.list(kind, filter, { genre, sort: 'recent', limit: railLength }));
      return { genre, count, items };
    }),
  );
  // Short rails leave before twins are compared, so they can't push out a longer one.
  return withoutTwinRails(rails.filter(({ items }) => items.length >= MIN_GENRE_TITLES));
}

/** Drops each rail that mostly repeats one kept before it. */
export function withoutTwinRails<T extends Rail>(rails: readonly T[]): T[] {
  const kept: T[] = [];
  for (const rail of rails) {
    // Compared only with the rails kept, so order matters: the earlier of two twins stays.
    if (kept.every((earlier) => overlap(earlier, rail) <= MAX_TWIN_OVERLAP)) kept.push(rail);
  }
  return kept;
}

function overlap(earlier: Rail, later: Rail): number {
  const ids = new Set(later.items.map(({ id }) => id));
  const sharedCount = earlier.items.filter(({ id }) => ids.has(id)).length;
  // Measured against the shorter rail: a small one wholly inside a large one counts as 1. An empty
  // rail gives 0 instead of dividing by zero.
  return sharedCount / Math.max(1, Math.min(ids.size, earlier.items.length));
}
