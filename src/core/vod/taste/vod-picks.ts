/*
 * Chooses works for the home rows from a profile of the user and a pool for each kind. The public
 * methods go through withLoad, directly or by way of withPool, which joins the pools asked for and
 * hands them to a choosing function with the profile. Calls that overlap share one load and so the
 * same promises; once the last of them ends, the load is dropped and the next call reads afresh.
 */
import type { Clock } from '@/core/base';
import type { Store, VodFilter, VodItem, VodKind } from '@/core/store';
import { itemsOf, readShortlist, type VodCandidate } from '@/core/vod/catalogue/candidate';
import { workOf } from '@/core/vod/work';
import { type Profile, readProfile, type TasteProfile } from './profile';
import { recommend, similarTo } from './recommend';
import { tasteReason } from './taste';

export type VodPicksDeps = { store: Store; filter: () => Promise<VodFilter>; now: Clock };

/** The data shared by overlapping calls, so that it is read only once. */
type Load = {
  /**
   * Calls still working with this load. At 0 it is let go.
   */
  users: number;
  /**
   * The filter stays with the profile so that the pools are read under the same one.
   */
  profile: Promise<Profile & { filter: VodFilter }>;
  /**
   * Promises rather than results, so that a second call can join a read that is still under way.
   */
  pools: Map<VodKind, Promise<VodCandidate[]>>;
};

const POOL_SIZE = { bestRated: 250, newest: 250 };
const MIN_ROW_LENGTH = 3;

/** Recommends films and series that the user has not come across yet. */
export class VodPicks {
  private load: Load | null = null;

  constructor(private readonly deps: VodPicksDeps) {}

  tasteProfile(): Promise<TasteProfile> {
    return this.withLoad(async (load) => {
      const { taste, seen } = await load.profile;
      return { taste, seen };
    });
  }

  forYou(kinds: readonly VodKind[], limit: number): Promise<{ items: VodItem[]; why: string | null }> {
    return this.withPool(kinds, (pool, { taste }, now) => ({
      items: itemsOf(recommend(pool, taste, now, limit)),
      why: tasteReason(taste),
    }));
  }

  becauseYouWatched(kinds: readonly VodKind[], maxRows: number, rowLength: number) {
    return this.withPool(kinds, (pool, { seeds }, now) => {
      const rows: { seed: VodItem; items: VodItem[] }[] = [];
      for (const seed of seeds) {
        if (rows.length >= maxRows) break;
        // A film is only compared with films, and a series with series.
        const sameKind = pool.filter(({ item }) => item.kind === seed.item.kind);
        const items = itemsOf(similarTo(seed, sameKind, now, rowLength));
        // A row that is too short does not count towards maxRows, so the next seed gets its
        // chance.
        if (items.length >= MIN_ROW_LENGTH) rows.push({ seed: seed.item, items });
      }
      return rows;
    });
  }

  /** Works with wide artwork come first. */
  spotlights(kinds: readonly VodKind[], limit: number): Promise<VodItem[]> {
    const hasBackdrop = ({ item }: VodCandidate) => Boolean(workOf(item).backdropUrl);
    return this.withPool(kinds, (pool, { taste }, now) => {
      const wide = recommend(pool.filter(hasBackdrop), taste, now, limit);
      const others = pool.filter((work) => !hasBackdrop(work));
      // The second ranking only fills what is left: 3 wide works out of 5 leave 2 places. Each
      // ranking counts its genres on its own, so the quota does not carry over.
      return itemsOf(wide.concat(recommend(others, taste, now, limit - wide.length)));
    });
  }

  private withPool<T>(
    kinds: readonly VodKind[],
    choose: (pool: VodCandidate[], profile: Profile, now: number) => T,
  ): Promise<T> {
    return this.withLoad(async (load) => {
      const pools = kinds.map((kind) => {
        const pool = load.pools.get(kind) ?? this.readPool(load, kind);
        // Stored before anything is awaited. Otherwise an overlapping call could find no pool and
        // read the kind again.
        load.pools.set(kind, pool);
        return pool;
      });
      return choose((await Promise.all(pools)).flat(), await load.profile, this.deps.now());
    });
  }

  private async readPool(load: Load, kind: VodKind): Promise<VodCandidate[]> {
    const { filter, seen } = await load.profile;
    const shortlist = await readShortlist(this.deps.store, [kind], filter, POOL_SIZE);
    // Taken out after the shortlist is read, so a user who has seen much gets a smaller pool.
    return shortlist.filter(({ id }) => !seen.has(id));
  }

  private async withLoad<T>(work: (load: Load) => Promise<T>): Promise<T> {
    // Nothing is awaited until the user is counted, so two calls cannot both create a load.
    this.load ??= { users: 0, profile: this.readProfile(), pools: new Map() };
    const { load } = this;
    load.users++;
    try {
      return await work(load);
    } finally {
      // Runs after a failure too. A rejected profile or pool thus goes away with its load instead
      // of failing later calls.
      load.users--;
      if (load.users === 0) this.load = null;
    }
  }

  private async readProfile(): Load['profile'] {
    const filter = await this.deps.filter();
    return { ...(await readProfile(this.deps.store, filter, this.deps.now())), filter };
  }
}
