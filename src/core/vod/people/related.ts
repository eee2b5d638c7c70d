/*
 * Builds what is suggested beside a film or series: its saga, then a row for its first director
 * and one for its first actor. The saga is read first because its works must not come back in the
 * rows. The people are then read in parallel, each through the credits search, and a row left
 * without works is dropped.
 */
import { uniqueBy, withDe } from '@/core/base';
import { personKey, sagaOf, sagaTerms } from '@/core/catalogue';
import type { Store, VodFilter, VodItem, Work } from '@/core/store';
import { candidateOf, itemsOf } from '@/core/vod/catalogue/candidate';
import { type Poster, postersOf } from '@/core/vod/poster';
import { workIdOf, workOf } from '@/core/vod/work';
import { newestFirst, readCredits } from './credits';

type Credited = { person: string; role: 'director' | 'actor' };

/** More works by the director, or with the lead actor. */
type RelatedRow = Credited & { title: string; items: Poster[] };

export type RelatedView = {
  /** In release order, the work included; empty when it stands alone. */
  saga: readonly Poster[];
  more: readonly RelatedRow[];
};

export const NO_RELATED: RelatedView = { saga: [], more: [] };

const SAGA_SEARCH_LIMIT = 300;
const ROW_LIMIT = 12;

export async function relatedOf(
  store: Store,
  filters: { saga: VodFilter; people: VodFilter },
  item: VodItem,
): Promise<RelatedView> {
  const saga = await readSaga(store, filters.saga, item);
  // The work itself is added by hand, since the saga is empty when it stands alone.
  const shownIds = new Set([item, ...saga].map(workIdOf));
  const rows = await Promise.all(
    leadingPeople(workOf(item)).map(async ({ person, role }): Promise<RelatedRow> => {
      const { directed, acted } = await readCredits(store, filters.people, person);
      // Someone who directed and played in the same work has it in both lists, so it is kept once.
      const others = uniqueBy([...directed, ...acted], workIdOf).filter(
        (other) => !shownIds.has(workIdOf(other)),
      );
      const title = role === 'director' ? `Plus ${withDe(person)}` : `Plus avec ${person}`;
      // Each list came sorted, but the two joined are not. Sorting again before the cut keeps the
      // 12 newest of both.
      return { title, person, role, items: postersOf(others.sort(newestFirst).slice(0, ROW_LIMIT)) };
    }),
  );
  return { saga: postersOf(saga), more: rows.filter(({ items }) => items.length > 0) };
}

async function readSaga({ vod }: Store, filter: VodFilter, item: VodItem): Promise<VodItem[]> {
  const terms = sagaTerms(workOf(item).title);
  if (terms.length === 0) return [];
  const options = { terms, wholeWords: true, sort: 'title', limit: SAGA_SEARCH_LIMIT } as const;
  const found = await vod.list(item.kind, filter, options);
  return itemsOf(sagaOf(candidateOf(item), found.map(candidateOf)));
}

/**
 * Only the first name of each list counts, and a missing list gives nobody. When both names have
 * the same person key, a single entry remains.
 */
function leadingPeople({ directors: [director] = [], cast: [actor] = [] }: Work): Credited[] {
  const people: Credited[] = [];
  if (director) people.push({ person: director, role: 'director' });
  if (actor) people.push({ person: actor, role: 'actor' });
  return uniqueBy(people, ({ person }) => personKey(person));
}
