/*
 * Finds up to twelve other works of the same kind that share a work's first genre, as posters.
 */
import type { VodKind, Work } from '@/core/store';
import { browseFilter } from '@/core/vod/filters';
import { type Poster, postersOf } from '@/core/vod/poster';
import type { VodContext } from '@/core/vod/vod-deps';
import { workIdOf } from '@/core/vod/work';

const SIMILAR_LIMIT = 12;

/** The newest other works of the work's first genre. */
export async function similarPosters(
  context: VodContext,
  kind: VodKind,
  { id, genres: [genre] }: Work,
): Promise<Poster[]> {
  if (genre === undefined) return [];
  const filter = await browseFilter(context);
  // One more than the limit is read because the work itself may be among them: 13 read less itself
  // still leaves 12.
  const items = await context.store.vod.list(kind, filter, {
    genre,
    sort: 'recent',
    limit: SIMILAR_LIMIT + 1,
  });
  return postersOf(items.filter((item) => workIdOf(item) !== id).slice(0, SIMILAR_LIMIT));
}
