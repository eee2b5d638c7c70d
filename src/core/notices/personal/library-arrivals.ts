import { chunk, isRecord, isSameJson, isTextList, type TimeSlicer } from '@/core/base';
import { type InterestsService, watchedIds } from '@/core/interests';
import type { Interest, InterestKind, Source, Store, VodKind } from '@/core/store';
import { VOD_KINDS, type VodService, workOf } from '@/core/vod';
import { arrivalFor, type TitleArrival } from './title-arrivals';

const ENVIE_KINDS: readonly InterestKind[] = ['genre', 'show', 'keyword'];
const TITLES_PER_READ = 200;
/** Raise it when other titles show for the same filter: those that it reveals are no news. */
const VISIBILITY_REVISION = 2;

/** What decides, beside the titles already known, which of them are news. */
type LibraryState = {
  /** Those that a pass has seen: an envie's first pass announces nothing. */
  envies: string[];
  /** The lists that were there, by kind and source: all of a new list is new, and none of it news. */
  lists: string[];
  filter: unknown;
};

export type LibraryArrivalsDeps = {
  interests: Pick<InterestsService, 'list'>;
  vod: Pick<VodService, 'curatedFilter'>;
  store: Pick<Store, 'arrivals' | 'history' | 'seen' | 'sources' | 'vod'>;
  slicer?: TimeSlicer;
};

/** Finds the titles that the library has gained and that fit an envie. */
export class LibraryArrivals {
  constructor(private readonly deps: LibraryArrivalsDeps) {}

  /** `stored` is the state that the last call returned. Without it, nothing is news. */
  async findSince(stored: unknown): Promise<{ found: TitleArrival[]; state: LibraryState }> {
    const { interests, vod, store } = this.deps;
    const before = stateFrom(stored);
    const envies = (await interests.list()).filter(({ adult, kind }) => !adult && ENVIE_KINDS.includes(kind));
    const ids = envies.map(({ id }) => id);
    // Whatever arrives until there is one, its first pass records.
    if (ids.length === 0) return { found: [], state: { ...before, envies: ids } };

    const filter = { ...(await vod.curatedFilter()), revision: VISIBILITY_REVISION };
    const sources = await store.sources.list();
    const lists = VOD_KINDS.flatMap((kind) =>
      sources
        .filter((source) => hasList(kind, source) || before.lists.includes(listOf(kind, source)))
        .map((source) => listOf(kind, source)),
    );
    const found: TitleArrival[] = [];
    for (const kind of VOD_KINDS) {
      const arrivedIds = await store.arrivals.take(kind, {
        filter,
        hasSameView: isSameJson([filter, lists], [before.filter, before.lists]),
        sourceIds: sources.flatMap((source) =>
          before.lists.includes(listOf(kind, source)) ? source.id : [],
        ),
      });
      const known = envies.filter(({ id }) => before.envies.includes(id));
      found.push(...(await this.fitting(known, kind, arrivedIds)));
    }
    found.sort((a, b) => ids.indexOf(a.interestId) - ids.indexOf(b.interestId));
    return { found, state: { envies: ids, lists, filter } };
  }

  forget(): Promise<void> {
    return this.deps.store.arrivals.forget();
  }

  /** The newest first. */
  private async fitting(
    envies: readonly Interest[],
    kind: VodKind,
    ids: readonly string[],
  ): Promise<TitleArrival[]> {
    const { store, slicer } = this.deps;
    if (envies.length === 0 || ids.length === 0) return [];
    const watched = await watchedIds(store);
    const found: { arrival: TitleArrival; addedAt: number }[] = [];
    for (const slice of chunk(
      ids.filter((id) => !watched.has(id)),
      TITLES_PER_READ,
    )) {
      for (const item of await store.vod.getMany(kind, slice)) {
        const arrival = arrivalFor(envies, item);
        if (arrival) found.push({ arrival, addedAt: workOf(item).addedAt ?? 0 });
      }
      await slicer?.maybeYield();
    }
    return found.sort((a, b) => b.addedAt - a.addedAt).map(({ arrival }) => arrival);
  }
}

function stateFrom(stored: unknown): LibraryState {
  if (!isRecord(stored) || !isTextList(stored.envies) || !isTextList(stored.lists)) {
    return { envies: [], lists: [], filter: null };
  }
  return { envies: stored.envies, lists: stored.lists, filter: stored.filter };
}

/** A source that moves to another server brings another list. */
function listOf(kind: VodKind, { id, displayLocation }: Source): string {
  return `${kind} ${id} ${displayLocation}`;
}

/**
 * Not before its last import has succeeded: the titles still to come belong to it. One that moves to another server
 * keeps the counts and the success of the former until then.
 */
function hasList(kind: VodKind, { lastSyncAt, lastSuccessfulSyncAt, itemCounts }: Source): boolean {
  const count = kind === 'movie' ? itemCounts.movies : itemCounts.series + itemCounts.episodes;
  return lastSuccessfulSyncAt !== null && lastSuccessfulSyncAt === lastSyncAt && count > 0;
}
